#pragma once

#include "engine/base/Geometry.hpp"
#include "game/combat/fight/IFightHost.hpp"

namespace Quillmere {

class FightBoard;

/// Shows a fight in the zone: the board, who stands on it, and what they do.
class IArena {
public:
    virtual ~IArena() = default;

    /// Turns the zone into an arena while the screen is dark, or back without a board. Also called when the zone has
    /// gone.
    virtual Task<> ShowArenaAsync(std::shared_ptr<FightBoard>) { return {}; }
    virtual bool IsOnScreen() const { return false; }
    /// To be called after a turn: shows the walks, then what was done, each thing in its turn.
    virtual void Redraw() {}
    /// True while anything still moves: the fight waits.
    virtual bool IsBusy() const { return false; }
    /// To be called when the turn of a member begins, and before an enemy acts.
    virtual Task<> LookAtAsync(CombatantPtr) { return {}; }

    // The player's view of an enhanced fight. Places are parts of the picture, from its lower left corner
    virtual void Turn(Vec2) {}                    // pixels that the pointer was dragged
    virtual void Zoom(float, Vec2) {}             // so many times the distance; towards a place when that is less
    virtual void Pan(Vec2, double) {}             // to the right and forwards, for so many seconds
    virtual bool CanPan() const { return false; } // not while the whole board shows
    virtual void ResetView() {}

    /// How many cells of a board in a dungeon show ground, from where the party stands.
    virtual int UndergroundFloorCells() const { return 104; }
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {} // from, which may be null, and to
    virtual Task<> PlayChestExplosionAsync(int, int) { return {}; }                 // at a place of the old world
};

} // namespace Quillmere
