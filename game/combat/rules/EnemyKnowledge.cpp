#include "game/combat/rules/EnemyKnowledge.hpp"

namespace Quillmere {

bool EnemyKnowledge::Knows(EnemyIndex enemy, ActorAttribute ability) const
{
    const auto abilities = _abilities.find(enemy);
    return abilities != _abilities.end() && abilities->second.contains(ability);
}

void EnemyKnowledge::AddSeen(EnemyIndex enemy, int damage)
{
    if (damage > 0)
        _damage[enemy] += damage;
}

int EnemyKnowledge::Seen(EnemyIndex enemy) const
{
    const auto seen = _damage.find(enemy);
    return seen == _damage.end() ? 0 : seen->second;
}

} // namespace Quillmere
