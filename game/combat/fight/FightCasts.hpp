#pragma once

#include "game/combat/fight/FightSpells.hpp"

namespace Quillmere {

class FightShots;

/// Casts all spells of a fight, also those of items and cannons.
class FightCasts {
public:
    FightCasts(FightState& state, Fighters& fighters, FightHarm& harm, FightMoves& moves, FightShots& shots,
               FightHelpers& helpers)
        : _state(state), _fighters(fighters), _harm(harm), _shots(shots), _helpers(helpers),
          _spells(state, fighters, harm, moves, *this)
    {
    }

    /// The caller must have checked the target. False when the spell couldn't be cast, or missed.
    bool Resolve(Cast cast);

    /// Rolls whether a caster hits his target.
    bool Hits(const Combatant& caster, const Combatant& target) const;
    void Pay(Combatant& caster, int cost);
    /// Makes the caster's spells stronger by half, until one has hit.
    void Amplify(const Combatant& caster) { _amplified = &caster; }

private:
    bool CanBegin(const Cast& cast) const;
    void Weigh(Cast& cast) const;
    void Learn(const Cast& cast) const;
    bool Fly(Cast& cast);
    void Gesture(const Cast& cast);
    void Land(Cast& cast);
    void LandOnGround(Cast& cast);
    void LandOnTarget(Cast& cast);
    void Last(const Cast& cast);
    void Build(BoardCell cell, int kind, int strength);
    void Heal(Combatant& target, int points);
    bool IsThrownBack(const Cast& cast);
    bool Flies(const Cast& cast) const;

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
    FightShots& _shots;
    FightHelpers& _helpers;
    FightSpells _spells;
    const Combatant* _amplified = nullptr;
};

} // namespace Quillmere
