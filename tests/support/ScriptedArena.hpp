#pragma once

#include "game/combat/staging/IArena.hpp"

#include <vector>

namespace Quillmere {

/// Stands in for the arena: shows nothing, remembers what it was asked for, and is busy for as long as a test wants.
class ScriptedArena final : public IArena {
public:
    Task<> ShowArenaAsync(std::shared_ptr<FightBoard> shown) override
    {
        board = std::move(shown);
        boards += board != nullptr;
        return {};
    }
    bool IsOnScreen() const override { return board != nullptr; }
    void Redraw() override { redraws++; }
    bool IsBusy() const override { return isBusy; }
    Task<> LookAtAsync(CombatantPtr who) override
    {
        lookedAt.push_back(std::move(who));
        return {};
    }
    int UndergroundFloorCells() const override { return floorCells; }

    std::shared_ptr<FightBoard> board; // null while the zone is seen
    int boards = 0;                    // how many boards were shown
    int redraws = 0;
    std::vector<CombatantPtr> lookedAt;
    bool isBusy = false;
    int floorCells = 104;
};

} // namespace Quillmere
