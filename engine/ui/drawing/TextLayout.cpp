/*
 * Turns runs of text into one flat list of letters with faces and advances, and breaks that list
 * into lines. The constructor tidies the blanks, picks the faces and measures; lines are made
 * later, when a width is asked for, and refer to letters by index. Measure and Wrap both ask
 * BreaksAfter, so the narrowest width agrees with the places where a line may end.
 */
#include "engine/ui/drawing/TextLayout.hpp"

#include "engine/base/LineBreaks.hpp"
#include "engine/base/Text.hpp"
#include "engine/ui/drawing/SystemFonts.hpp"

#include <limits>

namespace Quillmere::Ui {

namespace {
bool IsBlank(char32_t c)
{
    return c == ' ';
}

/// Finds the face that draws a letter: that of its style, the regular one, the fallbacks, the last one, the system's.
TextLayout::Letter Choose(const TextStyle& style, char32_t code, Emphasis wanted)
{
    const Font& font = *style.font;
    TextLayout::Letter letter{nullptr, code, 0, 0, wanted};
    const auto has = [&](const FontFace* face) {
        if (face && face->Has(code))
            letter.face = face;
        return letter.face != nullptr;
    };
    // Each face found here clears only its own flag, and what stays set is imitated. For bold
    // italic text, the italic face is taken with bold imitated; if only the regular face has the
    // letter, both are.
    if (wanted.italic && has(font.italic.get())) {
        letter.emphasis.italic = false;
        return letter;
    }
    if (wanted.bold && has(font.bold.get())) {
        letter.emphasis.bold = false;
        return letter;
    }
    if (has(font.regular.get()))
        return letter;
    for (const auto& face : font.fallback) {
        if (has(face.get()))
            return letter;
    }
    // The system is asked only if the style has a last face and that lacks the letter too. Without
    // a last face, the letter stays without one.
    if (!has(style.last.get()) && style.last)
        letter.face = SystemFonts::FindFace(code);
    return letter;
}
} // namespace

auto TextLayout::LetterOf(const TextStyle& style, char32_t code, Emphasis wanted) -> Letter
{
    if (code == '\n') // no font has it, and to look through the system's takes time
        return {nullptr, code, 0, 0, wanted};
    Letter letter = Choose(style, code, wanted);
    // A letter without a face takes half an em, so 20 units at size 40.
    letter.advance = style.size * (letter.face ? letter.face->Advance(code) : 0.5f);
    return letter;
}

TextLayout::TextLayout(std::span<const TextRun> runs, const TextStyle& style) : _style(style)
{
    for (std::uint32_t run = 0; run < runs.size(); run++) {
        const Emphasis wanted{style.bold || runs[run].bold, style.italic || runs[run].italic};
        const std::u32string text = CodePoints(Composed(runs[run].text)); // file names may have accents behind letters
        for (std::size_t i = 0; i < text.size(); i++) {
            constexpr char32_t softHyphen = 0xAD;
            char32_t code = text[i];
            // Soft hyphens are dropped, and so is the first half of "\r\n", which leaves one line
            // feed.
            if (code == softHyphen || (code == '\r' && i + 1 < text.size() && text[i + 1] == '\n'))
                continue;
            if (code == '\r')
                code = '\n';
            if (code == '\t' || (code == '\n' && !style.keepsBlanks))
                code = ' ';
            // The letter before may come from an earlier run, so blanks also merge across runs: "a
            // " and " b" become "a b".
            if (IsBlank(code) && !style.keepsBlanks && (_letters.empty() || IsBlank(_letters.back().code)))
                continue;
            Letter letter = LetterOf(style, code, wanted);
            letter.run = run;
            _letters.push_back(letter);
        }
    }
    // At most one blank can be left at the end, since the loop merged the others.
    if (!style.keepsBlanks && !_letters.empty() && IsBlank(_letters.back().code))
        _letters.pop_back();
    Measure();
}

// The maxima only grow from 0, so this runs once on a fresh layout. With advances of 10, "ab cd"
// is 50 at its widest and 20 at its narrowest.
void TextLayout::Measure()
{
    float line = 0, piece = 0;
    for (std::uint32_t i = 0; i < _letters.size(); i++) {
        const Letter& letter = _letters[i];
        if (letter.code == '\n')
            line = piece = 0;
        line += letter.advance;
        piece = IsBlank(letter.code) ? 0 : piece + letter.advance;
        _widest = std::max(_widest, line);
        // Taken before the piece is reset, because a hyphen still belongs to the piece in front of
        // it.
        _narrowest = std::max(_narrowest, piece);
        if (BreaksAfter(i))
            piece = 0;
    }
    if (!_style.wraps)
        _narrowest = _widest;
}

bool TextLayout::BreaksAfter(std::uint32_t i) const
{
    const auto isHyphen = [](char32_t c) { return c == '-' || c == U'\u2010'; };
    const auto isInWord = [](char32_t c) { return !IsBlank(c) && c != '\n'; };
    if (i + 1 >= _letters.size())
        return false;
    const char32_t code = _letters[i].code, next = _letters[i + 1].code;
    // A hyphen needs a word's letter on both sides, so the one in " -5" stays with its number. In
    // "a--b", the line may break only after the second hyphen.
    return BreaksWithoutBlank(code, next) ||
           (isHyphen(code) && i > 0 && isInWord(_letters[i - 1].code) && isInWord(next) && !isHyphen(next));
}

// Only the lines of the last width are kept. A call with another width refills the same vector, so
// a reference from before then shows the new lines.
const std::vector<TextLayout::Line>& TextLayout::Lines(float width) const
{
    if (width == _linesWidth)
        return _lines;
    _linesWidth = width;
    _lines.clear();
    const float room = _style.wraps ? width + Slack : std::numeric_limits<float>::infinity();
    const auto count = static_cast<std::uint32_t>(_letters.size());
    for (std::uint32_t begin = 0; begin < count;) {
        std::uint32_t end = begin;
        while (end < count && _letters[end].code != '\n')
            end++;
        // An empty range still gives a line: "a\\n\\nb" has three lines, the middle one empty.
        Wrap(begin, end, room);
        begin = end + 1; // a line feed at the end begins no new line
    }
    return _lines;
}

void TextLayout::Wrap(std::uint32_t begin, std::uint32_t end, float room) const
{
    for (;;) {
        Line line{begin, begin, 0}; // ends at the last place where it may be broken
        Line path = line;           // ends behind a slash
        std::uint32_t next = begin; // where the line after it begins
        float width = 0;
        std::uint32_t i = begin;
        for (; i < end; i++) {
            const Letter& letter = _letters[i];
            if (IsBlank(letter.code)) {
                // In a run of blanks, `next` already equals `i` from the second one on, so the
                // line keeps its end in front of the first.
                if (next != i || i == begin)
                    line = {begin, i, width};
                // With advances of 10 and room for 30, "ab cd" stops at "c". The line is letters 0
                // to 2 with width 20, the next begins at 3, and the blank is in neither.
                next = i + 1;
            } else if (i > begin && width + letter.advance > room) {
                // A line takes its first letter even if that is too wide; otherwise the loop would
                // never get on.
                break;
            }
            width += letter.advance;
            if (i > begin && (letter.code == '/' || letter.code == '\\'))
                path = {begin, i + 1, width};
            if (BreaksAfter(i)) {
                line = {begin, i + 1, width};
                next = i + 1;
            }
        }
        if (i == end) {
            _lines.push_back({begin, end, width});
            return;
        }
        if (next == begin) { // a word longer than the line is cut, and a path between two names
            // With room for four equal letters, "abcdef" is cut after "abcd", but "a/bcdef" after
            // "a/".
            line = path.end > begin ? path : Line{begin, i, width};
            next = line.end;
        }
        _lines.push_back(line);
        begin = next;
    }
}

TextLayout TextLayout::CutFront(float width) const
{
    TextLayout cut;
    cut._style = _style;
    if (_letters.empty())
        return cut;
    const TextRun ellipsis[] = {{"…"}};
    cut._letters = TextLayout(ellipsis, _style)._letters;

    // With width 50 and advances of 10, the ellipsis leaves 40.01, so the last four letters stay
    // and the fifth would bring it below 0.
    float left = width + Slack - cut._letters[0].advance;
    auto first = _letters.end();
    while (first != _letters.begin() && (left -= std::prev(first)->advance) >= 0)
        --first;
    // The run still counts within the ellipsis's own text. It takes that of the first letter kept,
    // or of the last letter if none fits.
    cut._letters[0].run = first != _letters.end() ? first->run : _letters.back().run;
    cut._letters.insert(cut._letters.end(), first, _letters.end());
    cut.Measure();
    return cut;
}

} // namespace Quillmere::Ui
