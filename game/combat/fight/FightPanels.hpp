#pragma once

#include "game/combat/rules/CombatCapability.hpp"
#include "game/combat/rules/CombatCommands.hpp"
#include "game/combat/rules/CombatForecast.hpp"
#include "game/combat/view/CombatPanels.hpp"

namespace Quillmere {

class FightShots;
class Fighters;
struct Combatant;
struct FightState;

/// Tells menus and panels what a fighter can do. Only `Inspect` changes anything.
class FightPanels {
public:
    FightPanels(FightState& state, Fighters& fighters, FightShots& shots)
        : _state(state), _fighters(fighters), _shots(shots)
    {
    }

    CombatCapability::ShootRefusal WhyNotShoot(const Combatant& who) const;
    CombatCapability::CastRefusal WhyNotCast(const Combatant& who) const;
    /// Which commands the acting member can be given. A command without an entry is always possible.
    std::map<CombatCommand, ActionAvailability> AvailabilityFor(const Combatant& acting) const;

    CombatPanelContent StatsOf(const Combatant& member) const;
    CombatPanelContent MeleeAgainst(const Combatant& acting, const Combatant& target) const;
    /// The name is that of `previewed`, the quarrels under the pointer. Chance and damage are those of `selected`, the
    /// quarrels that will be shot. `target` may be null.
    CombatPanelContent ShotAt(const Combatant& acting, const Combatant* target, int previewed, int selected) const;
    CombatPanelContent SpellAt(const Combatant& acting, const Combatant* target, int spellId, int power) const;

    /// Chance and damage of a shot or a spell. None for a wrong target, and for spells that never miss.
    std::optional<ShootTargetPanel::Target> AimOfShot(const Combatant& acting, const Combatant* target,
                                                      int quarrelKind) const;
    std::optional<SpellTargetPanel::Target> AimOfSpell(const Combatant& acting, const Combatant* target, int spellId,
                                                       int power) const;

    /// What somebody who knows this ability of a foe can tell now.
    int AbilityOf(const Combatant& target, ActorAttribute ability) const;
    /// Returns what a close look at the target finds out. The party remembers it.
    std::vector<HudPanelLine> Inspect(const Combatant& inspector, const Combatant& target);

private:
    FightState& _state;
    Fighters& _fighters;
    FightShots& _shots;
};

} // namespace Quillmere
