#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/fights/FightBoard.hpp"
#include "game/world/fights/FightHand.hpp"
#include "game/world/fights/FightHost.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

struct DialogPlay;

/// A fight in the zone, from the first turn to the last word: the rules, the board, and the player's part in it. Its
/// flows throw Cancelled when the zone has ended, which may happen at any time.
class Fight final : public OwnsFlows {
    CancelSource _zone;

public:
    Fight(std::shared_ptr<const FightServices> game, PlacedEncounter encounter, const FightOpening& opening);

    const std::shared_ptr<const FightServices> Game;
    const CancelToken Left = _zone.Token(); // fires when the zone ends
    const std::shared_ptr<FightHost> Host = std::make_shared<FightHost>(Game, Left);
    const std::shared_ptr<CombatRuntime> Runtime;
    const std::shared_ptr<FightBoard> Board = std::make_shared<FightBoard>(Runtime);
    const std::shared_ptr<FightHand> Hand;

    CombatEncounter& Encounter() const { return Runtime->State.Encounter; }
    FightOrders& Orders() const { return Runtime->Orders; }

    struct End {
        bool IsWon = false;
        int LastWords = 0; // a dialogue once the zone is back; 0: none
    };
    Task<End> PlayAsync();
    /// The battlefield of a defeat stays on the screen until the title comes. Waits for that, or clears the battlefield
    /// away when the party goes on after all.
    Task<> LeaveLostBoardAsync();
    /// Takes the fight off the screen at once, and ends its music: the zone ends.
    void Abandon();

    // For those who take turns
    /// Takes over what the player has set, for the turn that begins.
    void BeginTurn() const;
    /// Plays the turn of a fighter whom the player doesn't command, at a pace that he can follow.
    Task<> LetActAsync(CombatantPtr who) const;
    /// Shows what the last fighter has done.
    void Show() const;
    /// Waits until all is at rest on the board, and no page is open.
    Task<> CalmAsync() const;
    Task<> SayAsync(int dialog) const; // 0 says nothing
    /// Shows a dialogue and puts its words into the fight's log.
    Task<> SayAndLogAsync(int dialog) const;
    void Log(const DialogPlay& play) const;

private:
    Task<> PlayTurnsAsync();
    Task<End> EndAsync();
    /// Stores what the fight leaves behind.
    End Settle();
    Task<> SwapAsync(std::shared_ptr<FightBoard> board);
    void BeginMusic();
    void EndMusic();
    void PutAway();

    const PlacedEncounter _encounter;
    std::optional<int> _songBefore; // while the fight's own plays
    bool _isPutAway = false;
    bool _isLost = false; // the board stays
    Connection _otherGame = Game->Session->Loaded.Connect([this] { Abandon(); });
};

} // namespace Quillmere
