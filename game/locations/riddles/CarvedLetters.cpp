/*
 * Lays out text and builds UI elements that make it look carved, from the glyphs of one bitmap
 * font. Centered turns a text into lines with corners, Write gives each visible letter three
 * elements from such lines, and SizeOf supplies the widths for both. Glyph pictures are converted
 * once for each letter and pen, and later calls share them through a map.
 */
#include "game/locations/riddles/CarvedLetters.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/records/FontResource.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

CarvedLetters::CarvedLetters(std::shared_ptr<const FontResource> font, std::shared_ptr<const PaletteResource> palette)
    : _font(std::move(font)), _palette(std::move(palette))
{
}

bool CarvedLetters::IsDrawn(char32_t letter) const
{
    // A character up to '~' that the font lacks gets neither picture nor label, and takes no
    // width.
    return letter > U'~' && !_font->GlyphFor(static_cast<int>(letter));
}

const std::optional<Sprite>& CarvedLetters::PictureOf(char32_t letter, int pen)
{
    // An entry without a picture is kept too, for a space or a missing glyph. The returned
    // reference stays valid when later letters are added, as the nodes of a map don't move.
    const auto [found, isNew] = _pictures.try_emplace({letter, pen});
    const FontGlyph* const glyph = _font->GlyphFor(static_cast<int>(letter));
    if (isNew && glyph && letter != U' ')
        found->second =
            FontGlyphConverter::ToSprite(*_font, *glyph, PaletteColors::ResolvePen(_palette.get(), pen, White));
    return found->second;
}

Ui::ElementPtr CarvedLetters::Write(const std::vector<Line>& lines)
{
    struct Pass {
        int Row; // in the font's pixels, from the letter's place
        int Pen;
    };
    // Each pass covers the whole text before the next begins, so no edge is added after a face.
    // With a PixelHeight of 6 the edges sit 6 pixels above and below the face.
    constexpr Pass passes[] = {{-1, 65}, {1, 149}, {0, 16}};
    const auto layer = Ui::Layer();
    for (const Pass& pass : passes) {
        for (const Line& line : lines) {
            float x = line.Corner.x;
            for (const char32_t letter : line.Text) {
                const float y = line.Corner.y + static_cast<float>(pass.Row * _font->PixelHeight);
                const Vec2 cell = SizeOf({&letter, 1});
                if (const auto& picture = PictureOf(letter, pass.Pen)) {
                    const Vec2 size = SpriteDisplay::DisplaySize(*picture);
                    const auto piece = Ui::Inert();
                    PlaceAt(*piece, {x, y, size.x, size.y});
                    SpriteBackground::SetNativeSizeTopLeft(*piece, *picture);
                    layer->Add(piece);
                } else if (IsDrawn(letter)) {
                    const auto piece = Ui::Inert<Ui::Label>();
                    piece->SetText(Utf8({&letter, 1}));
                    PlaceAt(*piece, {x, y, cell.x, cell.y})
                        .FontSize(Ui::Px(cell.x))
                        .Color(PaletteColors::ResolvePen(_palette.get(), pass.Pen, White))
                        .TextAnchor(Ui::TextAnchor::Down::Middle, Ui::TextAnchor::Across::Center);
                    layer->Add(piece);
                }
                x += cell.x;
            }
        }
    }
    return layer;
}

auto CarvedLetters::Centered(std::u32string_view text, const Rect& area) const -> std::vector<Line>
{
    const float pitch = static_cast<float>((_font->Height + 1) * _font->PixelHeight);
    std::vector<Line> lines;
    // An empty text, or one that ends in a newline, still yields an empty last line because from
    // may equal the size. For "ab", a newline and "c", from and to are 0 and 2, then 3 and 4; then
    // 5 ends the loop.
    for (std::size_t from = 0; from <= text.size();) {
        const std::size_t to = std::min(text.find(U'\n', from), text.size());
        lines.push_back({std::u32string(text.substr(from, to - from)), {}});
        from = to + 1;
    }
    float y = area.y + (area.height - pitch * static_cast<float>(lines.size())) / 2;
    for (Line& line : lines) {
        line.Corner = {area.x + (area.width - SizeOf(line.Text).x) / 2, y};
        y += pitch;
    }
    return lines;
}

Vec2 CarvedLetters::SizeOf(std::u32string_view line) const
{
    int width = 0;
    for (const char32_t letter : line) {
        // A letter that a label draws is as wide as the font's M, and Write takes that width as
        // its font size.
        if (const FontGlyph* const glyph = _font->GlyphFor(IsDrawn(letter) ? 'M' : static_cast<int>(letter)))
            width += glyph->Width;
    }
    return {static_cast<float>(width * _font->PixelWidth), static_cast<float>(_font->Height * _font->PixelHeight)};
}

} // namespace Quillmere
