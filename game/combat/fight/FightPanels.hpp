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

/// Answers the menus and panels of a fight. Asking changes nothing, but for `Inspect`.
class FightPanels {
public:
    FightPanels(FightState& state, Fighters& fighters, FightShots& shots)
        : _state(state), _fighters(fighters), _shots(shots)
    {
    }

    CombatCapability::ShootRefusal WhyNotShoot(const Combatant& who) const;
    CombatCapability::CastRefusal WhyNotCast(const Combatant& who) const;
    /// Whether the member whose turn it is can be given each command. A command that isn't in the map can always be
    /// given.
    std::map<CombatCommand, ActionAvailability> AvailabilityFor(const Combatant& acting) const;

    CombatPanelContent StatsOf(const Combatant& member) const;
    CombatPanelContent MeleeAgainst(const Combatant& acting, const Combatant& target) const;
    /// The panel names the quarrels `previewed`, and tells what a shot with those of `selected` does. The target may be
    /// null.
    CombatPanelContent ShotAt(const Combatant& acting, const Combatant* target, int previewed, int selected) const;
    CombatPanelContent SpellAt(const Combatant& acting, const Combatant* target, int spellId, int power) const;

    /// None for a target that the shot or the spell isn't for, and for a spell that never misses.
    std::optional<ShootTargetPanel::Target> AimOfShot(const Combatant& acting, const Combatant* target,
                                                      int quarrelKind) const;
    std::optional<SpellTargetPanel::Target> AimOfSpell(const Combatant& acting, const Combatant* target, int spellId,
                                                       int power) const;

    /// The lines that tell of a close look. The party remembers what it has found out.
    std::vector<HudPanelLine> Inspect(const Combatant& inspector, const Combatant& target);

private:
    FightState& _state;
    Fighters& _fighters;
    FightShots& _shots;
};

} // namespace Quillmere
