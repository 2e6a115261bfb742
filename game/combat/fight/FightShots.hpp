#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/shots/ProjectileFlight.hpp"

namespace Quillmere {

class FightHarm;
class Fighters;
struct Combatant;
struct FightState;
struct MonsterStrike;

/// Quarrels, stones, and what some creatures have in their place.
class FightShots {
public:
    FightShots(FightState& state, Fighters& fighters, FightHarm& harm) : _state(state), _fighters(fighters), _harm(harm)
    {
    }

    /// The kind that a fighter shoots when he is asked for `wanted`, which may be Quarrels::AnyKind. Quarrels::None
    /// when there is none.
    int KindFor(const Combatant& shooter, int wanted) const;
    /// True when the shot hit a fighter, be it another one than the target. The kind is one that KindFor gave, or a
    /// thrown rock.
    bool Shoot(Combatant& shooter, Combatant& target, int kind);
    /// An attack that needs neither aim nor quarrel.
    void StrikeFromAfar(Combatant& attacker, Combatant& target, const MonsterStrike& strike);
    /// Shows how the board has stopped a missile.
    void ShowInterception(const ProjectileInterception::Outcome& outcome, Combatant& target);
    /// Lets something be seen to fly: to a fighter, or past him to a point, in cells. Fire brings crystals down on its
    /// way.
    void Aim(Combatant& from, const Combatant& to, int effect, std::optional<Vec2> missEnd = {});

    // What a shot would do. The skill is the shooter's own, without the crossbow
    int HitChance(int skill, const Combatant& shooter, const Combatant& target, int kind) const;
    int Damage(const Combatant& shooter, int kind, const Dice& rnd) const;

private:
    void Land(Combatant& struck, int damage, int kind);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
};

} // namespace Quillmere
