#pragma once

#include "engine/base/Geometry.hpp"
#include "game/combat/fight/IFightHost.hpp"

namespace Quillmere {

class FightBoard;

/// Shows a fight in the zone.
class IArena {
public:
    virtual ~IArena() = default;

    /// Turns the zone into an arena. Null turns it back. To be called while the screen is dark.
    virtual Task<> ShowArenaAsync(std::shared_ptr<FightBoard>) { return {}; }
    virtual bool IsOnScreen() const { return false; }
    /// To be called after a turn, to show what has happened in it.
    virtual void Redraw() {}
    /// True while anything still moves: the fight waits.
    virtual bool IsBusy() const { return false; }
    /// Turns the camera to a fighter. To be called when a member's turn begins, and before an enemy acts.
    virtual Task<> LookAtAsync(CombatantPtr) { return {}; }

    // The player's camera in the enhanced look
    virtual void Turn(Vec2) {} // takes the drag of the pointer, in pixels
    /// Takes a factor for the camera's distance, and the place to look at when it comes nearer: (0, 0) is the picture's
    /// lower left corner, (1, 1) the upper right one.
    virtual void Zoom(float, Vec2) {}
    /// Takes the direction, x to the right and y forwards, and the seconds since the last frame.
    virtual void Pan(Vec2, double) {}
    virtual bool CanPan() const { return false; } // false while the whole board shows
    virtual void ResetView() {}

    /// How many cells of the board would lie on visible floor if an underground party fought where it stands.
    virtual int UndergroundFloorCells() const { return 104; }
    /// Takes the caster and the target. Either may be null.
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {}
    virtual Task<> PlayChestExplosionAsync(int, int) { return {}; } // the chest's place in world units
};

} // namespace Quillmere
