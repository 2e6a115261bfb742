#pragma once

#include "game/records/fights/EnemyNumbers.hpp"
#include "game/records/party/ActorAttribute.hpp"

#include <map>
#include <set>

namespace Quillmere {

/// What the party has found out about its enemies in this fight.
class EnemyKnowledge {
public:
    /// To be called for each ability that a close look has shown. From then on the party sees how it changes.
    void Learn(EnemyIndex enemy, ActorAttribute ability) { _abilities[enemy].insert(ability); }
    bool Knows(EnemyIndex enemy, ActorAttribute ability) const;
    bool Inspected(EnemyIndex enemy) const { return _abilities.contains(enemy); }

private:
    std::map<EnemyIndex, std::set<ActorAttribute>> _abilities;
};

} // namespace Quillmere
