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

/// What the menus and panels of a fight want to know. Asking changes nothing, but for `Inspect`.
class FightPanels {
public:
    FightPanels(FightState& state, Fighters& fighters, FightShots& shots)
        : _state(state), _fighters(fighters), _shots(shots)
    {
    }

    CombatCapability::ShootRefusal WhyNotShoot(const Combatant& who) const;
    CombatCapability::CastRefusal WhyNotCast(const Combatant& who) const;
    /// Whether the member whose turn it is can be given each command. One that isn't there always can.
    std::map<CombatCommand, ActionAvailability> AvailabilityFor(const Combatant& acting) const;

    CombatPanelContent StatsOf(const Combatant& member) const;
    CombatPanelContent MeleeAgainst(const Combatant& acting, const Combatant& target) const;
    /// `previewed` names the quarrels, `selected` counts for what a shot does. The target may be null.
    CombatPanelContent ShotAt(const Combatant& acting, const Combatant* target, int previewed, int selected) const;
    CombatPanelContent SpellAt(const Combatant& acting, const Combatant* target, int spellId, int power) const;

    /// What a shot or a spell would do to a target. None for a spell that isn't for him, or never misses.
    std::optional<ShootTargetPanel::Target> AimOfShot(const Combatant& acting, const Combatant* target,
                                                      int quarrelKind) const;
    std::optional<SpellTargetPanel::Target> AimOfSpell(const Combatant& acting, const Combatant* target, int spellId,
                                                       int power) const;

    /// A fighter looks closely at an enemy. The party remembers what it has found out.
    std::vector<HudPanelLine> Inspect(const Combatant& inspector, const Combatant& target);

private:
    FightState& _state;
    Fighters& _fighters;
    FightShots& _shots;
};

} // namespace Quillmere
