#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatEncounter.hpp"

namespace Quillmere {

/// The undead who rise again some rounds after they were cut down.
namespace Gravewalkers {

inline constexpr int RisingSound = 71;

/// A fighter falls by a blow. Draws a roll if he will rise.
void Arm(Combatant& fallen, const Dice& rnd);
/// A round ends. Gives those who rose. They wait while a fighter stands on them, and until one of them is in the fight.
std::vector<Combatant*> EndRound(CombatEncounter& fight, CombatGrid& grid);

} // namespace Gravewalkers

} // namespace Quillmere
