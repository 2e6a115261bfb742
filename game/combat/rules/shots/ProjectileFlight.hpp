#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Random.hpp"
#include "game/combat/rules/shots/ProjectileInterception.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;

/// A missile or a spell on its way to a target: it flies until it hits a fighter or a thing.
struct ProjectileFlight {
    Combatant* Struck = nullptr;                            // the target, or another fighter on the way
    std::optional<ProjectileInterception::Outcome> Stopped; // by the board
    std::optional<Vec2> End;                                // in cells; none when a fighter is struck

    struct Projectile {
        int Speed = 0; // of ProjectileInterception
        int Shape = 0; // of CombatEffectSprite
    };
    /// A well aimed missile flies straight. Any other one draws two rolls and goes astray.
    static ProjectileFlight Fly(TrapPuzzle& board, const CombatEncounter& fight, const Combatant& from,
                                Combatant& target, const Projectile& projectile, bool isWellAimed, int cellSize,
                                const Dice& rnd);
};

} // namespace Quillmere
