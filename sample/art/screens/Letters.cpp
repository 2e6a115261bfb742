/*
 * Turns fonts drawn as text into packed bitmaps, then measures and writes text with them. ReadFont
 * gathers the rows of letters that stand side by side, stores them by character code when the
 * group ends, and lists them without gaps. Letters does this once for the font blocks of the
 * sample sources. TextWidth and Write both pass over characters without a glyph, so the two agree,
 * as WriteCentred needs.
 */
#include "sample/art/screens/Letters.hpp"

#include "sample/writer/GameFiles.hpp"

namespace Quillmere::Sample {

namespace {

/// Packs a row of pixels. The leftmost is the highest bit of the first byte.
Data BitsOf(std::string_view pixels)
{
    // Rounded up to whole bytes: 9 pixels take (9 + 7) / 8 = 2, and the last of them sets 0x80 in
    // byte 1.
    Data row((pixels.size() + 7) / 8);
    for (std::size_t x = 0; x < pixels.size(); x++)
        if (pixels[x] == '#')
            row[x / 8] |= std::byte{0x80} >> (x % 8);
    return row;
}

/// Adds one row of pixels to several letters that stand side by side.
void AddRow(std::span<FontGlyph> letters, const Field& line)
{
    std::string_view rest = line.text;
    for (FontGlyph& letter : letters) {
        const std::string_view pixels = rest.substr(0, rest.find(' '));
        if (pixels.empty())
            throw Errors::InvalidData(line.place + ": this row has fewer letters than the one above it");
        // The last letter has no space after it, so the cut must stop at the end of the text.
        rest.remove_prefix(std::min(rest.size(), pixels.size() + 1));
        if (!letter.Rows.empty() && letter.Width != static_cast<int>(pixels.size()))
            throw Errors::InvalidData(line.place + ": a letter has another width than in the row above it");
        letter.Width = static_cast<int>(pixels.size());
        letter.Rows.push_back(BitsOf(pixels));
        letter.BytesPerRow = static_cast<int>(letter.Rows.back().size());
    }
}

} // namespace

FontResource ReadFont(const Block& block)
{
    FontResource font;
    std::map<int, FontGlyph> letters;
    std::vector<FontGlyph> group; // the letters that stand side by side
    int first = 0;
    // Empties the group, so the next row of pixels starts a new one, and leaves first at the code
    // after its last letter.
    const auto endGroup = [&] {
        for (FontGlyph& letter : std::exchange(group, {}))
            letters[first++] = std::move(letter);
    };
    for (const Field& field : block.fields) {
        if (field.name == "height") {
            font.Height = field.Number(0);
        } else if (field.name == "baseline") {
            font.Baseline = field.Number(0);
        } else if (field.name == "nominal") {
            font.NominalWidth = field.Number(0);
        } else if (field.name == "from") {
            // Comes before first changes, or the finished letters would get the new codes.
            endGroup();
            first = field.Number(0);
        } else if (field.name == "like") { // copies the shapes of other letters
            // After "from 97", "like 65 26" copies 65 to 90 onto 97 to 122. The "from" has already
            // stored the letters drawn before it.
            for (int i = 0; i < field.Number(1); i++)
                letters[first + i] = letters[field.Number(0) + i];
        } else if (field.name.empty()) {
            if (group.empty())
                group.resize(1 + static_cast<std::size_t>(std::count(field.text.begin(), field.text.end(), ' ')));
            AddRow(group, field);
        } else {
            throw field.Unknown();
        }
    }
    endGroup();

    if (letters.empty())
        throw Errors::InvalidData(block.place + ": a font needs letters");
    font.FirstCharacter = letters.begin()->first;
    // Looking up a missing code adds an empty letter, which becomes a blank. So entry i of Glyphs
    // is character FirstCharacter + i.
    for (int code = font.FirstCharacter; code <= letters.rbegin()->first; code++) {
        FontGlyph& letter = letters[code];
        if (letter.Rows.empty()) // a blank gets as many clear rows as the others have
            letter = {.Width = 1, .BytesPerRow = 1, .Rows = std::vector<Data>(font.Height, Data(1))};
        if (static_cast<int>(letter.Rows.size()) != font.Height)
            throw Errors::InvalidData(fmt::format("{}: letter {} has {} rows instead of {}", block.place, code,
                                                  letter.Rows.size(), font.Height));
        font.Glyphs.push_back(letter);
    }
    return font;
}

const FontResource& Letters(std::string_view name)
{
    // Read at the first call and kept until the program ends, so the references handed out stay
    // valid.
    static const auto fonts = [] {
        std::map<std::string, FontResource, std::less<>> read;
        for (const Block* block : SampleSources().Of("font"))
            read[block->number] = ReadFont(*block);
        return read;
    }();
    const auto font = fonts.find(name);
    if (font == fonts.end())
        throw Errors::NotFound(fmt::format("There is no font \"{}\".", name));
    return font->second;
}

FontResource Unreadable(FontResource font)
{
    for (FontGlyph& glyph : font.Glyphs) {
        // The turned rows need the old ones: row 1 gets the old row 4, and row 4 the old row 1.
        const std::vector<Data> before = glyph.Rows;
        // The parts are rows 1 to 4, 5 to 8 and 9 to 12, so a glyph needs at least 13 rows.
        const std::size_t cuts[] = {1, 5, 9, 13};
        for (std::size_t part = 0; part < 3; part++)
            for (std::size_t row = cuts[part]; row < cuts[part + 1]; row++)
                glyph.Rows[row] = before[cuts[part] + cuts[part + 1] - 1 - row];
        // The first two parts also change places: row 1 ends up with the old row 8.
        std::swap_ranges(glyph.Rows.begin() + 1, glyph.Rows.begin() + 5, glyph.Rows.begin() + 5);
    }
    return font;
}

int TextWidth(std::string_view text, const FontResource& font)
{
    // Takes off the last gap: two letters 5 wide give -1 + 5 + 5 = 9. Empty text stays at -1,
    // which becomes 0.
    int width = -1;
    for (const char letter : text)
        if (const FontGlyph* glyph = font.GlyphFor(static_cast<unsigned char>(letter)))
            width += glyph->Width;
    return std::max(width, 0);
}

void Write(Picture& picture, int x, int y, std::string_view text, Pen ink, const FontResource& font)
{
    for (const char letter : text) {
        const FontGlyph* glyph = font.GlyphFor(static_cast<unsigned char>(letter));
        if (!glyph)
            continue;
        for (int row = 0; row < font.Height; row++)
            for (int column = 0; column < glyph->Width; column++)
                if (glyph->IsSet(column, row))
                    picture.Set(x + column, y + row, ink);
        x += glyph->Width;
    }
}

void WriteCentred(Picture& picture, int left, int right, int y, std::string_view text, Pen ink, Pen shadow,
                  const FontResource& font)
{
    const int x = left + (right - left - TextWidth(text, font)) / 2;
    // The shadow goes first, so that the ink covers it where they overlap.
    Write(picture, x + 1, y + 1, text, shadow, font);
    Write(picture, x, y, text, ink, font);
}

} // namespace Quillmere::Sample
