#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Random.hpp"
#include "game/combat/rules/shots/ProjectileInterception.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;

/// A missile or a spell on its way to a target: it flies until it hits a fighter or a thing.
struct ProjectileFlight {
    Combatant* Struck = nullptr;                            // be it another one
    std::optional<ProjectileInterception::Outcome> Stopped; // by the board
    std::optional<Vec2> End;                                // in cells, of one that hits no fighter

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
