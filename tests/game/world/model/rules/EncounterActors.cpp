/*
 * Checks where an encounter's enemies are placed, which of them show up as bodies, and which
 * picture a walking one gets.
 */
#include "game/world/model/rules/EncounterActors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace EncounterActorPlacement;

namespace {

TEST(EncounterActors, BeginWhereTheEncounterSays)
{
    EnemySlot newt{.CreatureNumber = 25, .MovementPattern = 1, .PrimarySpawnX = 100, .PrimarySpawnY = 200};
    newt.AltSpawnX = {100, 900};
    const Candidate waiting{
        .RosterSlot = 2, .Enemy = newt, .Stored = {.KindState = 512}, .TileX = 1, .EncounterNumber = 7};

    // The tile's corner is added to the spawn: 1 * 64000 + 100 = 64100. The alternative spawns
    // become waypoints in the same way, 64100 and 64900.
    const Result placed = TryPlace(waiting, 5, 1);
    EXPECT_EQ(placed.StateWord, 774);
    ASSERT_TRUE(placed.Actor);
    EXPECT_EQ(placed.Actor->WorldX, 64100);
    EXPECT_EQ(placed.Actor->WaypointX, (std::vector<std::int64_t>{64100, 64900}));
    EXPECT_TRUE(placed.Actor->Roams);

    Candidate fallen = waiting;
    // A body lies where its stored offset says, not at its spawn: 64000 + 50. The signed facing
    // becomes an unsigned one, -16384 + 65536 = 0xC000.
    fallen.Stored = {.WorldXOffset = 50, .Facing = -16384, .KindState = 1024};
    fallen.BodiesOnly = true;
    const auto body = TryPlace(fallen, 0, 0).Actor;
    ASSERT_TRUE(body);
    EXPECT_TRUE(body->Downed && !body->Roams);
    EXPECT_EQ(body->WorldX, 64050);
    EXPECT_EQ(body->Facing, 0xC000);

    fallen.Stored.KindState = 768;
    EXPECT_FALSE(TryPlace(fallen, 0, 0).Actor) << "an ambush shows only the fallen";
}

TEST(EncounterActors, AreSeenFromEightSides)
{
    using namespace EncounterActorPose;
    EXPECT_EQ(Octant(0, 0), 2);
    // An eighth of a turn is 0x2000, so 0x6000 adds three to the 2 of the line before.
    EXPECT_EQ(Octant(0, 0x6000), 5);
    EXPECT_EQ(Octant(0x1000, 0), 1);
    // The frames run 0, 1, 2, 1, 0: the flag means upwards and flips at either end.
    EXPECT_EQ(Advance({2, true}), (Walk{1, false}));
    EXPECT_EQ(Advance({0, false}), (Walk{1, true}));
    EXPECT_EQ(PackState({2, true}) - PackState({0, false}), WalkDirectionBit + 2);
}

} // namespace
