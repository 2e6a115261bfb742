/*
 * Drives the game clock by hand and checks what it announces, how its timers run out and how they
 * pass through a save. The fixture chains plain session values, story values and the clock, and
 * writes every announcement into one string, so that both the number and the order of events can
 * be compared. Time is counted in ticks, 1800 to the hour and 43200 to the day.
 */
#include "game/core/session/GameClock.hpp"

#include "game/core/session/IPartyAnswers.hpp"
#include "game/core/session/SessionValues.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/saves/SaveGameStateData.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
using enum TimerType;

struct Nobody final : IPartyAnswers {
    std::optional<int> PartyCheckValue(int) override { return {}; }
    int CountCarriedAcrossParty(int) override { return 0; }
    bool PartyCarriesNote(int) override { return false; }
};

class Clock : public testing::Test {
protected:
    // The order of the members matters: each one refers to those above it, and the connections
    // come last so that they are destroyed before the clock and the string they write to.
    SessionValues game;
    Nobody party;
    StoryValues story{game, party};
    GameClock clock{game, story};
    std::string heard; // "day 3, hour, "
    const Connection handlers[3] = {
        clock.DayElapsed.Connect([this](int day) { heard += fmt::format("day {}, ", day); }),
        clock.HourElapsed.Connect([this] { heard += "hour, "; }),
        clock.ItemLightSpent.Connect([this] { heard += "dark, "; }),
    };
};
} // namespace

TEST_F(Clock, EachAdvanceTellsOfOneHourAndOneDay)
{
    // An event is told at most once per advance, however much time it spans: five hours give one
    // "hour". The hour is that of the day, so exactly 24 hours later only the day is told. From
    // 42300 (23:30) to 45900 (1:30) both change, and the day named is the one that ended.
    const struct {
        std::int64_t from, ticks, to;
        const char* heard;
    } cases[] = {
        {100, 0, 100, ""},
        {100, -5, 100, ""},
        {1799, 1, 1800, "hour, "},
        {3 * 43200 + 18000, 43200, 4 * 43200 + 18000, "day 3, "},
        {42300, 3600, 45900, "day 0, hour, "},
        {0, 5 * 1800, 5 * 1800, "hour, "},
    };
    for (const auto& c : cases) {
        heard.clear();
        game.Progress.GameTimeIn2Seconds = c.from;
        clock.Advance(c.ticks);
        EXPECT_EQ(clock.Ticks(), c.to);
        EXPECT_EQ(heard, c.heard) << c.from;
    }
}

TEST_F(Clock, WhoeverHearsOfATimerMayEndOthers)
{
    for (int i = 0; i < 4; i++)
        clock.ScheduleTimer(Spell, 2, 1000);
    clock.ScheduleTimer(Light, 0, 10);
    // This handler removes four timers while the clock is still busy with the one that just ran
    // out, so the clock must not hold on to its place in the list.
    const Connection wind = clock.ItemLightSpent.Connect([&] { clock.ExpireTimers(Spell, 2); });
    clock.Advance(10);
    EXPECT_TRUE(clock.PendingTimers().empty());
}

TEST_F(Clock, HoursPassOneByOne)
{
    // Starts at 22:01, as 30 ticks are one minute. The light lasts two hours, so it goes out at
    // 0:01, after the day and hour have been told; negative hours change nothing.
    game.Progress.GameTimeIn2Seconds = 22 * 1800 + 30;
    clock.ScheduleTimer(Light, 0, 2 * 1800);
    clock.AdvanceHours(3);
    clock.AdvanceHours(-1);
    EXPECT_EQ(heard, "hour, day 0, hour, dark, hour, ");
    EXPECT_EQ(fmt::format("{} {}:{:02}", clock.Day(), clock.HourOfDay(), clock.MinuteOfHour()), "1 1:01");
}

TEST_F(Clock, FlagsChangeWhenTheirTimeIsUp)
{
    clock.ScheduleTimer(SetFlag, 500, 10);
    clock.ScheduleTimer(ClearFlag, 500, 10);
    clock.Advance(9);
    EXPECT_EQ(clock.RemainingTicks(SetFlag, 500), 1);
    EXPECT_EQ(story.GetGlobalValue(500), std::nullopt);
    // One tick was left, so both timers end here, although the time of day stays at 9. The result
    // 1 shows that ClearFlag, scheduled later, acts first.
    clock.TickTimersOnly(5);
    EXPECT_FALSE(clock.HasTimer(SetFlag, 500));
    EXPECT_EQ(story.GetGlobalValue(500), 1); // the older timer has the last word
    EXPECT_EQ(clock.Ticks(), 9);
}

TEST_F(Clock, SpellsShowWhileTheyLast)
{
    clock.ScheduleTimer(Spell, 3, 100);
    // Without a flag the same key gets a second timer beside the first. The bit must stay until
    // the last of them ends, and key 9 sets no bit at all.
    clock.ScheduleTimer(Spell, 3, 20);
    clock.ScheduleTimer(Spell, 9, 100);
    EXPECT_EQ(game.Spells.PaletteEventMask, 1 << 3);
    clock.Advance(20);
    EXPECT_EQ(game.Spells.PaletteEventMask, 1 << 3);
    EXPECT_EQ(clock.ExpireTimers(Spell, 3), 1);
    EXPECT_EQ(clock.ExpireTimers(Spell, 3), 0);
    EXPECT_EQ(game.Spells.PaletteEventMask, 0);
}

TEST_F(Clock, AFullPoolTakesOnlyChanges)
{
    for (int key = 0; key < 20; key++)
        EXPECT_TRUE(clock.ScheduleTimer(SetFlag, key, 10));
    // Twenty timers fill the pool. Overwrite finds no timer for key 20 and would need a new place,
    // while key 5 is changed where it stands: 10 + 7 = 17, then 7. Without a flag even key 5 would
    // need a place.
    EXPECT_FALSE(clock.ScheduleTimer(SetFlag, 20, 10, TimerFlag::Overwrite));
    EXPECT_TRUE(clock.ScheduleTimer(SetFlag, 5, 7, TimerFlag::Accumulate));
    EXPECT_EQ(clock.RemainingTicks(SetFlag, 5), 17);
    EXPECT_TRUE(clock.ScheduleTimer(SetFlag, 5, 7, TimerFlag::Overwrite));
    EXPECT_EQ(clock.RemainingTicks(SetFlag, 5), 7);
    EXPECT_FALSE(clock.ScheduleTimer(SetFlag, 5, 7));
}

TEST_F(Clock, TimersAreSavedAndLoaded)
{
    clock.ScheduleTimer(ClearFlag, 60000, 10);
    clock.ScheduleTimer(Light, 70000, 20);
    std::vector<SaveGameTimerData> saved = clock.PendingTimers();
    // A record keeps the low 16 bits of a key as a signed number: 60000 - 65536 = -5536 and 70000
    // - 65536 = 4464. HasTimer still finds the first by 60000 after loading.
    EXPECT_EQ(saved, (std::vector<SaveGameTimerData>{{ClearFlag, {}, -5536, 10}, {Light, {}, 4464, 20}}));

    saved.insert(saved.begin(), {SetFlag, {}, 1, 0}); // has ended, but counts
    saved.push_back({Light, {}, -1, 30});
    // The count covers records, not running timers: of the first three one has ended, so two
    // remain, and only a count of four reaches the last record.
    clock.LoadTimers(saved, 3);
    EXPECT_TRUE(clock.HasTimer(ClearFlag, 60000));
    EXPECT_EQ(clock.PendingTimers().size(), 2u);
    clock.LoadTimers(saved, 4);
    EXPECT_TRUE(clock.HasTimer(Light, -1));

    // The count asks for 25, but the pool takes 20. Each load replaces what was pending, so a
    // negative count leaves nothing.
    clock.LoadTimers(std::vector<SaveGameTimerData>(30, {Light, {}, 1, 5}), 25);
    EXPECT_EQ(clock.PendingTimers().size(), 20u);
    clock.LoadTimers(saved, -1);
    EXPECT_TRUE(clock.PendingTimers().empty());
}

} // namespace Quillmere
