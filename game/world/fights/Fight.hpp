#pragma once

#include "game/combat/board/FightBoard.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/fights/FightHand.hpp"
#include "game/world/fights/FightHost.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

struct DialogPlay;

/// A fight in the zone, from the first turn to the closing dialogue. Flows throw Cancelled when it is abandoned.
class Fight final : public OwnsFlows {
    CancelSource _zone;

public:
    Fight(std::shared_ptr<const FightServices> game, PlacedEncounter encounter, const FightOpening& opening);

    const std::shared_ptr<const FightServices> Game;
    const CancelToken Left = _zone.Token(); // fires when the fight is abandoned
    const std::shared_ptr<FightHost> Host = std::make_shared<FightHost>(Game, Left);
    const std::shared_ptr<CombatRuntime> Runtime;
    const std::shared_ptr<FightBoard> Board = std::make_shared<FightBoard>(Runtime);
    const std::shared_ptr<FightHand> Hand;

    CombatEncounter& Encounter() const { return Runtime->State.Encounter; }
    FightOrders& Orders() const { return Runtime->Orders; }

    struct End {
        bool IsWon = false;
        int LastWords = 0; // the dialogue to show when the zone is back; 0 for none
    };
    Task<End> PlayAsync();
    /// Keeps the board of a lost fight on the screen until the title comes.
    Task<> LeaveLostBoardAsync();
    /// To be called when the party leaves the zone, or another game is loaded.
    void Abandon();

    // Turns
    Signal<> TurnBegan; // anybody's
    /// Reads the player's settings for this turn.
    void BeginTurn() const;
    /// Plays the turn of a fighter who acts by himself.
    Task<> LetActAsync(CombatantPtr who) const;
    /// Shows what the last fighter has done.
    void Show() const;
    /// Waits until nothing moves on the board, and no dialogue or pack is open.
    Task<> CalmAsync() const;
    Task<> SayAsync(int dialog) const; // 0 says nothing
    Task<> SayAndLogAsync(int dialog) const;
    void Log(const DialogPlay& play) const;

private:
    Task<> PlayTurnsAsync();
    Task<End> EndAsync();
    End Settle();
    Task<> SwapAsync(std::shared_ptr<FightBoard> board);
    void BeginMusic();
    void EndMusic();
    void PutAway();

    const PlacedEncounter _encounter;
    std::optional<int> _songBefore;
    bool _isPutAway = false;
    bool _isLost = false;
    Connection _otherGame = Game->Session->Loaded.Connect([this] { Abandon(); });
};

} // namespace Quillmere
