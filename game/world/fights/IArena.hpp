#pragma once

#include "game/combat/fight/IFightStage.hpp"

namespace Quillmere {

class IArena {
public:
    virtual ~IArena() = default;

    virtual Task<> ShowArenaAsync(bool) { return {}; } // false: the zone again
    virtual void Redraw() {}                           // walks first, then draws the board anew
    virtual bool IsBusy() const { return false; }
    virtual bool IsOnScreen() const { return false; }
    virtual Task<> LookAtAsync(CombatantPtr) { return {}; } // whose turn it is
    virtual int UndergroundFloorCells() const { return 104; }
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {}
    virtual Task<> PlayChestExplosionAsync(int, int) { return {}; } // at a place of the old world
};

} // namespace Quillmere
