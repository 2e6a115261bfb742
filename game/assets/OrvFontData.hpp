#pragma once

#include <string_view>

namespace Quillmere {

struct FontResource;

/// How wide texts are in the letters of an old font, in its pixels. A letter that it lacks takes no room.
namespace OrvFontData {

int GetRawCharWidth(const FontResource& font, char32_t character);
int MeasureRaw(const FontResource& font, std::string_view text);

} // namespace OrvFontData

} // namespace Quillmere
