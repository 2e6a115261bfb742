#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Random.hpp"
#include "game/combat/rules/shots/ProjectileInterception.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;

/// The end of a missile's or a spell's flight to a target.
struct ProjectileFlight {
    Combatant* Struck = nullptr;                            // the target, or another fighter on the way
    std::optional<ProjectileInterception::Outcome> Stopped; // how the board stopped the missile, if it did
    std::optional<Vec2> End; // where the flight ended, in cells; none when a fighter is struck

    struct Projectile {
        int Speed = 0; // how far it flies in a step, in world units
        int Shape = 0; // a picture of CombatEffectSprite
    };
    /// Unless `isWellAimed`, the missile flies past the target, and may hit another fighter.
    static ProjectileFlight Fly(TrapPuzzle& board, const CombatEncounter& fight, const Combatant& from,
                                Combatant& target, const Projectile& projectile, bool isWellAimed, int cellSize,
                                const Dice& rnd);
};

} // namespace Quillmere
