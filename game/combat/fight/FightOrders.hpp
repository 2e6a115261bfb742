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

/// Carries out what the player orders the member whose turn it is. An order that isn't refused ends the turn; then the
/// fight has to advance. While others act every order is refused.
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
    /// Ends a turn that something else than an order here has used up.
    void EndTurn();

    enum class Result { Refused, Done, Missed };

    /// Walks to a target in reach, then strikes. `Done` when the walk ended before the blow.
    Result Thrust(Combatant& target);
    Result Swing(Combatant& target);
    Result Shoot(Combatant& target, int quarrelKind);
    /// A decoy needs a fighter whom it looks like, and a cell.
    Result Cast(int spellId, int power, const AimedAt& aim);
    /// Uses an object, by its number. One that calls several creatures is used once for each, and spent with the first.
    /// One that only makes a spell stronger leaves the turn open for that spell.
    Result Use(int objectId, const AimedAt& aim);
    Result MoveTo(BoardCell cell);
    void Rest();
    void Defend();

    struct RetreatOutcome {
        bool Escaped = false; // the owner of the fight leads the party away
        int DialogRecord = 0;
    };
    RetreatOutcome Retreat();

    /// Fighters take the shortest way, as the enhanced presentation shows it, in place of the old steps.
    bool ShortestRoutes = false;

private:
    bool IsFoe(const Combatant& target) const; // and lives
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
