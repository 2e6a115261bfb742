#pragma once

#include "engine/graphics/Camera.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/combat/view/ArenaOrbit.hpp"

namespace Quillmere {

/// Places the camera so that the board fills the part of the picture that the fight's display leaves free. A point of
/// the board is in world units from the party: x to its right, y forwards. Places and margins in the picture are shares
/// of its size, from the lower left corner.
struct BoardFraming {
    CombatArenaPlacement Board;
    // The free part, in shares of the picture's height from its lower edge
    float Bottom = 0;
    float Top = 1;
    float HeadsTop = 1; // heads may reach up to here
    float Lowered = 0;  // by how much the board shows lower than in the middle, so that there is room for heads

    Vec3 PlaceOf(Vec2 point, float height = 0) const; // a place in the scene
    Vec2 PointUnder(Vec3 place) const;
    /// Returns `lens` at the orbit's EyePosition, with the orbit's Centre in the middle of the free part, or Lowered.
    Camera Pose(const Camera& lens, const ArenaOrbit& orbit) const;
    /// The pitch in degrees that puts the horizon at `fromTop`: 0 is the picture's upper edge, 1 the lower one.
    float PitchForHorizon(const Camera& lens, float fromTop) const;
    /// Whether a point shows in the free part, at least `margin` from its edges.
    bool Shows(const Camera& lens, Vec2 point, Vec2 margin) const;
    /// The point of the board at a place of the picture. None in the sky.
    std::optional<Vec2> PointAt(const Camera& lens, Vec2 place) const;

    /// The shortest distance from which the camera shows all corners, and the heads of fighters on the cells there.
    /// `tall` is their height in world units, and `at` gives an orbit for a distance. Sets Lowered.
    float FitWholeBoard(const Camera& lens, const std::array<Vec2, 4>& corners, Vec2 margin, float tall,
                        const std::function<ArenaOrbit(float)>& at);

private:
    struct Axes {
        Vec3 Party, Right, Forward; // in the scene; Right and Forward are one world unit long
    };
    Axes AxesNow() const;
    float LiftDegrees(const Camera& lens) const;
};

} // namespace Quillmere
