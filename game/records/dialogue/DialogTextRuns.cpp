/*
 * Carries emphasis in dialogue text from one form to the next and finally splits the text into
 * runs for drawing. FromCp437 makes tags, FromMarkup turns them into single control characters,
 * and Decode reads those to work out italics and pen for each stretch. The Tags table links both
 * forms and also decides what counts as a control code.
 */
#include "game/records/dialogue/DialogTextRuns.hpp"

#include "engine/base/Text.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

namespace {

using namespace DialogTextRuns;

struct Tag {
    char32_t code;
    std::string_view text;
};
constexpr Tag Tags[] = {
    {Reset, "<reset/>"},       {ItalicHighlight, "<hi/>"}, {DialogTextRuns::Italic, "<i/>"},
    {RemapTwice, "<shift2/>"}, {RemapOnce, "<shift/>"},
};

/// What code page 437 has for the bytes from 0xE0 on.
constexpr std::u32string_view Cp437ControlGlyphs = U"αßΓπΣσµτΦΘΩδ∞φε∩≡±≥≤⌠⌡÷≈°∙·√ⁿ²■\u00A0";

/// What the lower half of an emphasis byte means.
constexpr char32_t CodesByNibble[] = {Reset,      ItalicHighlight, ItalicHighlight, DialogTextRuns::Italic,
                                      RemapTwice, RemapOnce};

int RemapPen(int pen)
{
    switch (pen) {
    case 0:
        return 1;
    case 1:
        return 11;
    case 10:
        return 0;
    default:
        return 1;
    }
}
// Pen 10 becomes 11 and every other pen becomes 0, which differs from calling RemapPen on its own
// result.
int RemapPenTwice(int pen)
{
    return RemapPen(pen == 10 ? 1 : 10);
}
int HighlightPen(int pen)
{
    switch (pen) {
    case 1:
        return 0;
    case 10:
        return 10;
    default:
        return 5;
    }
}

struct Look {
    bool italic;
    int pen;

    bool operator==(const Look&) const = default;
};

// Codes build on the look so far: with body pen 1, ItalicHighlight gives italics in pen 0, and
// RemapOnce after it keeps the italics and returns to pen 1.
Look After(char32_t code, Look look, int bodyPen)
{
    switch (code) {
    case Reset:
        return {false, bodyPen};
    case ItalicHighlight:
        return {true, HighlightPen(look.pen)};
    case DialogTextRuns::Italic:
        return {true, look.pen};
    case RemapTwice:
        return {look.italic, RemapPenTwice(look.pen)};
    default:
        return {look.italic, RemapPen(look.pen)};
    }
}

} // namespace

std::string DialogTextRuns::FromCp437(std::string_view decoded)
{
    std::string markup;
    for (const char32_t letter : CodePoints(decoded)) {
        // The index is the byte minus 0xE0, so bytes 0xE1 and 0xF1 both have nibble 1 and become
        // "<hi/>". Nibbles from 6 on add nothing.
        const std::size_t glyph = Cp437ControlGlyphs.find(letter);
        if (glyph == Cp437ControlGlyphs.npos)
            AppendUtf8(markup, letter);
        else if (const std::size_t nibble = glyph % 16; nibble < std::size(CodesByNibble))
            markup += TagFor(CodesByNibble[nibble]);
    }
    return markup;
}

std::string DialogTextRuns::FromMarkup(std::string_view markup)
{
    std::string text;
    while (!markup.empty()) {
        const Tag* tag = std::ranges::find_if(Tags, [&](const Tag& t) { return markup.starts_with(t.text); });
        if (tag != std::end(Tags)) {
            AppendUtf8(text, tag->code);
            markup.remove_prefix(tag->text.size());
        } else {
            // Unknown tags stay as they are. Copying byte by byte keeps longer UTF-8 characters
            // whole, since their bytes never match the "<" of a tag.
            text += markup.front();
            markup.remove_prefix(1);
        }
    }
    return text;
}

void DialogTextRuns::ToRuntime(Dialog& dialog)
{
    for (DialogEntry& entry : dialog.Entries)
        entry.Text = FromMarkup(entry.Text);
}

std::string DialogTextRuns::Plain(std::string_view text)
{
    std::string plain;
    for (const char32_t letter : CodePoints(text)) {
        if (!IsControlCode(letter))
            AppendUtf8(plain, letter);
    }
    return plain;
}

std::string_view DialogTextRuns::TagFor(char32_t code)
{
    const Tag* tag = std::ranges::find(Tags, code, &Tag::code);
    return tag == std::end(Tags) ? std::string_view() : tag->text;
}

bool DialogTextRuns::IsControlCode(char32_t letter)
{
    return !TagFor(letter).empty();
}

std::u32string DialogTextRuns::OpenAt(std::u32string_view text, int place)
{
    const std::u32string_view before = text.substr(0, static_cast<std::size_t>(place));
    std::u32string open;
    // Without a space or line break, find_last_of gives npos, and adding 1 wraps to 0, so the
    // search covers everything before the place.
    std::ranges::copy_if(before.substr(before.find_last_of(U" \n") + 1), std::back_inserter(open), IsControlCode);
    return open;
}

std::vector<Run> DialogTextRuns::Decode(std::u32string_view text, int start, int end, int bodyPen)
{
    std::vector<Run> runs;
    // Decoding starts plain even in the middle of a word; OpenAt finds the codes that such a line
    // would otherwise lose.
    const Look plain{false, bodyPen};
    Look look = plain;
    bool isOpen = false;
    for (int i = start; i < end && std::cmp_less(i, text.size()); i++) {
        const char32_t letter = text[i];
        if (IsControlCode(letter)) {
            look = After(letter, look, bodyPen);
            // A run must end here even if the look stays the same, because its Length would
            // otherwise count the code.
            isOpen = false;
            continue;
        }
        // The reset comes before the character is added, so the space itself is already plain.
        if (letter == U' ' || letter == U'\n')
            look = plain;
        if (isOpen && Look{runs.back().Italic, runs.back().Pen} == look)
            runs.back().Length++;
        else
            runs.push_back({i, 1, look.italic, look.pen});
        isOpen = true;
    }
    return runs;
}

} // namespace Quillmere
