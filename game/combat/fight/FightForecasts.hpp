#pragma once

#include "game/combat/rules/CombatForecast.hpp"

namespace Quillmere {

struct Combatant;
class FightBlows;
class Fighters;
class FightOrders;
class FightPanels;
struct FightState;

/// Tells what an order would do. Asking changes nothing and rolls no dice.
class FightForecasts {
public:
    FightForecasts(const FightState& state, const Fighters& fighters, const FightBlows& blows,
                   const FightPanels& panels, const FightOrders& orders)
        : _state(state), _fighters(fighters), _blows(blows), _panels(panels), _orders(orders)
    {
    }

    /// Chance and damage are only exact when the party has found out the enemy's defence.
    CombatForecast Melee(const Combatant& acting, const Combatant& target, MeleeAttack attack) const;
    CombatForecast Move(const Combatant& acting, BoardCell to) const;
    CombatForecast Inspect(const Combatant& target) const;
    // The chance to hit, in percent: 0 behind a crystal or its beam. None for spells that never miss
    std::optional<int> ChanceOfShot(const Combatant& acting, const Combatant& target, int quarrelKind) const;
    std::optional<int> ChanceOfSpell(const Combatant& acting, const Combatant& target, int spellId, int power) const;
    /// Throws Argument for an action that needs a target.
    CombatForecast Command(const Combatant& acting, ForecastAction action) const;

    // The cells on the way, beginning with the fighter's own. Empty when he can't get there in this turn
    std::vector<BoardCell> WayToThrustAt(const Combatant& acting, const Combatant& target) const;
    std::vector<BoardCell> WayTo(const Combatant& acting, BoardCell to) const;

private:
    void WarnOfBeams(CombatForecast& forecast) const;
    bool Arrives(const Combatant& from, const Combatant& to, int speed) const;
    int RestGain(const Combatant& acting) const;

    const FightState& _state;
    const Fighters& _fighters;
    const FightBlows& _blows;
    const FightPanels& _panels;
    const FightOrders& _orders;
};

} // namespace Quillmere
