#pragma once

#include "game/records/screens/EnhancedMapLayout.hpp"
#include "game/ui/travel/map/ViewFromAbove.hpp"

namespace Quillmere {

/// Where the map's camera hangs: over the party, unless the player has dragged the land aside or turned it. It glides
/// to a new height. Numbers in, a pose out; lengths are the scene's.
class MapCamera {
public:
    using Pose = ViewFromAbove::Pose;

    /// How much land half of the picture shows from a height of 1, across and upwards.
    explicit MapCamera(Vec2 sight) : _sight(sight) {}
    void SetSight(Vec2 sight) { _sight = sight; }

    /// Once a frame. When the party has moved or turned, it is in the middle again.
    void Follow(const Pose& overParty, std::uint16_t heading, double seconds);
    Pose Now() const;

    // By the player
    /// The land follows the hand: by parts of the picture's height, to the right and downwards.
    void Drag(Vec2 way);
    void Turn(double degreesClockwise);
    void Recentre();

private:
    /// On the ground, x and z: what is to the right and up in the picture.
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
