#pragma once

#include "game/core/session/GameSession.hpp"
#include "game/world/fights/FightHand.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

/// A fight in the zone, from the first turn to the last word. The zone may end it at any time.
class Fight final : public OwnsFlows {
public:
    Fight(std::shared_ptr<const FightServices> game, PlacedEncounter encounter, const FightOpening& opening);

    struct End {
        bool IsWon = false;
        int LastWords = 0; // a dialogue when the zone is seen again; 0: none
    };
    /// Throws Cancelled when the zone has ended.
    Task<End> PlayAsync();
    /// The zone ends: at once nothing of the fight is left on the screen, and nothing plays.
    void Abandon();

    const std::shared_ptr<RunningFight> Running;
    const std::shared_ptr<FightHand> Hand = std::make_shared<FightHand>(Running);

private:
    Task<> PlayTurnsAsync();
    Task<End> EndAsync();
    /// What the fight leaves behind.
    End Settle();
    Task<> SwapAsync(std::shared_ptr<FightBoard> board);
    void BeginMusic();
    void EndMusic();
    void PutAway();

    const std::shared_ptr<const FightServices> _game = Running->Game;
    const PlacedEncounter _encounter;
    std::optional<int> _songBefore; // while that of the fight plays
    bool _isPutAway = false;
    bool _isLost = false; // the board stays until the zone goes
    Connection _otherGame = _game->Session->Loaded.Connect([this] { Abandon(); }); // when the fight knows of it
};

} // namespace Quillmere
