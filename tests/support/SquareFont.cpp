/*
 * Writes a small TrueType font in memory and loads it. SquareFontFile gives glyph 0, and then each
 * letter, an advance, a place and, unless it is a blank, the same square. From these lists it
 * makes the tables, and then puts the directory in front of them. Glyph numbers follow the order
 * of the map, and the lists must all keep to it.
 */
#include "tests/support/SquareFont.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

namespace {
/// Writes numbers with the high byte first, as TrueType files have them.
class BigEndian {
public:
    // Add keeps the low byte, so negative numbers come out in two's complement: -200 becomes 0xFF
    // 0x38.
    BigEndian& U16(int value) { return Add(value >> 8).Add(value); }
    BigEndian& U32(std::int64_t value) { return U16(static_cast<int>(value >> 16)).U16(static_cast<int>(value)); }
    BigEndian& Words(std::initializer_list<int> values)
    {
        for (const int value : values)
            U16(value);
        return *this;
    }
    BigEndian& Tag(std::string_view tag)
    {
        for (const char c : tag)
            Add(c);
        return *this;
    }
    BigEndian& Bytes(const Data& bytes)
    {
        data.insert(data.end(), bytes.begin(), bytes.end());
        return *this;
    }

    Data data;

private:
    BigEndian& Add(int byte)
    {
        data.push_back(static_cast<std::byte>(byte & 255));
        return *this;
    }
};

constexpr int Em = 1000, Ascent = 800, Descent = -200, Side = 500;

Data Square()
{
    BigEndian glyph;
    glyph.Words({1, 0, 0, Side, Side, 3, 0}); // one outline around this box, ending at point 3; no instructions
    glyph.Words({0x0101, 0x0101});            // four points on the outline
    // Coordinates are differences from the point before, so the outline goes through (0, 0), (0,
    // 500), (500, 500) and (500, 0).
    glyph.Words({0, 0, Side, 0});             // steps across
    glyph.Words({0, Side, 0, -Side});         // steps upwards
    return glyph.data;
}
} // namespace

Data SquareFontFile(const std::map<char32_t, int>& advances)
{
    const int count = static_cast<int>(advances.size()) + 1; // glyph 0 stands for missing ones
    const Data square = Square();
    BigEndian widths, places, letters, groups;
    const auto add = [&](int advance, bool hasInk) {
        widths.Words({advance, 0});
        // The square takes 34 bytes. For a blank and an "a" the places are 0, 34, 34 and, added
        // after the loop, 68. A glyph ends where the next one begins, so the blank is empty.
        places.U32(static_cast<int>(letters.data.size()));
        if (hasInk)
            letters.Bytes(square);
    };
    add(Em, true);
    int glyph = 1;
    for (const auto& [code, advance] : advances) {
        add(advance, code != ' ');
        // One group for each letter. The groups must rise by code, which the order of the map
        // ensures.
        groups.U32(code).U32(code).U32(glyph++);
    }
    places.U32(static_cast<int>(letters.data.size()));

    std::map<std::string_view, BigEndian> tables;
    tables["head"].U32(0x10000).U32(0x10000).U32(0).U32(0x5F0F3CF5).U16(0).U16(Em).U32(0).U32(0).U32(0).U32(0);
    // The 1 near the end says that the places in "loca" have 32 bits, as they were written above.
    tables["head"].Words({0, 0, Side, Side, 0, 8, 2, 1, 0});
    tables["hhea"].U32(0x10000).Words({Ascent, Descent, 0, Em, 0, 0, Side, 1, 0, 0, 0, 0, 0, 0, 0, count});
    tables["maxp"].U32(0x10000).Words({count, 4, 1, 0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0});
    tables["hmtx"] = widths;
    tables["loca"] = places;
    tables["glyf"] = letters;
    const auto groupBytes = static_cast<std::int64_t>(groups.data.size());
    tables["cmap"].Words({0, 1, 3, 10}).U32(12).Words({12, 0}).U32(16 + groupBytes).U32(0).U32(count - 1);
    tables["cmap"].Bytes(groups.data);

    BigEndian file, content;
    // The last three numbers hold for seven tables: 4 is the largest power of two among them, so 4
    // * 16 = 64, 4 is 2 to the power of 2, and 7 * 16 - 64 = 48. Another table would change them.
    file.U32(0x10000).Words({static_cast<int>(tables.size()), 64, 2, 48});
    // The data begin behind the header and the directory: 12 + 16 * 7 = 124.
    const std::size_t start = 12 + 16 * tables.size();
    for (const auto& [tag, table] : tables) {
        file.Tag(tag).U32(0).U32(static_cast<std::int64_t>(start + content.data.size()));
        file.U32(static_cast<std::int64_t>(table.data.size()));
        content.Bytes(table.data);
        // Tables begin at multiples of four. One of 34 bytes fills 36, while the directory still
        // says 34.
        content.data.resize((content.data.size() + 3) / 4 * 4);
    }
    return file.Bytes(content.data).data;
}

std::shared_ptr<Ui::FontFace> SquareFont(const std::map<char32_t, int>& advances)
{
    return Ui::FontFace::Load(SquareFontFile(advances), "squares");
}

std::map<char32_t, int> Advances(std::string_view letters, int advance)
{
    std::map<char32_t, int> advances;
    // A letter that comes twice has one entry, and so one glyph.
    for (const char32_t letter : CodePoints(letters))
        advances[letter] = advance;
    return advances;
}

} // namespace Quillmere
