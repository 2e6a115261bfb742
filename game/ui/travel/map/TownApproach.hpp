#pragma once

#include "game/world/model/rules/RoadTravel.hpp"

#include <vector>

/// The walk along the road into a town, as the map shows it. A beat is a time step; on long walks it is shorter.
namespace Quillmere::TownApproach {

struct Pose {
    int X = 0, Y = 0; // world units
    std::uint16_t Heading = 0;

    bool operator==(const Pose&) const = default;
};
/// A pose for each cell on the way; never empty.
using Path = std::vector<Pose>;
/// Follows the road from a place to its end, or to a fork where no way leads straight on.
Path WalkPath(Pose from, const RoadTravel::IsRoad& isRoadAt);

/// How far the party walks and turns in a beat.
struct Pace {
    int Step = RoadTravel::CellSize; // world units
    int Turn = 0;                    // 65536 is a full turn; 0: turns take no time
};
double BeatsFor(const Path& path, Pace pace);
double SecondsPerBeat(double beats);
/// The party's pose after so many beats. When the walk is over, it's the path's last one.
Pose PoseAt(const Path& path, Pace pace, double beats);

} // namespace Quillmere::TownApproach
