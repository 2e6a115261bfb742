#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

class FightBlows;
class FightPanels;
class FightShots;
class FightMoves;
struct FightState;

/// What the player orders the member whose turn it is. Whatever isn't refused ends the turn; then the fight has to
/// advance. While others act everything is refused.
class FightOrders {
public:
    FightOrders(FightState& state, FightMoves& moves, FightBlows& blows, FightShots& shots, FightPanels& panels)
        : _state(state), _moves(moves), _blows(blows), _shots(shots), _panels(panels)
    {
    }

    /// Who waits for an order. Null when it isn't the player's turn.
    Combatant* Acting() const;
    /// The turn is over, by something that isn't ordered here.
    void EndTurn();

    enum class Result { Refused, Done, Missed };

    /// A thrust first walks to the target when it is in reach. It may end before the blow: then it is `Done`.
    Result Thrust(Combatant& target);
    Result Swing(Combatant& target);
    Result Shoot(Combatant& target, int quarrelKind);
    Result MoveTo(BoardCell cell);
    void Rest();
    void Defend();

    struct RetreatOutcome {
        bool Escaped = false; // the owner of the fight leads the party away
        int DialogRecord = 0;
    };
    RetreatOutcome Retreat();

    /// Moves by the shortest way, as the enhanced presentation shows it, in place of the old steps.
    bool ShortestRoutes = false;

private:
    bool Approach(Combatant& acting, BoardCell target);

    FightState& _state;
    FightMoves& _moves;
    FightBlows& _blows;
    FightShots& _shots;
    FightPanels& _panels;
};

} // namespace Quillmere
