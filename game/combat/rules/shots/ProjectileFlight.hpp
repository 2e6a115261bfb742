#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Random.hpp"
#include "game/combat/rules/shots/ProjectileInterception.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;

/// Something is shot, thrown or cast at somebody, and flies until it hits somebody or something.
struct ProjectileFlight {
    Combatant* Struck = nullptr;                            // be it another one
    std::optional<ProjectileInterception::Outcome> Stopped; // by the board
    std::optional<Vec2> End;                                // in cells, of what hits nobody

    struct Projectile {
        int Speed = 0; // of ProjectileInterception
        int Shape = 0; // of CombatEffectSprite
    };
    /// What is well aimed flies straight. Anything else draws two rolls and goes astray.
    static ProjectileFlight Fly(TrapPuzzle& board, const CombatEncounter& fight, const Combatant& from,
                                Combatant& target, const Projectile& projectile, bool isWellAimed, int cellSize,
                                const Dice& rnd);
};

} // namespace Quillmere
