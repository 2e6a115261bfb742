#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/saves/SaveGameActorData.hpp"

namespace Quillmere {

struct Combatant;

/// What a fight changes in the record that a save has of a fighter.
namespace CombatStatePersistence {

SaveGameCombatData WithLiveState(SaveGameCombatData existing, const Combatant& combatant);
SaveGameCombatData MarkedDead(SaveGameCombatData existing);

} // namespace CombatStatePersistence

/// How bodies lie in the zone when the fight is over.
namespace CombatEndPersistence {

/// The nearest eighth of a turn, of 65536.
constexpr int SnapToOctant(int heading)
{
    return (heading + 0x1000) & 0xE000;
}
/// A heading in the zone, from that of the party and an octant of the board.
constexpr int FacingFor(int octant, int partyHeading)
{
    return (SnapToOctant(partyHeading) + octant * 0x2000 - 0x8000) & 0xFFFF;
}
/// The first free cell in reading order, from `cell` on and round to it again.
BoardCell FreeTileFrom(BoardCell cell, const CellTest& occupied);

} // namespace CombatEndPersistence

} // namespace Quillmere
