#pragma once

#include "game/records/fights/EnemyNumbers.hpp"
#include "game/records/party/ActorAttribute.hpp"

#include <map>
#include <optional>

namespace Quillmere {

/// What the party has found out about its enemies in this fight.
class EnemyKnowledge {
public:
    // Abilities that a close look has shown
    void Record(EnemyIndex enemy, ActorAttribute ability, int value);
    std::optional<int> TryGet(EnemyIndex enemy, ActorAttribute ability) const;
    bool Inspected(EnemyIndex enemy) const { return _abilities.contains(enemy); }

    // All damage that an enemy has taken so far
    void AddSeen(EnemyIndex enemy, int damage);
    int Seen(EnemyIndex enemy) const;

    void Clear();

private:
    std::map<EnemyIndex, std::map<ActorAttribute, int>> _abilities;
    std::map<EnemyIndex, int> _damage;
};

} // namespace Quillmere
