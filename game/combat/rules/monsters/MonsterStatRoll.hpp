#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

struct MonsterStats;

/// The abilities of a creature that is called into a fight. Each range with two ends draws a roll.
namespace MonsterStatRoll {

ActorStats Abilities(const MonsterStats& kind, const Dice& rnd);
MonsterPatterns Patterns(const MonsterStats& kind, const Dice& rnd);

/// The creature whose ranges count. One kind has the number of another when it carries a crossbow.
constexpr int KindOf(int creature, bool hasCrossbow)
{
    return creature == 18 && hasCrossbow ? 10 : creature;
}

/// Creatures without fear draw no roll for it.
constexpr bool RollsMorale(int fleeThreshold)
{
    return fleeThreshold != 0;
}

} // namespace MonsterStatRoll

} // namespace Quillmere
