#pragma once

#include "game/records/screens/EnhancedLayouts.hpp"
#include "game/ui/travel/map/ViewFromAbove.hpp"

namespace Quillmere {

/// The position and direction of the map's camera. It hangs over the party until the player drags the map, and changes
/// its height smoothly. Lengths are in units of the scene.
class MapCamera {
public:
    using Pose = ViewFromAbove::Pose;

    /// `sight` is half the width and half the height of the land in view, from a height of 1.
    explicit MapCamera(Vec2 sight) : _sight(sight) {}
    void SetSight(Vec2 sight) { _sight = sight; }

    /// Call it once a frame. When the party has moved or turned, the map is centred on it again.
    void Follow(const Pose& overParty, std::uint16_t heading, double seconds);
    Pose Now() const;

    /// Moves the land with the pointer. `way` is in parts of the picture's height, to the right and down.
    void Drag(Vec2 way);
    void Turn(double degreesClockwise);
    void Recentre();

private:
    struct Axes {
        Vec2 Right, Up;
    };
    Axes AxesNow() const;
    void KeepPartyInSight();

    const EnhancedMapLayout _layout;
    Vec2 _sight;
    std::optional<Pose> _over;
    std::uint16_t _heading = 0;
    float _height = 0;
    Vec2 _pan; // how far the camera is from the party, on the ground
    std::uint16_t _turn = 0;
};

} // namespace Quillmere
