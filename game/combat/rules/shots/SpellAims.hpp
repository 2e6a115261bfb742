#pragma once

#include "game/records/fights/BoardCell.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;
class TrapPuzzle;

/// Whether a spell of a targeting type can be aimed at a fighter, or at a cell.
namespace SpellAims {

bool Takes(const CombatEncounter& fight, const TrapPuzzle& board, int targetingType, const Combatant& caster,
           const Combatant& target);
/// False for spells that need a fighter.
bool Takes(const CombatEncounter& fight, const TrapPuzzle& board, int targetingType, BoardCell cell);

} // namespace SpellAims

} // namespace Quillmere
