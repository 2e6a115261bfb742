#include "game/combat/rules/EnemyKnowledge.hpp"

namespace Quillmere {

void EnemyKnowledge::Record(EnemyIndex enemy, ActorAttribute ability, int value)
{
    _abilities[enemy][ability] = value;
}

std::optional<int> EnemyKnowledge::TryGet(EnemyIndex enemy, ActorAttribute ability) const
{
    const auto abilities = _abilities.find(enemy);
    if (abilities == _abilities.end())
        return {};
    const auto value = abilities->second.find(ability);
    return value == abilities->second.end() ? std::nullopt : std::optional(value->second);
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

void EnemyKnowledge::Clear()
{
    _abilities.clear();
    _damage.clear();
}

} // namespace Quillmere
