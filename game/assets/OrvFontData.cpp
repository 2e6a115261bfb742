/*
 * Adds up raw glyph widths: MeasureRaw decodes the text into code points first, so a letter of
 * several bytes is looked up and counted once.
 */
#include "game/assets/OrvFontData.hpp"

#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"

namespace Quillmere {

int OrvFontData::GetRawCharWidth(const FontResource& font, char32_t character)
{
    const FontGlyph* const glyph = font.GlyphFor(static_cast<int>(character));
    return glyph ? glyph->Width : 0;
}

int OrvFontData::MeasureRaw(const FontResource& font, std::string_view text)
{
    int width = 0;
    for (const char32_t character : CodePoints(text))
        width += GetRawCharWidth(font, character);
    return width;
}

} // namespace Quillmere
