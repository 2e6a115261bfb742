#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/fights/FightBoard.hpp"
#include "game/world/fights/FightHand.hpp"
#include "game/world/fights/FightHost.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

struct DialogPlay;

/// A fight in the zone, from the first turn to the last word: what is decided by the rules, where it lies, and the
/// player's part in it. Its flows throw Cancelled when the zone has ended, which may happen at any time.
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
        int LastWords = 0; // a dialogue when the zone is seen again; 0: none
    };
    Task<End> PlayAsync();
    /// After a defeat one sees the battlefield until the title comes. It clears away when the party goes on after all.
    Task<> LeaveLostBoardAsync();
    /// The zone ends: at once nothing of the fight is left on the screen, and nothing plays.
    void Abandon();

    // For those who take turns
    /// From now on it is played as the player wants it now.
    void BeginTurn() const;
    /// The turn of a fighter whom the player doesn't command, at a pace that he can follow.
    Task<> LetActAsync(CombatantPtr who) const;
    /// Lets the player see and hear what the last fighter has done.
    void Show() const;
    /// Until all is at rest on the board, and no page is open.
    Task<> CalmAsync() const;
    Task<> SayAsync(int dialog) const; // 0 says nothing
    /// Its words can be read later, too, among all that has happened.
    Task<> SayAndLogAsync(int dialog) const;
    void Log(const DialogPlay& play) const;

private:
    Task<> PlayTurnsAsync();
    Task<End> EndAsync();
    /// What the fight leaves behind.
    End Settle();
    Task<> SwapAsync(std::shared_ptr<FightBoard> board);
    void BeginMusic();
    void EndMusic();
    void PutAway();

    const PlacedEncounter _encounter;
    std::optional<int> _songBefore; // while that of the fight plays
    bool _isPutAway = false;
    bool _isLost = false;                                                         // the board stays
    Connection _otherGame = Game->Session->Loaded.Connect([this] { Abandon(); }); // when the fight knows of it
};

} // namespace Quillmere
