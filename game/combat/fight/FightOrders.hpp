#pragma once

#include "game/combat/fight/Cast.hpp"
#include "game/combat/rules/CombatCommands.hpp"
#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

class FightBlows;
class FightCasts;
class FightItems;
class FightPanels;
class FightShots;
class FightMoves;
class Fighters;
struct FightState;

/// Carries out the player's orders for the member whose turn it is. An order that isn't refused ends the turn, and
/// CombatRuntime::AdvanceToPartyTurnAsync has to be called. In the turns of others every order is refused.
class FightOrders {
public:
    FightOrders(FightState& state, Fighters& fighters, FightMoves& moves, FightBlows& blows, FightShots& shots,
                FightCasts& casts, FightItems& items, FightPanels& panels)
        : _state(state), _fighters(fighters), _moves(moves), _blows(blows), _shots(shots), _casts(casts), _items(items),
          _panels(panels)
    {
    }

    /// The member who waits for an order. Null when it isn't the player's turn.
    Combatant* Acting() const;
    /// Ends the turn without an order.
    void EndTurn();

    enum class Result { Refused, Done, Missed };

    /// Walks to the target first if necessary. `Done` also when a trap ended the walk before the blow.
    Result Thrust(Combatant& target);
    Result Swing(Combatant& target);
    Result Shoot(Combatant& target, int quarrelKind);
    /// A spell that makes a decoy needs both a fighter to copy and a cell.
    Result Cast(int spellId, int power, const AimedAt& aim);
    /// For an item that summons creatures, call this once for each creature, with its cell. The last call ends the
    /// turn. Items that strengthen a spell don't end the turn.
    Result Use(int objectId, const AimedAt& aim);
    Result MoveTo(BoardCell cell);
    void Rest();
    void Defend();

    struct RetreatOutcome {
        bool Escaped = false; // the caller must lead the party away
        int DialogRecord = 0;
    };
    RetreatOutcome Retreat();

    /// Members walk the shortest way, not that of the old game.
    bool ShortestRoutes = false;

private:
    bool IsFoe(const Combatant& target) const; // false for the dead
    bool CanCast(const Combatant& acting, const Spell& spell, int spellId, int power) const;
    bool Aim(Quillmere::Cast& cast, int targetingType, const AimedAt& aim) const;
    bool Approach(Combatant& acting, BoardCell target);

    FightState& _state;
    Fighters& _fighters;
    FightMoves& _moves;
    FightBlows& _blows;
    FightShots& _shots;
    FightCasts& _casts;
    FightItems& _items;
    FightPanels& _panels;
};

} // namespace Quillmere
