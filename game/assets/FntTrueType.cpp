/*
 * Writes a monochrome bitmap font as a TrueType file whose outlines are rectangles. Letters first
 * turns the glyphs into boxes and works out the measures of the font; one function for each table
 * then writes its bytes through BigEndian, and Assemble puts the directory in front and fills in
 * the checksum. The tables depend on one another: loca holds positions in glyf, and Hmtx, Maxp,
 * Cmap and loca all count on the order or number of glyphs in Letters.
 */
#include "game/assets/FntTrueType.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/GlyphOutlines.hpp"
#include "game/records/FontResource.hpp"

#include <bit>
#include <map>

namespace Quillmere {

namespace {
/// Builds a table: numbers with the high byte first.
class BigEndian {
public:
    BigEndian& U8(std::integral auto... values) { return (Number(static_cast<std::uint64_t>(values), 1), ...); }
    BigEndian& U16(std::integral auto... values) { return (Number(static_cast<std::uint64_t>(values), 2), ...); }
    BigEndian& U32(std::integral auto... values) { return (Number(static_cast<std::uint64_t>(values), 4), ...); }
    BigEndian& Bytes(std::span<const std::byte> bytes)
    {
        _data.insert(_data.end(), bytes.begin(), bytes.end());
        return *this;
    }
    BigEndian& FillUp() // tables begin at every fourth byte
    {
        _data.resize((_data.size() + 3) / 4 * 4);
        return *this;
    }

    std::size_t Size() const { return _data.size(); }
    Data Take() { return std::move(_data); }

private:
    BigEndian& Number(std::uint64_t value, int width)
    {
        // Only the low bytes are written, so negative numbers come out in two's complement: -128
        // in two bytes is FF 80.
        for (int byte = width - 1; byte >= 0; byte--)
            _data.push_back(static_cast<std::byte>(value >> (8 * byte)));
        return *this;
    }

    Data _data;
};

constexpr std::size_t MostGlyphs = 0xFFFF; // that such a file can hold

/// In the units of the file. Rows count upwards from the baseline.
struct GlyphBox {
    std::int16_t left = 0, right = 0, top = 0, bottom = 0;
};

/// All zeros when there are no boxes.
GlyphBox Around(std::span<const GlyphBox> boxes)
{
    // Starting from zeros would stretch the bounds to the origin.
    GlyphBox around = boxes.empty() ? GlyphBox() : boxes[0];
    for (const GlyphBox& box : boxes)
        around = {std::min(around.left, box.left), std::max(around.right, box.right), std::max(around.top, box.top),
                  std::min(around.bottom, box.bottom)};
    return around;
}

struct Glyph {
    int advance = 0;
    std::vector<GlyphBox> boxes; // empty for a letter without ink
    GlyphBox bounds;
};

struct Letters {
    // Must ascend: Cmap joins neighbours, and Os2 takes the first and last as the range.
    std::vector<int> codes;
    std::vector<Glyph> glyphs; // the first stands for what is missing; glyph n + 1 draws code n
    int unitsPerEm = 0;
    int ascender = 0, descender = 0;
    GlyphBox bounds;

    explicit Letters(const FontResource& font);

    // There is always a glyph to look at, since the one for what is missing comes first.
    int Most(auto valueOf) const { return valueOf(*std::ranges::max_element(glyphs, {}, valueOf)); }
    /// 0 when no letter has ink.
    int LeastOfInk(auto valueOf) const
    {
        std::optional<int> least;
        for (const Glyph& glyph : glyphs) {
            // Letters without ink have bounds of zero, which would pass for a real bearing.
            if (!glyph.boxes.empty())
                least = std::min(least.value_or(valueOf(glyph)), valueOf(glyph));
        }
        return least.value_or(0);
    }
};

Letters::Letters(const FontResource& font) : glyphs(1), unitsPerEm((font.Height + 1) * FntTrueType::UnitsPerPixel)
{
    const bool isStretched = font.PixelWidth > 0 && font.PixelHeight > 0;
    // Columns keep their width, and pixels that are not square change only the height of a row.
    const double rowUnits = FntTrueType::UnitsPerPixel * (isStretched ? font.PixelHeight / font.PixelWidth : 1);
    const int baseline = font.CapitalBaseline();
    const auto across = [](int x) { return Wrap<std::int16_t>(x * FntTrueType::UnitsPerPixel); };
    // With a baseline of 7, row 0 lies 7 rows up and row 9 lies 2 rows below.
    const auto up = [&](int row) { return Wrap<std::int16_t>(RoundEven(rowUnits * (baseline - row))); };

    std::vector<GlyphBox> allBoxes;
    for (const auto& [code, old] : font.AllGlyphs()) {
        // The glyph for what is missing counts too, so at most 65534 letters fit; the rest are
        // left out.
        if (glyphs.size() == MostGlyphs)
            break;
        Glyph glyph{.advance = old->Width * FntTrueType::UnitsPerPixel};
        for (const auto& box : GlyphOutlines::Boxes(*old, font.Height))
            glyph.boxes.push_back({across(box.X0), across(box.X1), up(box.Top), up(box.Bottom)});
        glyph.bounds = Around(glyph.boxes);
        allBoxes.insert(allBoxes.end(), glyph.boxes.begin(), glyph.boxes.end());
        codes.push_back(code);
        glyphs.push_back(std::move(glyph));
    }
    bounds = Around(allBoxes);
    ascender = up(0);
    descender = up(font.Height);
}

/// What the binary searches of the format ask for: the largest power of two, its logarithm and the rest.
void WriteSearch(BigEndian& table, std::size_t count, std::size_t entrySize)
{
    // For 10 tables with entries of 16 bytes: power 8, so 128, 3 and 32. The count must not be 0.
    const std::size_t power = std::bit_floor(count);
    table.U16(entrySize * power, std::countr_zero(power), entrySize * (count - power));
}

Data Head(const Letters& letters)
{
    // Assemble writes the checksum at byte 8, so the fields before it must keep their widths and
    // it must be 0 until then. The 1 in the last row promises offsets of four bytes in loca.
    const GlyphBox& b = letters.bounds;
    return BigEndian()
        .U16(1, 0)
        .U32(0x10000, 0, 0x5F0F3CF5)     // the file's checksum comes later
        .U16(0x000B, letters.unitsPerEm) // baseline and left side at 0, whole pixels
        .U32(0, 0, 0, 0)                 // no dates
        .U16(b.left, b.bottom, b.right, b.top)
        .U16(0, 8, 2, 1, 0)
        .Take();
}

Data Hhea(const Letters& letters)
{
    const int leftBearing = letters.LeastOfInk([](const Glyph& g) { return int{g.bounds.left}; });
    const int rightBearing = letters.LeastOfInk([](const Glyph& g) { return g.advance - g.bounds.right; });
    // The last number is how many full entries Hmtx has: one for each glyph.
    return BigEndian()
        .U16(1, 0, letters.ascender, letters.descender, 0, letters.Most([](const Glyph& g) { return g.advance; }))
        .U16(leftBearing, rightBearing, letters.bounds.right, 1, 0, 0)
        .U16(0, 0, 0, 0, 0, letters.glyphs.size())
        .Take();
}

Data Maxp(const Letters& letters)
{
    // Each box is a contour of four points, so a letter of 3 boxes has 12.
    const int mostBoxes = letters.Most([](const Glyph& g) { return static_cast<int>(g.boxes.size()); });
    return BigEndian()
        .U32(0x10000)
        .U16(letters.glyphs.size(), 4 * mostBoxes, mostBoxes, 0, 0, 2)
        .U16(0, 0, 0, 0, 0, 0, 0, 0)
        .Take();
}

Data Os2(const Letters& letters)
{
    std::int64_t width = 0;
    for (const Glyph& glyph : letters.glyphs)
        width += glyph.advance;
    const auto count = std::ssize(letters.codes);
    // The field has two bytes, so higher codes count as FFFF.
    const auto code = [](int c) { return std::min(c, 0xFFFF); };
    const int up = letters.ascender, down = letters.descender;
    return BigEndian()
        .U16(4, count == 0 ? 0 : width / count, 400, 5, 0) // regular, of normal width, free to use
        .U16(0, 0, 0, 0, 0, 0, 0, 0, 0, 0)
        .U16(0)
        .U16(0, 0, 0, 0, 0)
        .U32(1, 0, 0, 0) // basic Latin
        .U8('Q', 'U', 'I', 'L')
        .U16(0x0040, count == 0 ? 0 : code(letters.codes.front()), count == 0 ? 0 : code(letters.codes.back()))
        .U16(up, down, 0, up, -down)
        .U32(1, 0) // Latin 1
        .U16(up, up, 0, ' ', 1)
        .Take();
}

/// Which glyph draws which letter. Neighbours share an entry.
Data Cmap(std::span<const int> codes)
{
    struct Run {
        int first = 0, last = 0, glyph = 0;
    };
    // Codes 65, 66, 67 and 97 give two runs: 65 to 67 from glyph 1, and 97 from glyph 4. Glyph 0
    // is the missing one.
    std::vector<Run> runs;
    for (int glyph = 1; const int code : codes) {
        if (runs.empty() || runs.back().last + 1 != code)
            runs.push_back({code, code, glyph});
        runs.back().last = code;
        glyph++;
    }
    BigEndian table;
    table.U16(0, 1, 3, 10).U32(12); // one table: Windows, all of Unicode
    table.U16(12, 0).U32(16 + 12 * runs.size(), 0, runs.size());
    for (const Run& run : runs)
        table.U32(run.first, run.last, run.glyph);
    return table.Take();
}

Data Name(std::string_view family)
{
    std::string joined(family);
    // The PostScript name, number 6, may hold no blanks.
    std::erase(joined, ' ');
    const std::pair<int, std::string> names[] = {{1, std::string(family)},
                                                 {2, "Regular"},
                                                 {3, fmt::format("{} Quillmere", family)},
                                                 {4, std::string(family)},
                                                 {6, joined}};
    // Texts are gathered apart, as their positions count from the end of the entries: 6 + 12 * 5 =
    // 66 bytes into the table.
    BigEndian table, texts;
    table.U16(0, std::size(names), 6 + 12 * std::size(names));
    for (const auto& [id, text] : names) {
        const std::size_t start = texts.Size();
        for (const char32_t letter : CodePoints(text))
            texts.U16(static_cast<std::uint32_t>(letter));
        table.U16(3, 1, 0x0409, id, texts.Size() - start, start); // Windows, Unicode, English
    }
    return table.Bytes(texts.Take()).Take();
}

// This version of the table holds no glyph names, so it is the same for every font.
Data Post()
{
    return BigEndian().U32(0x30000, 0).U16(-128, 128).U32(0, 0, 0, 0, 0).Take();
}

Data Hmtx(const Letters& letters)
{
    BigEndian table;
    for (const Glyph& glyph : letters.glyphs)
        table.U16(glyph.advance, glyph.bounds.left);
    return table.Take();
}

void WriteGlyph(BigEndian& table, const Glyph& glyph)
{
    const GlyphBox& b = glyph.bounds;
    table.U16(glyph.boxes.size(), b.left, b.bottom, b.right, b.top);
    for (std::size_t i = 0; i < glyph.boxes.size(); i++)
        table.U16(4 * i + 3); // the last point of each box
    table.U16(0);             // no hinting
    for (std::size_t i = 0; i < 4 * glyph.boxes.size(); i++)
        table.U8(1); // a corner, with 16-bit distances from the one before

    int last = 0;
    // Points are stored as steps from the one before, across boxes too: boxes from 0 to 64 and
    // from 128 to 192 give 0, 0, 64, 0, then 64, 0, 64, 0. The y steps begin again at 0 and must
    // follow the same order of corners.
    const auto go = [&](int to) { table.U16(to - std::exchange(last, to)); };
    for (const GlyphBox& box : glyph.boxes) { // clockwise from the bottom left
        for (const int x : {box.left, box.left, box.right, box.right})
            go(x);
    }
    last = 0;
    for (const GlyphBox& box : glyph.boxes) {
        for (const int y : {box.bottom, box.top, box.top, box.bottom})
            go(y);
    }
    table.FillUp();
}

/// The letters, and where each begins.
std::pair<Data, Data> GlyfAndLoca(const Letters& letters)
{
    // A letter without ink adds nothing, so its start equals the next one's, which marks it as
    // empty. The extra entry at the end closes the last letter.
    BigEndian glyf, loca;
    for (const Glyph& glyph : letters.glyphs) {
        loca.U32(glyf.Size());
        if (!glyph.boxes.empty())
            WriteGlyph(glyf, glyph);
    }
    loca.U32(glyf.Size());
    return {glyf.Take(), loca.Take()};
}

/// The sum of all four-byte numbers.
std::uint32_t Checksum(std::span<const std::byte> bytes)
{
    std::uint32_t sum = 0;
    // A last number that is cut short counts as filled up with zeros, so the sum is the same
    // before and after FillUp.
    for (std::size_t i = 0; i < bytes.size(); i++)
        sum += std::to_integer<std::uint32_t>(bytes[i]) << (8 * (3 - i % 4));
    return sum;
}

Data Assemble(const std::map<std::string, Data>& tables)
{
    // The map sorts the tags, as the directory needs them, and both loops run in that order. Tags
    // must have four letters, for they are written as they are.
    BigEndian file;
    file.U32(0x10000).U16(tables.size());
    WriteSearch(file, tables.size(), 16);
    std::size_t place = 12 + 16 * tables.size(), headPlace = 0;
    for (const auto& [tag, table] : tables) {
        if (tag == "head")
            headPlace = place;
        // The directory gives the size without padding, while the next place counts it.
        file.Bytes(std::as_bytes(std::span(tag))).U32(Checksum(table), place, table.size());
        place += (table.size() + 3) / 4 * 4;
    }
    for (const auto& [tag, table] : tables)
        file.Bytes(table).FillUp();

    Data data = file.Take();
    // The checksum field is still 0 and lies on a four-byte border, so filling it in adds just
    // this number to the sum.
    const Data adjustment = BigEndian().U32(0xB1B0AFBA - Checksum(data)).Take(); // makes the whole file's sum B1B0AFBA
    std::ranges::copy(adjustment, data.begin() + static_cast<std::ptrdiff_t>(headPlace) + 8);
    return data;
}
} // namespace

Data FntTrueType::Build(const FontResource& font, std::string_view familyName)
{
    if (font.PixelFormat() != FontPixelFormat::Monochrome)
        throw Errors::Argument("font", fmt::format("{} is not a monochrome font.", font.Id));
    const Letters letters(font);
    auto [glyf, loca] = GlyfAndLoca(letters);
    return Assemble({{"OS/2", Os2(letters)},
                     {"cmap", Cmap(letters.codes)},
                     {"glyf", std::move(glyf)},
                     {"head", Head(letters)},
                     {"hhea", Hhea(letters)},
                     {"hmtx", Hmtx(letters)},
                     {"loca", std::move(loca)},
                     {"maxp", Maxp(letters)},
                     {"name", Name(familyName)},
                     {"post", Post()}});
}

} // namespace Quillmere
