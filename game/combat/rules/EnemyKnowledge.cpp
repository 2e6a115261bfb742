/*
 * Looks up whether the party has learned an ability of an enemy.
 */
#include "game/combat/rules/EnemyKnowledge.hpp"

namespace Quillmere {

bool EnemyKnowledge::Knows(EnemyIndex enemy, ActorAttribute ability) const
{
    // Using operator[] here would add an entry, and Inspected would then be true.
    const auto abilities = _abilities.find(enemy);
    return abilities != _abilities.end() && abilities->second.contains(ability);
}

} // namespace Quillmere
