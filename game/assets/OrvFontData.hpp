#pragma once

#include <span>
#include <string>

namespace Quillmere {

struct FontResource;

/// How wide texts are in the letters of an old font. A letter that it lacks takes no room.
namespace OrvFontData {

/// In pixels of the font.
int GetRawCharWidth(const FontResource& font, char32_t character);
int MeasureRaw(const FontResource& font, std::string_view text);
int WidestRaw(const FontResource& font, std::span<const std::string> texts);

/// In canonical units, rounded.
int GetCharWidth(const FontResource& font, char32_t character);

} // namespace OrvFontData

} // namespace Quillmere
