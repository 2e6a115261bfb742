#include "game/assets/GlyphSynthesis.hpp"

#include "engine/base/Text.hpp"
#include "game/assets/GlyphGrid.hpp"

#include <algorithm>

namespace Quillmere {

namespace {
using Pattern = std::vector<std::string_view>;

struct Mark {
    char32_t code;
    std::vector<Pattern> variants; // the taller one first
    bool isAbove = true;
};

const Mark* FindMark(char32_t code)
{
    static const Mark marks[] = {
        {0x300, {{"#.", ".#"}, {"#."}}},           // grave
        {0x301, {{".#", "#."}, {".#"}}},           // acute
        {0x302, {{".#.", "#.#"}, {"###"}}},        // circumflex
        {0x303, {{".#.#", "#.#."}, {"###"}}},      // tilde
        {0x304, {{"###"}}},                        // macron
        {0x306, {{"#.#", ".#."}, {"#.#"}}},        // breve
        {0x307, {{"#"}}},                          // dot
        {0x308, {{"#.#"}}},                        // diaeresis
        {0x30A, {{".#.", "#.#", ".#."}, {"###"}}}, // ring
        {0x30B, {{".#.#", "#.#."}, {"#.#"}}},      // double acute
        {0x30C, {{"#.#", ".#."}, {".#."}}},        // caron
        {0x326, {{".#", "#."}}, false},            // comma
        {0x327, {{".#", "#."}}, false},            // cedilla
        {0x328, {{"#.", ".#"}}, false},            // ogonek
    };
    const auto mark = std::ranges::find(marks, code, &Mark::code);
    return mark == std::end(marks) ? nullptr : mark;
}

/// The character that is drawn in its place; 0 for none.
char32_t SubstituteFor(char32_t code)
{
    switch (code) {
    case U'‘':
    case U'’':
        return '\'';
    case U'‚':
        return ',';
    case U'“':
    case U'”':
    case U'„':
        return '"';
    case U'–':
    case U'—':
        return '-';
    case U'«':
        return '<';
    case U'»':
        return '>';
    case 0xA0:
        return ' ';
    default:
        return 0;
    }
}

std::u32string_view PartsOf(char32_t code)
{
    switch (code) {
    case U'æ':
        return U"ae";
    case U'Æ':
        return U"AE";
    case U'œ':
        return U"oe";
    case U'Œ':
        return U"OE";
    case U'…':
        return U"...";
    default:
        return {};
    }
}

char32_t UnstruckLetter(char32_t code)
{
    switch (code) {
    case U'ø':
        return 'o';
    case U'Ø':
        return 'O';
    case U'ł':
        return 'l';
    case U'Ł':
        return 'L';
    default:
        return 0;
    }
}

std::optional<GlyphGrid> BuildJoined(const FontResource& font, std::u32string_view parts, bool shareColumns)
{
    auto joined = GlyphGrid::Of(font, parts[0]);
    for (const char32_t part : parts.substr(1)) {
        const auto next = GlyphGrid::Of(font, part);
        if (!joined || !next)
            return {};
        joined = GlyphGrid::Join(*joined, *next, shareColumns);
    }
    return joined;
}

std::optional<GlyphGrid> BuildMarked(const FontResource& font, char32_t code)
{
    const std::u32string letters = Decomposed(code);
    std::vector<const Mark*> marks;
    std::ranges::transform(letters.substr(1), std::back_inserter(marks), FindMark);
    auto grid = GlyphGrid::Of(font, letters[0]);
    if (!grid || marks.empty() || std::ranges::find(marks, nullptr) != marks.end())
        return {};

    if ((letters[0] == 'i' || letters[0] == 'j') && std::ranges::any_of(marks, &Mark::isAbove))
        grid->RemoveTittle();
    const GlyphGrid::Columns columns = grid->InkColumns();
    for (const Mark* mark : marks) {
        const std::vector<GlyphGrid::Pattern> variants(mark->variants.begin(), mark->variants.end());
        if (mark->isAbove)
            grid->StampAbove(variants, columns);
        else
            grid->StampBelow(variants[0], columns);
    }
    return grid;
}

std::optional<GlyphGrid> Build(const FontResource& font, char32_t code)
{
    if (const char32_t substitute = SubstituteFor(code))
        return GlyphGrid::Of(font, substitute);
    if (const std::u32string_view parts = PartsOf(code); !parts.empty())
        return BuildJoined(font, parts, code != U'…');
    if (code == U'ß' || code == U'ẞ') {
        auto grid = GlyphGrid::Of(font, 'B');
        if (grid)
            grid->ReshapeIntoSharpS();
        return grid;
    }
    if (const char32_t letter = UnstruckLetter(code)) {
        auto grid = GlyphGrid::Of(font, letter);
        if (grid)
            grid->Stroke(Lower(letter) == 'l');
        return grid;
    }
    return BuildMarked(font, code);
}
} // namespace

bool GlyphSynthesis::Draws(const FontResource& font, char32_t character)
{
    const int code = static_cast<int>(character);
    const FontGlyph* const glyph = font.GlyphFor(code);
    if (!glyph || code <= 127 || font.ExtraGlyphs.contains(code))
        return glyph;
    for (int y = 0; y < font.Height; y++) {
        for (int x = 0; x < glyph->Width; x++) {
            if (glyph->IsSet(x, y))
                return true;
        }
    }
    return false;
}

std::u32string GlyphSynthesis::AddComposed(FontResource& font, std::u32string_view characters)
{
    std::u32string missing;
    for (const char32_t character : characters) {
        if (character < 32 || Draws(font, character) || missing.find(character) != missing.npos)
            continue;
        if (const auto grid = Build(font, character))
            font.ExtraGlyphs[static_cast<int>(character)] = grid->ToGlyph();
        else
            missing += character;
    }
    return missing;
}

} // namespace Quillmere
