#pragma once

#include "engine/base/Geometry.hpp"
#include "game/combat/fight/IFightHost.hpp"

namespace Quillmere {

class FightBoard;

/// Shows a fight in the zone.
class IArena {
public:
    virtual ~IArena() = default;

    /// Turns the zone into an arena, or back without a board. To be called while the screen is dark.
    virtual Task<> ShowArenaAsync(std::shared_ptr<FightBoard>) { return {}; }
    virtual bool IsOnScreen() const { return false; }
    /// To be called after a turn, to show what has happened in it.
    virtual void Redraw() {}
    /// True while anything still moves: the fight waits.
    virtual bool IsBusy() const { return false; }
    /// Turns the camera to a fighter. To be called when a member's turn begins, and before an enemy acts.
    virtual Task<> LookAtAsync(CombatantPtr) { return {}; }

    // The player's camera in the enhanced presentation. Places are shares of the picture, from its lower left
    virtual void Turn(Vec2) {}                    // drag of the pointer, in pixels
    virtual void Zoom(float, Vec2) {}             // multiplies the distance; when below 1, towards a place
    virtual void Pan(Vec2, double) {}             // the direction, to the right and forwards, and the seconds
    virtual bool CanPan() const { return false; } // false while the whole board shows
    virtual void ResetView() {}

    /// How many cells would lie on visible floor if the party fought in a dungeon where it stands.
    virtual int UndergroundFloorCells() const { return 104; }
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {
    } // caster and target; either may be null
    virtual Task<> PlayChestExplosionAsync(int, int) { return {}; } // the chest's place in world units
};

} // namespace Quillmere
