#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatEncounter.hpp"

namespace Quillmere {

/// The undead who rise again some rounds after they were cut down.
namespace Gravewalkers {

inline constexpr int RisingSound = 71;

/// Rolls for how many rounds a Gravewalker stays dead.
int RollCountdown(const Dice& rnd);
/// Whether a fighter is dead, and of a kind that rises again. Those who fled don't.
bool IsCandidate(const Combatant& fallen);
/// Whether a fallen fighter's time has come, and his body is still on the board. He also needs a free cell.
bool RisesThisTick(const Combatant& fallen);
/// Lets a fallen fighter rise at full strength.
void Revive(Combatant& fallen, CombatGrid& grid);

/// To be called when a blow has killed a fighter. Rolls how long a Gravewalker stays dead.
void Arm(Combatant& fallen, const Dice& rnd);
/// To be called at the end of a round. Returns the fighters who rose.
std::vector<Combatant*> EndRound(CombatEncounter& fight, CombatGrid& grid);

} // namespace Gravewalkers

} // namespace Quillmere
