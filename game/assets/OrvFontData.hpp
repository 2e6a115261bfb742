#pragma once

#include <string_view>

namespace Quillmere {

struct FontResource;

/// Measures texts in pixels of an old font. A letter that the font lacks has no width.
namespace OrvFontData {

int GetRawCharWidth(const FontResource& font, char32_t character);
int MeasureRaw(const FontResource& font, std::string_view text); // unused

} // namespace OrvFontData

} // namespace Quillmere
