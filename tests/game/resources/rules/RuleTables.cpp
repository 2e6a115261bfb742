/*
 * Feeds small handmade tables to their extractors and checks the records that come out. Each test
 * writes the rows it needs and hands the bytes with an extractor to Read, which deduces the
 * record's type from it. Many of the files are cut, overlong or partly unused, and there a bad
 * entry must not shift or drop its neighbours.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/resources/creatures/CreatureExtractors.hpp"
#include "game/resources/items/ItemExtractors.hpp"
#include "game/resources/rules/RuleTableExtractors.hpp"
#include "game/resources/spells/SpellExtractors.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

template <class Record>
Record Read(Record (*extract)(std::string_view, Stream&), const Data& file)
{
    Stream stream = Stream::Over(file);
    return extract("TABLE.DAT", stream);
}

TEST(RuleTables, OfRowsIgnoreWhatIsLeftOfOne)
{
    constexpr int row = 172;
    // 4 + 176 = 180 bytes are one row of 172 and 8 left over, which add no second level.
    const FilterData filter = Read(FilterExtractor::Extract, ByteWriter().U32(-1).Zeros(row + 4).Result());
    ASSERT_EQ(filter.DetailLevels.size(), 1u);
    EXPECT_EQ(filter.DetailLevels[0].DrawDistances[0], -1);

    const DetectData detect = Read(DetectExtractor::Extract, Data(3 * row));
    std::string names;
    for (const auto& location : detect.Locations)
        names += location.Location + " ";
    EXPECT_EQ(names, "Aboveground Underground Block2 ");

    EXPECT_EQ(Read(GridExtractor::Extract, ByteWriter().U16(142).U16(65535).U8(1).Result()).ZoneBorderPens,
              (std::vector{142, 65535}));
}

TEST(RuleTables, ScaleOldPixelsAndMinutes)
{
    // The file is three groups of three words. The 2 is the ninth word, so it is the third step's
    // time in minutes, and 2 * 60 = 120.
    const auto movement =
        Read(MovementExtractor::Extract, ByteWriter().U16(200).Zeros(4).U16(2048).Zeros(8).U16(2).Result());
    EXPECT_EQ(movement.StepDistances[0], 200);
    EXPECT_EQ(movement.TurnAngles[0], 2048);
    EXPECT_EQ(movement.SecondsPerStep[2], 120);

    const auto camp =
        Read(EncampExtractor::Extract, ByteWriter().U16(1).U16(1).U16(7).U16(6).U16(1).U16(67).U16(62).U16(0).Result());
    // Old pixels count 5 across and 6 down: 7 * 5 = 35 and 6 * 6 = 36, and the clock entry 67, 62
    // lands on 335, 372.
    EXPECT_EQ(std::pair(camp.IconWidth, camp.IconHeight), std::pair(35, 36));
    EXPECT_EQ(camp.ClockEntries, (std::vector<EncampPoint>{{335, 372}}));

    ByteWriter towns;
    towns.Zeros(8).U16(1).U16(8).Text("ABC", 8).U16(-2).U16(10);
    EXPECT_EQ(Read(FullMapTownExtractor::Extract, towns.Result()).Towns, (std::vector<FullMapTown>{{"ABC", -10, 60}}));
}

TEST(RuleTables, MapPositionsKeepTheirPlaces)
{
    ByteWriter file;
    // Zone 0 has 3 pairs, and the 22 zeros are the counts of the other 11 zones. Two -1 together
    // are an empty place, kept so that later markers keep their index; -1, 0 is a marker at -1 * 5
    // = -5.
    file.U16(3).U16(-1).U16(-1).U16(-1).U16(0).U16(168).U16(111).Zeros(22);
    const auto map = Read(FullMapPositionExtractor::Extract, file.Result());
    ASSERT_EQ(map.Zones.size(), 12u);
    const std::vector<std::optional<MapMarker>> expected{{}, MapMarker{-5, 0}, MapMarker{840, 666}};
    EXPECT_EQ(map.Zones[0].Markers, expected);
    EXPECT_THROW(Read(FullMapPositionExtractor::Extract, Data(22)), Errors::EndOfStream);
}

TEST(RuleTables, NamesMayOverlapAndLieNowhere)
{
    const LogLines log;
    const auto names = ByteWriter().U16(3).U16(0).U16(65535).U16(1).U16(0).Text("AB", 2).Result();
    EXPECT_EQ(Read(OnamesExtractor::Extract, names).Names, (std::vector<std::string>{"AB", "", "B"}));
    EXPECT_EQ(log.Text(), "Information Copy: TABLE.DAT is read without name 1: It would lie at byte 65535.");
}

TEST(RuleTables, ACreatureWithoutAnEntryCostsNoOther)
{
    ByteWriter file;
    file.U16(4).U16(0).U16(65535).U16(8).U16(16).U16(24); // 4 bytes more than there are
    // Behind each name come three numbers to add to it and one for the suffix _CS, with 255 for
    // none. CUT lacks these four bytes and is dropped, and BEE keeps its place 2 although entry 1
    // is missing.
    file.Text("ANT", 4).U8(0).U8(1).U8(2).U8(255).Text("BEE", 4).U8(3).U8(255).U8(255).U8(2).Text("CUT", 4);
    const std::vector<CreatureSprite> expected{{0, "ANT", {"ANT0", "ANT1", "ANT2"}}, {2, "BEE", {"BEE3_CS2"}}};
    EXPECT_EQ(Read(BNamesExtractor::Extract, file.Result()).Creatures, expected);
}

TEST(RuleTables, TheLastSpellsNameMayEndWithTheFile)
{
    const auto file = ByteWriter().U16(1).Zeros(22).U16(6).Text("Flare", 5).Result();
    EXPECT_EQ(Read(SpellExtractor::Extract, file).Spells.at(0).Name, "Flare");
}

TEST(RuleTables, DestinationsAreNumbered)
{
    ByteWriter file;
    // A destination takes 11 bytes and is numbered by its place in the file. Zone 255 doesn't end
    // the list.
    file.U8(1).U8(11).U8(15).U8(20).U8(18).U16(0xC000).U16(2).U16(5).U8(255).Zeros(10);
    const auto set = Read(TeleportExtractor::Extract, file.Result());
    ASSERT_EQ(set.Destinations.size(), 2u);
    EXPECT_EQ(set.Destinations[0], (TeleportDestination{{1, 11, 15, 20, 18, 0xC000}, 2, 5, 0}));
    EXPECT_EQ(set.ById(1)->Location.ZoneNumber, 255);
    EXPECT_EQ(set.ById(2), nullptr);
    EXPECT_EQ(Read(TeleportExtractor::Extract, Data(23)).Destinations.size(), 2u);
}

TEST(RuleTables, ATrapWithTooManyElementsReadsOn)
{
    constexpr int record = 62;
    ByteWriter file;
    file.U16(-3).Zeros(record - 2);
    // The 60 bytes behind a count hold 15 elements of 4 bytes, so 20 of them run 20 bytes into the
    // next record. That one is still read from its own start at 2 * 62 = 124.
    file.U16(20).U16(-6).U8(3).U8(12).Zeros(record - 6);
    file.U16(1).U16(7).U8(1).U8(1).Zeros(record - 6);
    const auto traps = Read(TrapExtractor::Extract, file.Result());
    ASSERT_EQ(traps.Encounters.size(), 3u);
    EXPECT_TRUE(traps.Encounters[0].Elements.empty());
    EXPECT_EQ(traps.Encounters[0].RawCount, -3);
    EXPECT_EQ(traps.Encounters[1].Elements.size(), 20u);
    EXPECT_EQ(traps.Encounters[1].Elements[0], (TrapElement{-6, 3, 12}));
    EXPECT_EQ(traps.Encounters[2].Elements, (std::vector<TrapElement>{{7, 1, 1}}));
    EXPECT_EQ(traps.Encounters[2].Key, "base:traps:2");
}

TEST(RuleTables, UnusedTrapsCostNoOther)
{
    constexpr int record = 62, unused = 767;
    ByteWriter file;
    file.U16(1).U16(7).U8(1).U8(1).Zeros(record - 6);
    // Two spaces make a count of 0x2020 = 8224, and from the last records that many elements would
    // run past the end of the file. Reading must go on all the same.
    file.Text(std::string(unused * record, ' '), unused * record); // as an editor fills them
    const auto traps = Read(TrapExtractor::Extract, file.Result());
    EXPECT_EQ(traps.Encounters.size(), 768u);
    EXPECT_EQ(traps.Encounters[0].Elements, (std::vector<TrapElement>{{7, 1, 1}}));
}

} // namespace
