#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/shots/ProjectileFlight.hpp"

namespace Quillmere {

class FightHarm;
class Fighters;
struct Combatant;
struct FightState;
struct MonsterStrike;

/// Shoots quarrels, throws rocks, and makes the ranged attacks of some creatures.
class FightShots {
public:
    FightShots(FightState& state, Fighters& fighters, FightHarm& harm) : _state(state), _fighters(fighters), _harm(harm)
    {
    }

    /// The kind of missile that a fighter would shoot. `wanted` may be Quarrels::AnyKind, the result Quarrels::None.
    int KindFor(const Combatant& shooter, int wanted) const;
    /// `kind` is a result of KindFor, or a thrown rock. True when the shot hit any fighter.
    bool Shoot(Combatant& shooter, Combatant& target, int kind);
    /// A creature's own ranged attack, which never misses.
    void StrikeFromAfar(Combatant& attacker, Combatant& target, const MonsterStrike& strike);
    /// Shows how a beam or a crystal has stopped a missile.
    void ShowInterception(const ProjectileInterception::Outcome& outcome, Combatant& target);
    /// Shows a missile that flies to a fighter or, if it misses, to the place `missEnd`, in cells. `effect` is one of
    /// CombatEffectSprite; a missile of fire destroys the crystals on its way.
    void Aim(Combatant& from, const Combatant& to, int effect, std::optional<Vec2> missEnd = {});

    // Forecasts. `skill` is the shooter's own, without the crossbow's accuracy
    int HitChance(int skill, const Combatant& shooter, const Combatant& target, int kind) const;
    int Damage(const Combatant& shooter, int kind, const Dice& rnd) const;

private:
    void Land(Combatant& struck, int damage, int kind);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
};

} // namespace Quillmere
