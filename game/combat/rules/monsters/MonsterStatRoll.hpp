#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

struct MonsterStats;
struct StatRange;

/// Rolls the abilities of a creature within the ranges of its kind.
namespace MonsterStatRoll {

/// Rolls nothing when the range holds only one value, and gives `Max` when it is upside down.
int RollOne(const StatRange& range, const Dice& rnd);
ActorStats Abilities(const MonsterStats& kind, const Dice& rnd);
MonsterPatterns Patterns(const MonsterStats& kind, const Dice& rnd);

/// The creature whose ranges count: creature 18 with a crossbow has those of creature 10.
constexpr int KindOf(int creature, bool hasCrossbow)
{
    return creature == 18 && hasCrossbow ? 10 : creature;
}

/// Creatures that never flee roll no morale. Unused.
constexpr bool RollsMorale(int fleeThreshold)
{
    return fleeThreshold != 0;
}

} // namespace MonsterStatRoll

} // namespace Quillmere
