#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatEncounter.hpp"

namespace Quillmere {

/// The undead who rise again some rounds after they were cut down.
namespace Gravewalkers {

inline constexpr int RisingSound = 71;

/// To be called when a blow has killed a fighter. Rolls how long a Gravewalker stays dead.
void Arm(Combatant& fallen, const Dice& rnd);
/// To be called at the end of a round. Returns the fighters who rose.
std::vector<Combatant*> EndRound(CombatEncounter& fight, CombatGrid& grid);

} // namespace Gravewalkers

} // namespace Quillmere
