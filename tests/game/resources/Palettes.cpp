/*
 * Checks where colours come from and how they are changed: palettes read from files, tables that
 * replace one pen by another, the fixed palette of the creatures, and the rules that lead from a
 * picture's name to its palette. Files are built in memory, apart from the search for loose
 * palettes, which needs a real folder. The naming tests work on keys alone, so the cases list
 * spellings that are almost right beside those that are.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/resources/PaletteExtractor.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/resources/RemapExtractor.hpp"
#include "game/resources/creatures/ColorRemapTableExtractor.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/resources/creatures/CreaturePalette.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(PaletteExtractor, ReadsTheColoursOfTheOldScreen)
{
    ByteWriter colors;
    // Levels have six bits. The expected values fit level * 4 + level / 16, cut to a byte: 32
    // gives 128 + 2 = 130, 63 gives 252 + 3 = 255, and 64 gives 260, of which 4 is left.
    for (const int level : {0, 1, 32, 63, 64, 0})
        colors.U8(level);
    colors.Zeros(768 - colors.Size());

    ByteWriter file;
    // The size counts the whole file, including the 8 bytes of this header.
    file.Text("PAL:", 4).U16(8 + 8 + 3 + 8 + 768).U16(0);
    file.Text("BIG:", 4).U32(3).Text("xyz", 3); // skipped
    // The section claims a size of 0, yet its 768 bytes of colours are read all the same.
    file.Text("VGA:", 4).U32(0).Bytes(colors.Result());
    Stream stream(file.Take());
    const PaletteResource palette = PaletteExtractor::Extract("A.PAL", stream);
    EXPECT_EQ(palette.Id, "A.PAL");
    EXPECT_EQ(palette.Colors[0], (Color{0, 4, 130, 255}));
    EXPECT_EQ(palette.Colors[1], (Color{255, 4, 0, 255}));
    EXPECT_EQ(palette.Colors[255], (Color{0, 0, 0, 255}));
}

TEST(PaletteExtractor, GivesGreysForAFileWithoutColours)
{
    Stream stream(Bytes({'P', 'A', 'L', ':', 8, 0, 0, 0}));
    const PaletteResource palette = PaletteExtractor::Extract("A.PAL", stream);
    EXPECT_EQ(palette.Colors[254], (Color{254, 254, 254, 255}));
    // Among the greys the last pen is transparent, unlike the last pen of a palette that was read.
    EXPECT_EQ(palette.Colors[255], (Color{0, 0, 0, 0}));

    // A missing colour section gives greys, but one that has begun must be complete: here a single
    // byte follows its header.
    Stream cut(Bytes("PAL:\xFF\x01\x01\x01VGA:\1\1\1\1\1"));
    EXPECT_THROW(PaletteExtractor::Extract("A.PAL", cut), Errors::EndOfStream);
}

TEST(PaletteExtractor, FindsTheLoosePaletteOfAPicture)
{
    const TestFolder folder;
    WriteFile(folder / "ab.PAL", "");
    // The palette is found although its name is shorter than the picture's and written in small
    // letters.
    EXPECT_EQ(PaletteExtractor::FindPalette(folder, "ABC"), folder / "ab.PAL");
    // The fallback is named even while no such file exists. Once there is one, its own spelling is
    // returned.
    EXPECT_EQ(PaletteExtractor::FindPalette(folder, "XYZ"), folder / "OPTIONS.PAL");
    WriteFile(folder / "options.pal", "");
    EXPECT_EQ(PaletteExtractor::FindPalette(folder, "COMPASS.BMX"), folder / "options.pal");
}

TEST(RemapExtractor, KeepsOnlyThePensThatChange)
{
    Data tables(600); // the last is no whole table
    // Pen 5 stays itself, so it isn't kept. The pens left at zero aren't kept either, so a zero
    // doesn't count as a change.
    tables[5] = std::byte{5};
    tables[7] = std::byte{9};
    // Each table has 256 bytes, so this is pen 0 of the second one.
    tables[256] = std::byte{1};
    Stream stream(tables);
    const RemapResource remap = RemapExtractor::Extract("RED.RMP", stream);
    const decltype(remap.Mappings) expected = {{0, {{7, 9}}}, {1, {{0, 1}}}};
    EXPECT_EQ(remap.Mappings, expected);
}

TEST(CreatureColorSet, IsNamedAtTheEndOfAKey)
{
    // The last "_CS" counts, in either case, and a number must follow or the key stays whole.
    // "A_CS-1" does lose its ending although it gives the same -1 as a key without a set, so the
    // number alone doesn't tell whether something was cut off.
    const struct {
        std::string_view key, base;
        int colorSet;
    } cases[] = {
        {"GOBLIN_CS2", "GOBLIN", 2},
        {"goblin_cs2", "goblin", 2},
        {"A_CS1_CS2", "A_CS1", 2},
        {"A_CS", "A_CS", -1},
        {"A_CSX", "A_CSX", -1},
        {"A_CS-1", "A", -1},
        {"A_CS 7", "A", 7},
        {"GOBLIN", "GOBLIN", -1},
        {"", "", -1},
        {"_CS3", "", 3},
    };
    for (const auto& c : cases)
        EXPECT_EQ(CreatureColorSet::ParseVariantKey(c.key), std::pair(std::string(c.base), c.colorSet)) << c.key;
}

TEST(CreatureColorSet, RecoloursAWholeSet)
{
    // Only the first 256 bytes make up the table; more may follow, but fewer are refused below.
    Data file(300, std::byte{3});
    file['b'] = std::byte{'x'};
    Stream stream(file);
    const ColorRemapTable table = ColorRemapTableExtractor::Extract("CS1.DAT", stream);
    ImageSet set;
    // The first picture stays without pixels, which the recolouring has to bear.
    set.Images.resize(2);
    set.Images[1].BitMapData = Bytes("abba");
    CreatureColorSet::Apply(set, table.Lut);
    EXPECT_EQ(set.Images[1].BitMapData, Bytes({3, 'x', 'x', 3}));

    file.resize(255);
    Stream cut(file);
    try {
        ColorRemapTableExtractor::Extract("CS1.DAT", cut);
        FAIL();
    } catch (const Errors::EndOfStream& error) {
        EXPECT_STREQ(error.what(), "CSx.DAT shorter than 256 bytes");
    }
}

TEST(CreaturePalette, MarksThePensThatNoCreatureUses)
{
    const auto& colors = CreaturePalette::Colors();
    EXPECT_EQ(colors[0], Color::FromRgb(0, 0, 0));
    EXPECT_EQ(colors[16], Color::FromRgb(52, 36, 24));
    EXPECT_EQ(colors[112], Color::FromRgb(69, 134, 166));
    EXPECT_EQ(colors[255], Color::FromRgb(69, 101, 97));
    // Magenta marks an unused pen, so this count changes as soon as a pen is given a colour.
    EXPECT_EQ(std::count(colors.begin(), colors.end(), Color::FromRgb(255, 0, 255)), 108);
}

TEST(PaletteMapping, KnowsThePaletteOfAPicture)
{
    // One set can need several palettes, so the number of the picture matters: 65 and 66 of the
    // same file differ. An empty result means that no rule fits, as when a letter stands where a
    // zone's digits should be.
    const struct {
        std::string_view image;
        int subImage;
        std::optional<std::string> palette;
    } cases[] = {
        {"bicons2.bmx", 66, "CONTENTS.PAL"},
        {"bicons2.bmx", 65, "OPTIONS.PAL"},
        {"BICONS1", 20, "PUZZLE.PAL"},
        {"BICONS1", 60, "FULLMAP.PAL"},
        {"Z03SLOT4.BMX", 60, "Z03.PAL"},
        {"ZA3SLOT4.BMX", -1, {}},
        {"Z12L.SCX", -1, "Z12.PAL"},
        {"Z13L.SCX", -1, {}},
        {"ACT123A.BMX", -1, "ACT123.PAL"},
        {"ACT123B.BMX", -1, {}},
        {"C11.SCX", -1, "C11B.PAL"},
        {"C12B_VOD.BMX", -1, "C12A.PAL"},
        {"CHAPTER.SCX", -1, "CHAPTER.PAL"},
        {"CHAPTER.SC", -1, {}}, // only endings of three letters count
        {"TITLE.SCX", -1, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(PaletteMapping::GetPaletteFor(c.image, c.subImage), c.palette) << c.image << " " << c.subImage;
}

TEST(PaletteMapping, ReadsTheHostPaletteOfAKey)
{
    using namespace PaletteMapping;
    // The first @ divides the key, so a host may contain another one. An @ with nothing behind it
    // counts as no host.
    const struct {
        std::string_view key, stripped;
        std::optional<std::string> host;
    } cases[] = {
        {"A.BMX@B.SCX", "A.BMX", "B.SCX"}, {"A.BMX@", "A.BMX", {}}, {"A.BMX", "A.BMX", {}}, {"A@B@C", "A", "B@C"}};
    for (const auto& c : cases) {
        EXPECT_EQ(StripHostPalette(c.key), c.stripped);
        EXPECT_EQ(HostPaletteOf(c.key), c.host);
    }
    EXPECT_EQ(WithHostPalette("A.BMX", "B.SCX"), "A.BMX@B.SCX");
    // Without a host no @ is added, so the key stays the same as that of the plain picture.
    EXPECT_EQ(WithHostPalette("A.BMX", ""), "A.BMX");
}
