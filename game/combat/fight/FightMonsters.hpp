#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

class FightBlows;
class FightCasts;
class FightHarm;
class FightShots;
class FightMoves;
class Fighters;
struct FightState;
struct MonsterDecision;
struct MonsterProfile;

/// Plays the turns of enemies and helpers, and of members while the party fights by itself.
class FightMonsters {
public:
    FightMonsters(FightState& state, Fighters& fighters, FightHarm& harm, FightMoves& moves, FightBlows& blows,
                  FightShots& shots, FightCasts& casts)
        : _state(state), _fighters(fighters), _harm(harm), _moves(moves), _blows(blows), _shots(shots), _casts(casts)
    {
    }

    /// None when the fight has ended, or when the fighter died before he could decide.
    std::optional<MonsterDecision> TakeTurn(Combatant& monster);
    MonsterProfile ProfileOf(const Combatant& who) const;

private:
    std::string LabelOf(const Combatant* who) const;
    void CarryOut(Combatant& monster, const MonsterDecision& decision);
    bool CanCast(const Combatant& caster, int spellId) const;
    void Cast(Combatant& monster, Combatant& target, const MonsterDecision& decision);
    bool Shoot(Combatant& monster, Combatant& target, const MonsterDecision& decision);
    void Approach(Combatant& monster, Combatant& target, std::optional<int> maxSteps);
    void StrikeIfBeside(Combatant& monster, Combatant* target);
    void Strike(Combatant& monster, Combatant& target);
    void Flee(Combatant& monster);
    void Retreat(Combatant& monster);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
    FightMoves& _moves;
    FightBlows& _blows;
    FightShots& _shots;
    FightCasts& _casts;
};

} // namespace Quillmere
