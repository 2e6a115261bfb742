/*
 * Checks what a fight leaves behind for the saved game: a fighter's record, and the facing and
 * tile of a body.
 */
#include "game/combat/rules/CombatPersistence.hpp"
#include "game/combat/rules/Combatant.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatStatePersistence, TakesTheLiveState)
{
    const SaveGameCombatData saved{
        .TargetActorPointer = 0x1234, .CreatureType = 25, .XOnGrid = 7, .CombatStatus = 7, .MovementAiType = 3};
    Combatant fighter;
    fighter.Cell = {2, 9};
    SaveGameCombatData living = saved;
    // The target is dropped and the saved status 7 becomes 5, as this fighter lives; column 7 is
    // kept although he stands in 2.
    living.TargetActorPointer = 0;
    living.CombatStatus = 5;
    EXPECT_EQ(CombatStatePersistence::WithLiveState(saved, fighter), living)
        << "the next fight begins in its old place";

    fighter.Set(CombatantFlags::Dead);
    living.CombatStatus = 7;
    EXPECT_EQ(CombatStatePersistence::WithLiveState(saved, fighter), living);
}

TEST(CombatEndPersistence, WhereBodiesLie)
{
    using namespace CombatEndPersistence;
    // Angles snap to steps of 0x2000, with the half going up. 0xF000 would reach 0x10000, which
    // wraps to 0.
    EXPECT_EQ(SnapToOctant(0x0FFF), 0);
    EXPECT_EQ(SnapToOctant(0x1000), 0x2000);
    EXPECT_EQ(SnapToOctant(0xF000), 0);
    EXPECT_EQ(FacingFor(0, 0), 0x8000);
    EXPECT_EQ(FacingFor(4, 0), 0);

    int asked = 0;
    // The first tile asked about is taken and the second is free. After column 7 the search goes
    // on at column 0 of the next row, after row 12 at the top, and with everything taken it
    // returns its start.
    const auto taken = [&](BoardCell) { return ++asked != 2; };
    EXPECT_EQ(FreeTileFrom({7, 3}, taken), (BoardCell{0, 4}));
    EXPECT_EQ(FreeTileFrom({7, 12}, [](BoardCell cell) { return cell.Row == 12; }), (BoardCell{0, 0}));
    EXPECT_EQ(FreeTileFrom({7, 3}, [](BoardCell) { return true; }), (BoardCell{7, 3}));
}

} // namespace
