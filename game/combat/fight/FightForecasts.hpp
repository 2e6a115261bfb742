#pragma once

#include "game/combat/rules/CombatForecast.hpp"

namespace Quillmere {

struct Combatant;
class FightBlows;
class Fighters;
class FightOrders;
class FightPanels;
struct FightState;

/// What orders would do, before the player gives them. Asking changes no fighter, rolls no dice and ends no effect.
class FightForecasts {
public:
    FightForecasts(const FightState& state, const Fighters& fighters, const FightBlows& blows,
                   const FightPanels& panels, const FightOrders& orders)
        : _state(state), _fighters(fighters), _blows(blows), _panels(panels), _orders(orders)
    {
    }

    /// Exact chances and damage only for an enemy whose defence the party has found out.
    CombatForecast Melee(const Combatant& acting, const Combatant& target, MeleeAttack attack) const;
    CombatForecast Move(const Combatant& acting, BoardCell to) const;
    CombatForecast Inspect(const Combatant& target) const;
    /// For an order without a target. Throws Argument for the others.
    CombatForecast Command(const Combatant& acting, ForecastAction action) const;

    // The cells of a way, from the one where the fighter stands. Empty when he doesn't get there in this turn
    std::vector<BoardCell> WayToThrustAt(const Combatant& acting, const Combatant& target) const;
    std::vector<BoardCell> WayTo(const Combatant& acting, BoardCell to) const;

private:
    int RestGain(const Combatant& acting) const;

    const FightState& _state;
    const Fighters& _fighters;
    const FightBlows& _blows;
    const FightPanels& _panels;
    const FightOrders& _orders;
};

} // namespace Quillmere
