#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/world/fights/FightBoard.hpp"
#include "game/world/fights/FightServices.hpp"
#include "game/world/fights/FightStage.hpp"

namespace Quillmere {

struct DialogPlay;

/// What all who play a fight in the zone share: the fight itself, and the game around it. The flows throw Cancelled
/// when the zone has ended.
class RunningFight final : public OwnsFlows {
    CancelSource _zone;

public:
    RunningFight(std::shared_ptr<const FightServices> game, const FightOpening& opening);

    const std::shared_ptr<const FightServices> Game;
    const CancelToken Left = _zone.Token(); // fires when the zone ends
    const std::shared_ptr<FightStage> Stage = std::make_shared<FightStage>(Game, Left);
    const std::shared_ptr<CombatRuntime> Runtime;
    const std::shared_ptr<FightBoard> Board = std::make_shared<FightBoard>(Runtime);

    CombatEncounter& Encounter() const { return Runtime->State.Encounter; }
    FightOrders& Orders() const { return Runtime->Orders; }

    /// The zone has gone.
    void Abandon();
    /// From now on it is played as the player wants it now.
    void BeginTurn() const;
    /// Lets it be seen and heard what somebody has done.
    void Show() const;
    /// Until nothing moves and nobody speaks.
    Task<> CalmAsync() const;
    Task<> SayAsync(int dialog) const; // 0 says nothing
    /// Its words can be read later, too, among all that has happened.
    Task<> SayAndLogAsync(int dialog) const;
    void Log(const DialogPlay& play) const;
    /// Somebody acts whom nobody commands, in a time that one can follow.
    Task<> LetActAsync(CombatantPtr who) const;
};

} // namespace Quillmere
