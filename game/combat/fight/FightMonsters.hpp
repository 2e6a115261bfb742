#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

class FightBlows;
class FightHarm;
class FightShots;
class FightWalks;
class Fighters;
struct FightState;
struct MonsterDecision;
struct MonsterProfile;

/// The turns of those whom nobody commands: enemies, helpers, and members while a fight resolves itself.
class FightMonsters {
public:
    FightMonsters(FightState& state, Fighters& fighters, FightHarm& harm, FightWalks& walks, FightBlows& blows,
                  FightShots& shots)
        : _state(state), _fighters(fighters), _harm(harm), _walks(walks), _blows(blows), _shots(shots)
    {
    }

    /// Decides and acts. None when the fight has ended meanwhile, or when somebody died before he could decide.
    std::optional<MonsterDecision> TakeTurn(Combatant& monster);
    MonsterProfile ProfileOf(const Combatant& who) const;

private:
    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
    FightWalks& _walks;
    FightBlows& _blows;
    FightShots& _shots;
};

} // namespace Quillmere
