#pragma once

#include "game/records/fights/BoardCell.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;
class TrapPuzzle;

/// At whom and where a spell can be aimed, by its targeting type.
namespace SpellAims {

bool Takes(const CombatEncounter& fight, const TrapPuzzle& board, int targetingType, const Combatant& caster,
           const Combatant& target);
/// For spells that go to a cell of the ground.
bool Takes(const CombatEncounter& fight, const TrapPuzzle& board, int targetingType, BoardCell cell);

} // namespace SpellAims

} // namespace Quillmere
