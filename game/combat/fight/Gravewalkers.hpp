#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatEncounter.hpp"

namespace Quillmere {

/// The undead who rise again some rounds after they were cut down.
namespace Gravewalkers {

inline constexpr int RisingSound = 71;

/// To be called when a blow fells a fighter. Draws a roll if he will rise.
void Arm(Combatant& fallen, const Dice& rnd);
/// To be called at the end of a round. Gives the fighters who rose. The others wait while a fighter stands on them, and
/// while no Gravewalker is in the fight.
std::vector<Combatant*> EndRound(CombatEncounter& fight, CombatGrid& grid);

} // namespace Gravewalkers

} // namespace Quillmere
