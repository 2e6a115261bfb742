/*
 * Fills gaps in a font with letters built from glyphs that it already has. AddComposed goes
 * through the wanted characters, and for each one that Draws denies, Build either follows a recipe
 * from the table or splits the character into a base letter and its marks. Both ways work on a
 * GlyphGrid, which becomes a glyph in font.ExtraGlyphs. A step that can't go on returns an empty
 * optional, and AddComposed then reports the character as missing.
 */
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
    // Marks below use their first variant only.
    bool isAbove = true;
};

// Null for a mark that isn't in the table, by which BuildMarked refuses the whole letter. The
// table is static, so the pointers stay valid.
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

/// How to make a letter from others.
struct Recipe {
    enum class How { AsItIs, SharingAColumn, SideBySide, Opened, ThroughTheStem, ThroughTheRing };

    char32_t letter;
    std::u32string_view from;
    How how = How::AsItIs;
};
using enum Recipe::How;

// Build looks here before it splits a character into marks. `from` needs at least one character,
// since BuildBy reads the first unchecked.
constexpr Recipe Recipes[] = {
    {U'‘', U"'"},
    {U'’', U"'"},
    {U'‚', U","},
    {U'“', U"\""},
    {U'”', U"\""},
    {U'„', U"\""},
    {U'–', U"-"},
    {U'—', U"-"},
    {U'«', U"<"},
    {U'»', U">"},
    {U'\u00A0', U" "}, // a blank that doesn't break the line
    {U'æ', U"ae", SharingAColumn},
    {U'Æ', U"AE", SharingAColumn},
    {U'œ', U"oe", SharingAColumn},
    {U'Œ', U"OE", SharingAColumn},
    {U'…', U"...", SideBySide},
    {U'ß', U"B", Opened},
    {U'ẞ', U"B", Opened},
    {U'ł', U"l", ThroughTheStem},
    {U'Ł', U"L", ThroughTheStem},
    {U'ø', U"o", ThroughTheRing},
    {U'Ø', U"O", ThroughTheRing},
};

std::optional<GlyphGrid> BuildBy(const Recipe& recipe, const FontResource& font)
{
    // For "…" this is the first dot, and the loop joins two more to its right. A recipe with one
    // source skips the loop, so the grid can still be empty after it.
    auto grid = GlyphGrid::Of(font, recipe.from[0]);
    for (const char32_t part : recipe.from.substr(1)) {
        const auto next = GlyphGrid::Of(font, part);
        if (!grid || !next)
            return {};
        grid = GlyphGrid::Join(*grid, *next, recipe.how == SharingAColumn);
    }
    if (grid && recipe.how == Opened)
        grid->ReshapeIntoSharpS();
    if (grid && (recipe.how == ThroughTheStem || recipe.how == ThroughTheRing))
        grid->Stroke(recipe.how == ThroughTheStem);
    return grid;
}

std::optional<GlyphGrid> BuildMarked(const FontResource& font, char32_t code)
{
    // "é" gives 'e' and 0x301. The result must not be empty, or substr(1) throws.
    const std::u32string letters = Decomposed(code);
    std::vector<const Mark*> marks;
    std::ranges::transform(letters.substr(1), std::back_inserter(marks), FindMark);
    auto grid = GlyphGrid::Of(font, letters[0]);
    // Without marks there is nothing to compose, and one unknown mark refuses the letter, which
    // would otherwise appear with an accent missing.
    if (!grid || marks.empty() || std::ranges::find(marks, nullptr) != marks.end())
        return {};

    // A mark above takes the place of the dot. With only a mark below, as in "į", the dot stays.
    if ((letters[0] == 'i' || letters[0] == 'j') && std::ranges::any_of(marks, &Mark::isAbove))
        grid->RemoveTittle();
    // Measured once, after the dot is gone and before the first stamp, so that all marks are
    // placed by the ink of the bare letter.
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
    const auto recipe = std::ranges::find(Recipes, code, &Recipe::letter);
    return recipe == std::end(Recipes) ? BuildMarked(font, code) : BuildBy(*recipe, font);
}
} // namespace

bool GlyphSynthesis::Draws(const FontResource& font, char32_t character)
{
    const int code = static_cast<int>(character);
    const FontGlyph* const glyph = font.GlyphFor(code);
    // A missing glyph gives false. ASCII needs no ink, so a space counts as present, and so does a
    // blank glyph in ExtraGlyphs, such as a no-break space made from a space.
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
        // Control characters are neither built nor reported. A character that has already failed
        // isn't tried again, so each is reported once, in the order of first appearance.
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
