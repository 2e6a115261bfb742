#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/Task.hpp"
#include "game/combat/fight/FightAftermath.hpp"
#include "game/combat/fight/FightBlows.hpp"
#include "game/combat/fight/FightCannons.hpp"
#include "game/combat/fight/FightCasts.hpp"
#include "game/combat/fight/FightCues.hpp"
#include "game/combat/fight/FightForecasts.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightHelpers.hpp"
#include "game/combat/fight/FightItems.hpp"
#include "game/combat/fight/FightMonsters.hpp"
#include "game/combat/fight/FightMoves.hpp"
#include "game/combat/fight/FightOrders.hpp"
#include "game/combat/fight/FightPanels.hpp"
#include "game/combat/fight/FightShots.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"

namespace Quillmere {

/// A running fight, without a screen. It changes the session directly. IFightHost stands for the rest of the game.
///
///     auto fight = std::make_shared<CombatRuntime>(session, host, files, opening);
///     while (co_await fight->AdvanceToPartyTurnAsync())
///         fight->Orders.Defend();
///     fight->Aftermath.Store();
///     fight->Leave();
///
/// Each call decides an action at once. What the screen still has to show of it waits in Combatant::Staging.
class CombatRuntime final : public OwnsFlows {
public:
    /// Places up to seven fighters on each side. Those without abilities are left out.
    CombatRuntime(std::shared_ptr<GameSession> session, std::shared_ptr<IFightHost> host,
                  std::shared_ptr<const FightFiles> files, const FightOpening& opening);

    FightState State;
    Quillmere::Fighters Fighters{State};
    FightHarm Harm{State, Fighters};
    FightMoves Moves{State, Fighters, Harm, Cannons};
    FightBlows Blows{State, Fighters, Harm};
    FightShots Shots{State, Fighters, Harm};
    FightHelpers Helpers{State};
    FightCasts Casts{State, Fighters, Harm, Moves, Shots, Helpers};
    FightCannons Cannons{State, Casts, Shots};
    FightItems Items{State, Fighters, Harm, Casts, Helpers};
    FightPanels Panels{State, Fighters, Shots};
    FightOrders Orders{State, Fighters, Moves, Blows, Shots, Casts, Items, Panels};
    const FightForecasts Forecasts{State, Fighters, Blows, Panels, Orders};
    FightCues Cues{State};
    FightAftermath Aftermath{State, Fighters};
    FightMonsters Monsters{State, Fighters, Harm, Moves, Blows, Shots, Casts};

    /// Plays the turn of a fighter whom the player doesn't command.
    using TurnTaker = std::function<Task<>(CombatantPtr)>;

    /// Lets the other fighters act until it is a member's turn, and returns him. Null when the fight is over. Throws
    /// InvalidOperation while another call runs.
    ///
    /// `takeTurn` has to call Monsters.TakeTurn, and shows the result. Without it, the turns aren't shown. An error
    /// costs only that turn.
    Task<CombatantPtr> AdvanceToPartyTurnAsync(TurnTaker takeTurn = {});

    /// Ends the fight for good: waiting tasks are cancelled, and nothing changes any more.
    void Leave();

private:
    Combatant* PickNext();
    void TickPoison();
    void BeginRound();
    Task<> TakeTurnAsync(CombatantPtr who, TurnTaker takeTurn);

    Connection _otherGame;
};

} // namespace Quillmere
