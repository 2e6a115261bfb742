#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"

#include <map>

namespace Quillmere {

struct FontResource;
struct PaletteResource;

/// Letters as they are carved into riddle chests, each with a light and a dark edge.
class CarvedLetters {
public:
    CarvedLetters(std::shared_ptr<const FontResource> font, std::shared_ptr<const PaletteResource> palette);

    struct Line {
        std::u32string Text;
        Vec2 Corner; // in pixels of 1600 x 1200, from the parent's corner
    };
    /// A layer with three elements for each letter: one edge, the other edge, the face.
    Ui::ElementPtr Write(const std::vector<Line>& lines);
    /// Splits a text into lines, and places them in the middle of an area.
    std::vector<Line> Centered(std::u32string_view text, const Rect& area) const;

    Vec2 SizeOf(std::u32string_view line) const;
    const FontResource& Font() const { return *_font; }

private:
    /// Whether the letter is a translation's, and missing in the font: the interface's font has it, or the system's.
    bool IsDrawn(char32_t letter) const;
    const std::optional<Sprite>& PictureOf(char32_t letter, int pen);

    const std::shared_ptr<const FontResource> _font;
    const std::shared_ptr<const PaletteResource> _palette;
    std::map<std::pair<char32_t, int>, std::optional<Sprite>> _pictures;
};

} // namespace Quillmere
