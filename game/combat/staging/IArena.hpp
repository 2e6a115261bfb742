#pragma once

#include "engine/base/Geometry.hpp"
#include "game/combat/fight/IFightHost.hpp"

namespace Quillmere {

class FightBoard;

/// Lets a fight be seen in the zone: the board, who stands on it, and what they do. Nobody waits for more than it says.
class IArena {
public:
    virtual ~IArena() = default;

    /// The zone becomes an arena while the screen is dark; without a board it is the zone again. That is asked for,
    /// too, when the zone has gone.
    virtual Task<> ShowArenaAsync(std::shared_ptr<FightBoard>) { return {}; }
    virtual bool IsOnScreen() const { return false; }
    /// A turn was played: who walked is seen to walk; then one sees and hears what was done, each thing in its turn.
    virtual void Redraw() {}
    /// Something still moves. The fight goes on when all is at rest.
    virtual bool IsBusy() const { return false; }
    /// When the turn of a member begins, and before an enemy acts.
    virtual Task<> LookAtAsync(CombatantPtr) { return {}; }

    // The player's view of an enhanced fight. Places are parts of the picture, from its lower left corner
    virtual void Turn(Vec2) {}                    // pixels that the pointer was dragged
    virtual void Zoom(float, Vec2) {}             // so many times the distance; towards a place when it is less
    virtual void Pan(Vec2, double) {}             // to the right and forwards, for so many seconds
    virtual bool CanPan() const { return false; } // not while one sees the whole board
    virtual void ResetView() {}

    /// How many of the board's cells show ground, from where the party stands in a dungeon.
    virtual int UndergroundFloorCells() const { return 104; }
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {} // from, which may be null, and to
    virtual Task<> PlayChestExplosionAsync(int, int) { return {}; }                 // at a place of the old world
};

} // namespace Quillmere
