#pragma once

#include <string_view>
#include <vector>

namespace Quillmere {

struct FontResource;

namespace BdfFont {

/// Adds the letters of a BDF file to an old font. Returns those that were too large and lost their edges. Throws,
/// and adds none, when the file can't be read or has no letters.
std::vector<int> MergeInto(FontResource& font, std::string_view bdf);

} // namespace BdfFont

} // namespace Quillmere
