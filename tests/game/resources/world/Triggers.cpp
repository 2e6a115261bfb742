/*
 * Checks how numbers in the game's files turn into conditions, effects, triggers and definition
 * records. GlobalRef decodes single keys; the trigger tests then find such conditions and effects
 * inside a tile's chapters, and the definition tests find effects inside records. Tile and
 * Definitions hand bytes to the extractors under a file name, and that name matters, since zone,
 * position and record keys come from it. Results are mostly compared as text, which checks the
 * type and its fields at once.
 */
#include "engine/base/ByteWriter.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/state/GlobalRef.hpp"
#include "game/resources/world/TileEventExtractor.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(GlobalRef, ReadsConditionsFromNumbers)
{
    // The thousands of a key choose the kind and the rest is the number within it: 30005 is Var 5,
    // and 51099 is Note 99. Keys just outside a known range, such as 40014, stay raw and lose
    // nothing. For flags the range becomes a yes or no: 1 to 1 lets the value 1 in and gives True,
    // while 0 to 0, 1 to 0 and 2 upwards don't and give False.
    const struct {
        int key, min;
        std::optional<int> max;
        const char* condition;
    } cases[] = {
        {30005, 2, 4, "VarCondition { Var = 5, Min = 2, Max = 4 }"},
        {40013, 1, {}, "PartyCondition { Check = 13, Min = 1, Max =  }"},
        {40014, 1, {}, "RawGlobalCondition { Key = 40014, Min = 1, Max =  }"},
        {50000, 3, 5, "HasItemCondition { Item = 0, AtLeast = 3, AtMost = 5 }"},
        {51099, 0, {}, "HasNoteCondition { Note = 99 }"},
        {52001, 0, {}, "SpellTimerActiveCondition { Timer = 1 }"},
        {53000, 0, 0, "RandomCondition { Bound = 0, Min = 0, Max = 0 }"},
        {56013, 1, 1, "FlagCondition { Flag = 56013, Set = True }"},
        {100, 0, 0, "FlagCondition { Flag = 100, Set = False }"},
        {100, 1, 0, "FlagCondition { Flag = 100, Set = False }"},
        {100, 2, {}, "FlagCondition { Flag = 100, Set = False }"},
        {56010, 0, 0, "RawGlobalCondition { Key = 56010, Min = 0, Max = 0 }"},
        {8500, 0, 0, "RawGlobalCondition { Key = 8500, Min = 0, Max = 0 }"},
        {0, 0, 0, "RawGlobalCondition { Key = 0, Min = 0, Max = 0 }"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(ToText(GlobalRef::DecodeCondition(c.key, c.min, c.max)), c.condition) << c.key;
}

TEST(GlobalRef, ReadsEffectsFromNumbersAndMasks)
{
    EXPECT_EQ(ToText(GlobalRef::DecodeEffect(30007, 0, 0, 0, 3)),
              "SetVarEffect { Var = 7, Value = 3, GlobalKey = 30007 }");
    EXPECT_EQ(ToText(GlobalRef::DecodeEffect(300, 0, 0, 0, 3)),
              "SetFlagEffect { Flag = 300, Set = True, ForTicks =  }");
    EXPECT_EQ(ToText(GlobalRef::DecodeEffect(56021, 0, 0, 0, 1)), "RawGlobalWriteEffect { Key = 56021, Value = 1 }");

    // Bits 4 to 7 are kept, 0 and 1 set, 2 is toggled, which no effect says, and 3 is cleared.
    const auto flags = std::dynamic_pointer_cast<const SetFlagsEffect>(GlobalRef::DecodeEffect(56020, 240, 3, 4, 0));
    ASSERT_TRUE(flags);
    // Bit 0 belongs to flag 56021, one above the key, so bit 3 is 56024. The toggled bit 2 would
    // be 56023 and is missing from the list.
    const std::vector<FlagState> expected{{56021, true}, {56022, true}, {56024, false}};
    EXPECT_EQ(flags->Flags, expected);

    // 261 is 256 + 4 + 1. Bits 0 and 2 give chapters 1 and 3, and the bit worth 256 names no
    // chapter.
    EXPECT_EQ(GlobalRef::ChaptersFromMask(261), (std::vector{1, 3}));
    EXPECT_EQ(DefEffect::ForKey(0, true), nullptr);
}

// Writes one trigger of 19 bytes. The corners are stored as StartX, EndY, EndX, StartY, an order
// that is easy to mix up.
ByteWriter OneTrigger(int type, int condition, int forbids, int flag)
{
    return ByteWriter().U16(type).U8(1).U8(4).U8(3).U8(2).U32(5).U8(1).U16(condition).U16(forbids).U16(flag).U16(9);
}

TileEventTile Tile(const Data& file)
{
    Stream stream = Stream::Over(file);
    return TileEventExtractor::Extract("T050807.DAT", stream);
}

TEST(TileEventExtractor, ReadsTheTriggersOfEachChapter)
{
    ByteWriter file;
    // A chapter takes 192 bytes: a count of 2 bytes and room for ten triggers of 19. The count and
    // one trigger fill 21 of them, and without the rest chapter 2 would be read from the wrong
    // place.
    file.U16(1).Bytes(OneTrigger(1, 300, 50010, 400).Result()).Zeros(192 - 21);
    // Type 12 has no name, so its number goes into the key. The last chapter may end without its
    // padding.
    file.U16(2).Bytes(OneTrigger(12, 0, 0, 0).Result()).Bytes(OneTrigger(0, 0, 0, 0).Result());
    const TileEventTile tile = Tile(file.Result());
    EXPECT_EQ(std::tuple(tile.ZoneNumber, tile.X, tile.Y), std::tuple(5, 8, 7));
    ASSERT_EQ(tile.Chapters.size(), 2u);
    EXPECT_EQ(ToText(tile.Chapters[0].Triggers.at(0)),
              "TileEventTrigger { Type = Comb, StartX = 1, EndY = 4, EndX = 3, StartY = 2, EntryNumber = 5, "
              "EntryKey = base:def_comb:5, FireOnce = 1, Requires = FlagCondition { Flag = 300, Set = True }, "
              "Forbids = HasItemCondition { Item = 10, AtLeast = 1, AtMost =  }, "
              "OnFire = SetFlagEffect { Flag = 400, Set = True, ForTicks =  }, Repeatable = 9 }");
    EXPECT_EQ(tile.Chapters[1].ChapterNumber, 2);
    EXPECT_EQ(tile.Chapters[1].Triggers[0].EntryKey, "base:def_12:5");
    EXPECT_FALSE(tile.Chapters[1].Triggers[1].Requires);

    EXPECT_TRUE(Tile({}).Chapters.empty());
    // Two bytes are enough for a chapter, as they hold its count, here 0.
    EXPECT_EQ(Tile(Data(2)).Chapters.size(), 1u);
}

TEST(TileEventExtractor, AChapterThatCantBeReadCostsNoOther)
{
    const LogLines log;
    ByteWriter file;
    // The bad count and 190 zeros fill the block of 192 bytes, so chapter 2 is still found at its
    // fixed place.
    file.U16(11).Zeros(190).U16(1).Bytes(OneTrigger(1, 0, 0, 0).Result());
    const TileEventTile tile = Tile(file.Result());
    EXPECT_TRUE(tile.Chapters.at(0).Triggers.empty());
    EXPECT_EQ(tile.Chapters.at(1).Triggers.size(), 1u);
    EXPECT_EQ(log.Text(),
              "Information Copy: T050807.DAT is read without the triggers of chapter 1: trigger count 11 exceeds 10");
}

// Asks the factory for the decoder of this very type. The cast below is unchecked and relies on
// both naming the same Entry.
template <class Entry>
DefFamilyFile<Entry> Definitions(const Data& file, std::string_view id = "DEF_DISA.DAT")
{
    Stream stream = Stream::Over(file);
    const RecordType& decoder = ExtractorFactory::GetExtractor(TypeOf<DefFamilyFile<Entry>>());
    return *std::static_pointer_cast<DefFamilyFile<Entry>>(decoder.Extract(id, stream));
}

TEST(DefFamilyExtractor, ReadsEachKindToItsLastByte)
{
    // An entry is a status byte and a payload of the given size. One byte less has to give no
    // record, even when the count claims over four billion, so the pair of checks pins the size
    // exactly. The first parameter serves just to pass the type.
    const auto readsOne = []<class Entry>(Entry, int size) {
        const auto file = Definitions<Entry>(ByteWriter().U32(1).Zeros(1 + size).Result());
        EXPECT_EQ(file.Records.size(), 1u);
        EXPECT_TRUE(Definitions<Entry>(ByteWriter().U32(0xFFFFFFFF).Zeros(size).Result()).Records.empty());
    };
    readsOne(DefBkgrEntry(), 21);
    readsOne(DefBlocEntry(), 8);
    readsOne(DefCombEntry(), 399);
    readsOne(DefDialEntry(), 8);
    readsOne(DefDisaEntry(), 7);
    readsOne(DefEnabEntry(), 7);
    readsOne(DefTownEntry(), 21);
    readsOne(DefTrapEntry(), 409);
    readsOne(DefZoneEntry(), 19);
}

TEST(DefFamilyExtractor, NamesRecords)
{
    ByteWriter file;
    // Each entry has 8 bytes: the status, 3 zeros, the flag's number and 2 zeros. The second is
    // blank, and flag 0 gives no effect.
    file.U32(2).U8(9).Zeros(3).U16(300).Zeros(2).Zeros(8);
    const auto flags = Definitions<DefDisaEntry>(file.Result());
    EXPECT_EQ(flags.Records[1].Key, "base:def_disa:1");
    EXPECT_EQ(flags.Records[0].Status, 9);
    EXPECT_EQ(ToText(flags.Records[0].Payload.OnFire), "SetFlagEffect { Flag = 300, Set = False, ForTicks =  }");
    EXPECT_FALSE(flags.Records[1].Payload.OnFire);
    EXPECT_EQ(ToText(Definitions<DefEnabEntry>(file.Result()).Records[0].Payload.OnFire),
              "SetFlagEffect { Flag = 300, Set = True, ForTicks =  }");
    EXPECT_EQ(Definitions<DefDisaEntry>(file.Result(), "TRAPS2.DAT").Records[0].Key, "base:def_traps2:0");
}

TEST(DefFamilyExtractor, ReadsTheWholeEntriesThatAreThere)
{
    const LogLines log;
    const auto entriesIn = [](std::size_t bytes) {
        return Definitions<DefDisaEntry>(ByteWriter().U32(2).Zeros(bytes).Result()).Records.size();
    };
    // At 8 bytes an entry, 17 bytes hold two and one byte over, 15 hold one, and 24 hold three.
    // What is there decides, not the count of 2.
    EXPECT_EQ(entriesIn(17), 2u) << "an editor's end mark";
    EXPECT_EQ(entriesIn(15), 1u);
    EXPECT_EQ(entriesIn(24), 3u) << "more than its count says";
    EXPECT_EQ(entriesIn(0), 0u);
    EXPECT_NE(log.Text().find("DEF_DISA.DAT is read without a count that fits: 2 entries take 16 bytes, not 17."),
              std::string::npos)
        << log.Text();
}

TEST(DefFamilyExtractor, FightsKnowTheirEnemiesAndLandings)
{
    ByteWriter fight;
    fight.U32(1).U8(0).U16(0).U32(12).U32(100).U32(200).U8(0).U16(0).U8(0);
    // The directions are 1, 2, 4 and 8, so 7 matches none of them and gets the first landing.
    for (int direction = 1; direction <= 8; direction *= 2)
        fight.U32(direction).U32(-direction).U16(0xC000);
    fight.U8(2);
    // All seven slots are written and read, although the byte before them says 2. The last
    // creature is 25 + 6 = 31.
    for (int enemy = 0; enemy < 7; enemy++)
        fight.U16(25 + enemy).U16(1).U32(-5).U32(6).U16(-7).Zeros(32).U16(0);
    fight.U16(0).U16(0xFFFE);
    const DefCombEntry entry = Definitions<DefCombEntry>(fight.Result()).Records[0].Payload;
    EXPECT_EQ(entry.EncounterKey, "base:traps:12");
    EXPECT_EQ(entry.LandingFor(Landing::Direction8), (LandingPosition{8, -8, 0xC000}));
    EXPECT_EQ(entry.LandingFor(Landing{7}), (LandingPosition{1, -1, 0xC000}));
    EXPECT_EQ(entry.EnemySetup.Slots[6].CreatureKey, "base:mnames:31");
    EXPECT_EQ(entry.EnemySetup.Slots[6].PrimaryRotationZ, -7);
    EXPECT_FALSE(entry.Avoidable);
}

} // namespace
