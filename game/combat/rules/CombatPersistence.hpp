#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/saves/SaveGameActorData.hpp"

namespace Quillmere {

struct Combatant;

/// Changes a fighter's record in a saved game to what the fight made of him.
namespace CombatStatePersistence {

SaveGameCombatData WithLiveState(SaveGameCombatData existing, const Combatant& combatant);
SaveGameCombatData MarkedDead(SaveGameCombatData existing);

} // namespace CombatStatePersistence

/// How bodies lie in the zone when the fight is over.
namespace CombatEndPersistence {

/// Rounds a heading to eighths of a turn; 65536 is a full turn.
constexpr int SnapToOctant(int heading)
{
    return (heading + 0x1000) & 0xE000;
}
/// Turns a direction on the board, in eighths of a turn, into a heading in the zone.
constexpr int FacingFor(int octant, int partyHeading)
{
    return (SnapToOctant(partyHeading) + octant * 0x2000 - 0x8000) & 0xFFFF;
}
/// The first free cell from `cell` on, row by row. After the last row the search goes on at the first.
BoardCell FreeTileFrom(BoardCell cell, const CellTest& occupied);

} // namespace CombatEndPersistence

} // namespace Quillmere
