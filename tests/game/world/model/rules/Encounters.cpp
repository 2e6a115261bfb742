/*
 * Checks the rules around encounters: what is remembered of them in a save, how monsters change as
 * the party comes and goes, and what decides stealth, surprise, hints and rewards. The tables of
 * states, times and visited tiles each read and write their own place in one shared save body.
 * Seed runs when the party enters a part of the map and LeaveChunk when it leaves, and the states
 * between the two decide who waits, lies dead or is gone. The other rules are plain functions,
 * tested mostly at the values where their answer changes.
 */
#include "game/world/model/rules/EncounterRules.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace EncounterActorPersistence;

namespace {

TEST(EncounterTables, GoThroughASaveAndRefuseShortOnes)
{
    EncounterObjectStates states;
    EXPECT_EQ(states.InitAllRefPairs(), 1360);
    states.Write(1399, EncounterObjectStates::Entry{-5, 70000, -16384, 1024});
    EncounterVisitedTimes times;
    times.Stamp(699, 12345);
    times.Stamp(700, 1);
    EncounterVisitTable seen;
    EXPECT_TRUE(seen.MarkSeen(1, 10, 16, 303));
    // The tile's slot exists by now, but nothing new was marked: a true result doesn't mean that a
    // different bit was set, only that the tile was new.
    EXPECT_FALSE(seen.MarkSeen(1, 10, 16, 304));

    // The body ends exactly where the table of states ends, so that taking off one byte below
    // makes it too short.
    Data body(EncounterObjectStates::BodyOffset + EncounterObjectStates::SaveSize);
    EXPECT_TRUE(states.Save(body) && times.Save(body) && seen.Save(body));
    // Encounter 303 is bit 7 of byte 37, as 37 * 8 + 7 = 303, hence 128.
    EXPECT_EQ(body[120 + 37 + EncounterVisitTable::BodyOffset], std::byte{128});
    EncounterObjectStates states2;
    EncounterVisitedTimes times2;
    EncounterVisitTable seen2;
    states2.Load(body);
    times2.Load(body);
    seen2.Load(body);
    EXPECT_EQ(states2[1399], (EncounterObjectStates::Entry{-5, 70000, -16384, 1024}));
    EXPECT_EQ(times2.VisitedAt(699), 12345u);
    EXPECT_TRUE(seen2.HasSeen(257, 10, 16, 303)); // only low bytes count

    // A body that is too short is refused without a byte being written, and loading from it
    // empties the table instead of leaving the old states.
    body.pop_back();
    const Data before = body;
    EXPECT_FALSE(states.Save(body));
    EXPECT_TRUE(body == before);
    states2.Load(body);
    EXPECT_TRUE(states2[1399].IsEmpty());
}

TEST(EncounterTables, TheLivingWaitForThePartyAndTheDeadStayWhereTheyLie)
{
    EncounterObjectStates states;
    const std::vector<std::int16_t> roster{3, -1, 5};
    const int records[] = {8, 9};
    int dead = 5;
    // The party enters part 2, where record 8 has nobody and record 9 has actors 3 and 5 with a
    // gap between them. Changing dead before a call changes who counts as fallen on that visit.
    const auto come = [&] {
        states.Seed(
            2, records, [&](int id) { return id == 9 ? roster : std::vector<std::int16_t>(); },
            [&](int actor) { return actor == dead; });
    };
    // Part 2, second record, first slot: actor 3. Actor 5 is two further on, because the gap keeps
    // its slot.
    const int first = StateIndex(2, 1, 0);
    EXPECT_TRUE(states.IsUntouched(2));
    come();
    EXPECT_FALSE(states.IsUntouched(2));
    EXPECT_EQ(states[first].Kind(), EncounterObjectStates::KindReset);
    // Only actor 3 waits: the gap is skipped and actor 5 is dead.
    EXPECT_EQ(states.CountOfKind(EncounterObjectStates::KindReset), 1);

    const EncounterObjectStates::Entry body{100, 200, 300, 1024};
    // Actor 3 roams in a fight and is then stopped. Leaving must keep the place and facing and
    // turn the state into 1024, a body without the walking frame in its low bits.
    states.Write(first, EncounterObjectStates::Entry{100, 200, 300, 768 + 2});
    EXPECT_EQ(states.StopRoaming(2, 1), 1);
    states.LeaveChunk(2);
    EXPECT_EQ(states[first], body);
    dead = 3;
    come();
    // The dead actor had a body, so coming back leaves it where it was.
    EXPECT_EQ(states[first], body);
    EXPECT_EQ(states[first + 2].Kind(), EncounterObjectStates::KindReset) << "called back meanwhile";
    dead = 5;
    come();
    EXPECT_EQ(states[first].Kind(), EncounterObjectStates::KindReset) << "called back, too";
    // Actor 5 was only waiting when it died, so there is no body to keep, and it is removed.
    EXPECT_EQ(states[first + 2].Kind(), EncounterObjectStates::KindRemoved) << "killed from afar";
}

TEST(EncounterTables, MonstersWaitForAPartyThatWasStopped)
{
    EncounterObjectStates states;
    const auto come = [&](int part) {
        states.Seed(part, std::array{8}, [](int) { return std::vector<std::int16_t>{3}; }, [](int) { return false; });
    };
    states.LeaveChunk(2); // the party was turned back at the border
    // Leaving a part that was never seeded must not mark it, or the monsters wouldn't be set up on
    // the next visit.
    EXPECT_TRUE(states.IsUntouched(2));
    come(2);
    // Waiting or roaming, the living are back at their start once the party has left.
    for (const int kind : {EncounterObjectStates::KindReset, EncounterObjectStates::KindRoaming}) {
        states.Write(StateIndex(2, 0, 0), kind);
        states.LeaveChunk(2);
        EXPECT_EQ(states[StateIndex(2, 0, 0)].Kind(), EncounterObjectStates::KindReset);
    }

    // Seeding and leaving have to cope with a part that the table has no room for; its states read
    // as empty.
    constexpr int beyond = 41; // a zone may have 255 parts
    come(beyond);
    states.LeaveChunk(beyond);
    EXPECT_TRUE(states[StateIndex(beyond, 0, 0)].IsEmpty());
}

TEST(EncounterTables, TheMapHasRoomForTheDungeonThatThePartyIsIn)
{
    EncounterVisitTable seen;
    // Twenty tiles for each value of the first argument, until no slot is free.
    for (int tile = 0; tile < EncounterVisitTable::Capacity; tile++)
        seen.MarkSeen(1 + tile / 20, tile % 20, 5, 0);
    EXPECT_EQ(seen.UsedSlots(), EncounterVisitTable::Capacity);
    // The new tile must push out one from elsewhere. The first tile of its own group is still
    // known, the first of the next group is gone, and the reused slot holds none of the old marks.
    EXPECT_TRUE(seen.MarkSeen(1, 7, 7, 12));
    EXPECT_TRUE(seen.HasSeen(1, 7, 7, 12) && seen.HasSeen(1, 0, 5, 0));
    EXPECT_FALSE(seen.HasSeen(1, 7, 7, 0) || seen.HasSeen(2, 0, 5, 0));
}

TEST(EncounterTables, MonstersRecoverWithTime)
{
    constexpr std::uint32_t hour = 1800;
    // Each hour adds 256: 127 hours give 32512, while 128 would give 32768 and are held at 32767,
    // the largest value of a signed 16-bit number.
    constexpr std::pair<std::uint32_t, int> cases[] = {{1, 256}, {127, 32512}, {128, 32767}, {5000, 32767}};
    for (const auto& [hours, delta] : cases)
        EXPECT_EQ(EncounterFoughtTimes::RecoveryDelta(hours * hour + 10, 10), delta) << hours;
    // A stored time of 0 gives no recovery at all, although more than 55 hours would have passed
    // since then.
    EXPECT_EQ(EncounterFoughtTimes::RecoveryDelta(99999, 0), 0);
}

TEST(EncounterRules, StealthLetsThePartyPass)
{
    using namespace CombatEncounterAvoidance;
    struct Case {
        int stealth;
        bool avoidable;
        bool light;
        int chance;
    };
    // The first two rows fit stealth times 1.3 with the fraction dropped: 50 gives 65, and 69
    // gives 89 from 89.7.
    for (const auto& [stealth, avoidable, light, chance] : {Case{50, false, false, 65},
                                                            {69, false, false, 89},
                                                            {70, false, true, 90},
                                                            {95, true, false, 95},
                                                            {60, true, true, 89}})
        EXPECT_EQ(Chance(stealth, avoidable, light), chance) << stealth;
    EXPECT_TRUE(IsWhitelisted(151) && IsWhitelisted(430) && !IsWhitelisted(1));
}

TEST(EncounterRules, ThePartySurprisesThoseItPickedOut)
{
    using namespace CombatEncounterOpening;
    // 1000 - 71 = 929 still counts as recent and 930 doesn't. A visit later than now isn't recent
    // either.
    EXPECT_TRUE(WasRecentlyVisited(1000, 71));
    EXPECT_FALSE(WasRecentlyVisited(1000, 70));
    EXPECT_FALSE(WasRecentlyVisited(1000, 1001));
    // Equal values are enough for a surprise; one more is too much.
    EXPECT_EQ(Resolve(true, 40, 40), Opening::PartySurprises);
    EXPECT_EQ(Resolve(true, 41, 40), Opening::NoSurprise);
}

TEST(EncounterRules, GroupsCountWhenAllAreFought)
{
    using namespace EncounterCompletion;
    // Everything counts as fought except encounter 135. Under that condition 131 earns no flag and
    // 621 does. Encounter 1 earns none either, but it has no followup at all, as the loop below
    // shows.
    const auto butOne = [](int encounter) { return encounter != 135; };
    EXPECT_EQ(GroupFlagEarnedBy(131, butOne), 0);
    EXPECT_EQ(GroupFlagEarnedBy(621, butOne), 7447);
    EXPECT_EQ(GroupFlagEarnedBy(1, butOne), 0);
    EXPECT_EQ(DialogAfterDefeat(74), 1900017);
    for (const auto& [encounter, changes] : {std::pair(74, true), {235, true}, {131, true}, {1, false}})
        EXPECT_EQ(HasFollowup(encounter), changes) << encounter;
}

TEST(EncounterRules, AClickFromAfarPicksAnEncounterOutOnceADay)
{
    using namespace EncounterGroupHint;
    EXPECT_EQ(DialogFor(Resolve(true, 63, false, 0, 0)), 304);
    EXPECT_EQ(DialogFor(Resolve(true, 1, true, 0, 50000)), 251);
    // 53199 - 10000 = 43199 falls one short of a day, which is 24 * 1800 = 43200, so the hint
    // isn't given again until the next line's time.
    EXPECT_EQ(DialogFor(Resolve(true, 1, true, 10000, 53199)), 252);
    EXPECT_EQ(DialogFor(Resolve(true, 1, true, 10000, 53200)), 251);
    EXPECT_EQ(DialogFor(Resolve(false, 63, true, 0, 0)), 250);
}

TEST(EncounterRules, BodiesAreCountedThroughAPartOfTheMap)
{
    using namespace EncounterCorpseLoot;
    // Seven slots to a record: 15 = 2 * 7 + 1.
    EXPECT_EQ(RecordIndexOf(15), 2);
    EXPECT_EQ(RosterSlotOf(15), 1);
}

TEST(EncounterRules, WhoFleesLandsOnTheSideThatThePartyCameFrom)
{
    // The box covers cells 10 to 20 both ways. A tile is 64000 wide and a cell 1600, so cell 15 of
    // tile 3 is at 192000 + 24000, and the 1 added puts the point just inside the cell.
    const TileEventTrigger box{.StartX = 10, .EndY = 20, .EndX = 20, .StartY = 10};
    const auto from = [&](int cellX, int cellY) {
        return EncounterAftermath::ApproachDirection(&box, 3, 4, 3 * 64000 + cellX * 1600 + 1,
                                                     4 * 64000 + cellY * 1600 + 1);
    };
    // Each side has its own bit: 1 for the upper y, 2 for the lower x, 4 for the lower y and 8 for
    // the upper x.
    EXPECT_EQ(from(15, 20), 1);
    EXPECT_EQ(from(10, 15), 2);
    EXPECT_EQ(from(15, 10), 4);
    EXPECT_EQ(from(20, 15), 8);
    EXPECT_EQ(EncounterAftermath::OutcomeFor(0, 0, false), EncounterAftermath::Outcome::Nothing);
}

} // namespace
