/*
 * Checks how game state is addressed by number. A global key leads to a bit in one of two flag
 * buffers, to an event field, or to a value worked out from the saved state, and some keys lead
 * nowhere. The other tests cover the clock behind one of those values and the conversion of
 * heights and pitches.
 */
#include "game/records/WorldUp.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(GlobalFlagLayout, WritesFlagsWhereTheyAreRead)
{
    Data low(GlobalFlagLayout::LowByteCount);
    Data high(GlobalFlagLayout::HighByteCount);
    // Low keys are plain bit numbers: 8499 is byte 8499 / 8 = 1062, bit 3. High keys start at
    // 56001 and go in tens, of which the first eight have a bit: 56018 is 17 past the start, so
    // byte 1, bit 7, while 56010 and 56019 fall in the gaps.
    const struct {
        int key, byte, bit; // -1: no place
    } cases[] = {
        {7, 0, 7},     {8, 1, 0},      {8499, 1062, 3}, {8500, -1, 0},  {-1, -1, 0},    {30007, -1, 0}, {56001, 0, 0},
        {56018, 1, 7}, {56010, -1, 0}, {56019, -1, 0},  {56495, 49, 4}, {56500, -1, 0}, {65535, -1, 0}, {121545, -1, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.key);
        const bool isLow = GlobalFlagLayout::IsLowFlag(c.key);
        const auto position = isLow ? GlobalFlagLayout::LowPosition(c.key) : GlobalFlagLayout::HighPosition(c.key);
        // The write and the position must agree on whether the key has a place.
        ASSERT_EQ(GlobalFlagLayout::TryWrite(low, high, c.key, true), c.byte >= 0);
        ASSERT_EQ(position.has_value(), c.byte >= 0);
        if (!position)
            continue;
        EXPECT_EQ(*position, (GlobalFlagLayout::Position{c.byte, c.bit}));
        // The whole byte is compared, which works because each case clears its bit again at the
        // end.
        EXPECT_EQ((isLow ? low : high)[c.byte], std::byte{1} << c.bit);
        EXPECT_EQ(GlobalFlagLayout::ReadHigh(high, c.key), isLow ? std::nullopt : std::optional(true));
        // Buffers that are too short make the write fail instead of reaching past their end.
        EXPECT_FALSE(GlobalFlagLayout::TryWrite({}, {}, c.key, true));
        GlobalFlagLayout::TryWrite(low, high, c.key, false);
    }
    // All zero again, so the keys without a place have written nothing either.
    EXPECT_EQ(low, Data(GlobalFlagLayout::LowByteCount));
    EXPECT_EQ(high, Data(GlobalFlagLayout::HighByteCount));
}

TEST(GameStateEventFields, TakeSomeKeysFromTheFlags)
{
    using namespace GameStateEventFields;
    // The three event arguments have their key less 30000 as offset, the others 0. Clearing the
    // snapshot writes 0 whatever value is asked for.
    const struct {
        int key;
        Field field;
        int written, offset; // of a 5 that is asked for
    } cases[] = {
        {30006, Field::ClearLastActionSnapshot, 0, 0}, {30010, Field::None, 5, 0},
        {30014, Field::EventArgGoldCost, 5, 14},       {30015, Field::EventArgValue, 5, 15},
        {30016, Field::PartyDeathState, 5, 0},         {30018, Field::EventArgAuxValue, 5, 18},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(FieldFor(c.key), c.field) << c.key;
        EXPECT_EQ(ValueWritten(c.field, 5), c.written) << c.key;
        EXPECT_EQ(FieldOffset(c.field), c.offset) << c.key;
        EXPECT_FALSE(IsBitmapFlag(c.key));
    }
    EXPECT_TRUE(IsBitmapFlag(8499) && IsBitmapFlag(56000));
}

TEST(GameTime, CountsHoursAndNights)
{
    constexpr int hour = GameTime::UnitsPerHour;
    // A day has 43200 units of two seconds, so 43199 is the last minute of day 0. Times below zero
    // count as hour 0.
    EXPECT_EQ(GameTime::HourOfDay(43199), 23);
    EXPECT_EQ(GameTime::MinuteOfHour(43199), 59);
    EXPECT_EQ(GameTime::DayOf(43199), 0);
    EXPECT_EQ(GameTime::DayOf(43200), 1);
    EXPECT_EQ(GameTime::HourOfDay(-5), 0);
    // Night ends exactly at 4 and begins exactly at 20, so each limit is tried with the unit
    // before it.
    for (const auto& [time, isNight] :
         {std::pair(4 * hour - 1, true), {4 * hour, false}, {20 * hour - 1, false}, {20 * hour, true}})
        EXPECT_EQ(GameTime::IsNight(time), isNight) << time;
}

TEST(WorldUp, StretchesHeightsAndPitches)
{
    // Heights grow by a fifth and are rounded to the nearest: 5 gives 6, and -3 gives -3.6, so -4.
    // Results too large for an int stop at its maximum.
    for (const auto& [old, stretched] : {std::pair(5, 6), {1, 1}, {-3, -4}, {2'000'000'000, 2'147'483'647}})
        EXPECT_EQ(WorldUp::FromOriginal(old), stretched);
    // Rounding must not lose anything on the way back, so every height in this range is tried.
    for (int z = -1000; z <= 1000; z++)
        EXPECT_EQ(WorldUp::ToOriginal(WorldUp::FromOriginal(z)), z);
    EXPECT_EQ(WorldUp::PitchFromOriginal(0), 0);
    EXPECT_EQ(WorldUp::PitchFromOriginal(0x4000), 0x4000);
    EXPECT_EQ(WorldUp::PitchFromOriginal(100), 120);
    // Pitches wrap at 65536, so this one means -100. A quarter turn, 0x4000, stays as it is.
    EXPECT_EQ(WorldUp::PitchFromOriginal(65536 - 100), -120);
}

TEST(SaveGameStateData, AnswersGlobalKeys)
{
    SaveGameStateData state;
    state.GlobalFlags.resize(SaveGameOffsets::GlobalFlagsSize);
    state.GlobalFlags2.resize(SaveGameOffsets::GlobalFlags2Size);
    // Byte 100, bit 1 is key 801, and below it byte 1, bit 7 is key 56018.
    state.GlobalFlags[100] = std::byte{2};
    state.GlobalFlags2[1] = std::byte{0x80};
    state.ChapterNumber = 1;
    // More than 16 bits can hold, so that key 30001 has to stop at 65535.
    state.PartyGold = 700'000;
    state.MiscStateData.Global30014Money = 700'001;
    state.GameTimeIn2Seconds = 21 * GameTime::UnitsPerHour;
    const struct {
        // An empty value means the key has no answer, which differs from an answer of 0.
        int key;
        std::optional<int> value;
    } cases[] = {
        {801, 1},    {802, 0},    {-1, {}},    {8503, {}},  {56018, 1}, {56017, 0}, {30001, 65535}, {30002, 65535},
        {30003, 0},  {30005, 0},  {30006, {}}, {30008, {}}, {30009, 1}, {30010, 0}, {30011, {}},    {30012, 21},
        {30016, {}}, {30017, {}}, {30020, 1},  {30021, 0},  {30028, 0}, {30029, 0}, {30030, {}},    {40000, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(state.TryGetGlobalValue(c.key), c.value) << c.key;

    EXPECT_EQ(state.DocumentedGlobalValues().size(), 25u);

    // A debt reads as 0, not as a large number.
    state.PartyGold = -19;
    EXPECT_EQ(state.TryGetGlobalValue(30001), 0);
    state.PartyConfigurationData = {.NumberOfActivePartyCharacters = 2, .ActivePartyCharacters = {0, 1, 3}};
    EXPECT_EQ(state.ChapterSpeaker(), 3); // found in a slot past the count too
}

} // namespace
