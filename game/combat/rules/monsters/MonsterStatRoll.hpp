#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

struct MonsterStats;

/// What a creature is like that is called into a fight. Draws a roll for each range that has two ends.
namespace MonsterStatRoll {

ActorStats Abilities(const MonsterStats& kind, const Dice& rnd);
MonsterPatterns Patterns(const MonsterStats& kind, const Dice& rnd);

/// The creature whose ranges count. One looks the same with a crossbow, and is another one then.
constexpr int KindOf(int creature, bool hasCrossbow)
{
    return creature == 18 && hasCrossbow ? 10 : creature;
}

/// Whether a creature's fear is rolled, too: not for one that has none.
constexpr bool RollsMorale(int fleeThreshold)
{
    return fleeThreshold != 0;
}

} // namespace MonsterStatRoll

} // namespace Quillmere
