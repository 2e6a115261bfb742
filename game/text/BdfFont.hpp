#pragma once

#include <string_view>
#include <vector>

namespace Quillmere {

struct FontResource;

namespace BdfFont {

/// Adds the letters of a BDF file to an old font, each in its cell. Gives the letters that didn't fit whole. Throws,
/// and adds none, for a file that can't be read or has no letters.
std::vector<int> MergeInto(FontResource& font, std::string_view bdf);

} // namespace BdfFont

} // namespace Quillmere
