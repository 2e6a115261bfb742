#pragma once

#include "engine/ui/drawing/Font.hpp"

#include <span>

namespace Quillmere::Ui {

/// What decides where the letters of a text stand.
struct TextStyle {
    std::shared_ptr<const Font> font;
    std::shared_ptr<const FontFace> last; // for letters that the font lacks; if set, the system's fonts come after it
    float size = 40;                      // panel units an em
    float linePitch = 0;                  // from one line's top to the next one's; 0 is the font's own
    bool bold = false, italic = false;
    bool keepsBlanks = false; // else runs of blanks and line feeds become one blank, and none at the ends
    bool wraps = true;

    bool operator==(const TextStyle&) const = default;
};

/// A text measured in one style, ready to be broken into lines of any width. Lengths are panel units.
///
/// There is no kerning and no shaping: a width is the sum of the advances.
class TextLayout {
public:
    /// A text that is wider than its room by no more than this still fits, because of rounding.
    static constexpr float Slack = 0.01f;

    struct Letter {
        const FontFace* face; // null: no face has the letter, and a hollow box stands for it
        char32_t code;
        float advance;
        std::uint32_t run;
        Emphasis emphasis; // bold or italic that the face lacks, and that is imitated
    };
    struct Line {
        std::uint32_t begin = 0, end = 0; // indices of letters; the blanks at a wrap are in no line
        float width = 0;
    };

    TextLayout() = default;
    TextLayout(std::span<const TextRun>, const TextStyle&);
    /// A letter as it stands in any text of this style.
    static Letter LetterOf(const TextStyle&, char32_t, Emphasis wanted);

    const std::vector<Letter>& Letters() const { return _letters; }
    const TextStyle& Style() const { return _style; }
    float Ascent() const { return _style.size * _style.font->regular->Ascent(); }
    float LinePitch() const
    {
        return _style.linePitch > 0 ? _style.linePitch : _style.size * _style.font->regular->LinePitch();
    }

    /// The width of the longest piece that is never broken, and of the longest line without wrapping.
    float Narrowest() const { return _narrowest; }
    float Widest() const { return _widest; }
    /// The text in lines of this width. Breaks at blanks and after hyphens; cuts a word that is longer than a line.
    const std::vector<Line>& Lines(float width) const;
    float Height(float width) const
    {
        return _letters.empty() ? 0 : LinePitch() * static_cast<float>(Lines(width).size());
    }

    /// The text without its first letters, "…" in their place, so that it takes no more than this width.
    TextLayout CutFront(float width) const;

private:
    bool BreaksAfter(std::uint32_t letter) const;
    void Wrap(std::uint32_t begin, std::uint32_t end, float width) const;
    void Measure();

    TextStyle _style;
    std::vector<Letter> _letters;
    float _narrowest = 0, _widest = 0;
    mutable std::vector<Line> _lines;
    mutable float _linesWidth = -1;
};

} // namespace Quillmere::Ui
