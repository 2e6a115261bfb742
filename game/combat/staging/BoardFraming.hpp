#pragma once

#include "engine/graphics/Camera.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/combat/view/ArenaOrbit.hpp"

namespace Quillmere {

/// Frames a board in a part of the picture: the rest belongs to the display of the fight. Points of the board are world
/// units as the party sees them, as in ArenaOrbit.
struct BoardFraming {
    CombatArenaPlacement Board;
    // The free part of the picture, from its lower edge
    float Bottom = 0;
    float Top = 1;

    Vec3 PlaceOf(Vec2 point, float height = 0) const; // in the scene
    Vec2 PointUnder(Vec3 place) const;
    /// The lens, put where the orbit is. The point that it looks at is in the middle of the free part.
    Camera Pose(const Camera& lens, const ArenaOrbit& orbit) const;
    /// The pitch at which the horizon is so far below the picture's upper edge.
    float PitchForHorizon(const Camera& lens, float fromTop) const;
    /// Whether a point shows in the free part, at least so far from its edges.
    bool Shows(const Camera& lens, Vec2 point, Vec2 margin) const;
    /// The point of the board at a place of the picture. None in the sky.
    std::optional<Vec2> PointAt(const Camera& lens, Vec2 place) const;

    /// The shortest distance from which the camera shows all corners. `at` gives an orbit for a distance.
    float WholeBoardDistance(const Camera& lens, const std::array<Vec2, 4>& corners, Vec2 margin,
                             const std::function<ArenaOrbit(float)>& at) const;

private:
    struct Axes {
        Vec3 Party, Right, Forward; // a world unit long
    };
    Axes AxesNow() const;
    float LiftDegrees(const Camera& lens) const;
};

} // namespace Quillmere
