#pragma once

#include "game/records/screens/EnhancedLayouts.hpp"
#include "game/ui/travel/map/ViewFromAbove.hpp"

namespace Quillmere {

/// Where the map's camera hangs: over the party, unless the player has dragged the land aside or turned it. The camera
/// glides to a new height. Lengths are the scene's.
class MapCamera {
public:
    using Pose = ViewFromAbove::Pose;

    /// How much land half of the picture shows from a height of 1, across and upwards.
    explicit MapCamera(Vec2 sight) : _sight(sight) {}
    void SetSight(Vec2 sight) { _sight = sight; }

    /// Once a frame. A party that has moved or turned is in the middle again.
    void Follow(const Pose& overParty, std::uint16_t heading, double seconds);
    Pose Now() const;

    // By the player
    /// The land follows the hand. The way is in heights of the picture, to the right and downwards.
    void Drag(Vec2 way);
    void Turn(double degreesClockwise);
    void Recentre();

private:
    /// What is right and up in the picture, as directions on the ground.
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
    Vec2 _pan; // on the ground
    std::uint16_t _turn = 0;
};

} // namespace Quillmere
