#pragma once

#include "game/world/model/rules/RoadTravel.hpp"

#include <vector>

/// How the party walks into a town: along the road from its gate, in beats of the old game, never longer than three
/// seconds.
namespace Quillmere::TownApproach {

struct Pose {
    int X = 0, Y = 0; // world units
    std::uint16_t Heading = 0;

    bool operator==(const Pose&) const = default;
};
/// From cell to cell; never empty.
using Path = std::vector<Pose>;
/// Follows the road from a place to its end, or to a fork that doesn't go straight on.
Path WalkPath(Pose from, const RoadTravel::IsRoad& isRoadAt);

/// How far the party gets in a beat.
struct Pace {
    int Step = RoadTravel::CellSize; // world units
    int Turn = 0;                    // 65536 is a full turn; 0: turns take no time
};
double BeatsFor(const Path& path, Pace pace);
double SecondsPerBeat(double beats);
/// After the last beat it is the last pose of the path.
Pose PoseAt(const Path& path, Pace pace, double beats);

} // namespace Quillmere::TownApproach
