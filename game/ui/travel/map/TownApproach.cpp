/*
 * Turns a road into a timed walk: WalkPath collects a pose per cell, BeatsFor and SecondsPerBeat
 * give its duration, and PoseAt the pose at a moment. BeatsFor and PoseAt need the same path and
 * pace, and share their helpers so that their counts agree.
 */
#include "game/ui/travel/map/TownApproach.hpp"

#include "engine/base/Numbers.hpp"

#include <algorithm>

namespace Quillmere::TownApproach {

using namespace RoadTravel;

static int StepsPerCell(Pace pace)
{
    // Never 0, because PoseAt divides by it.
    return std::max(1, TicksPerStep(std::max(1, pace.Step)));
}

static int TurnBetween(const Pose& from, const Pose& to)
{
    // Wrapping gives the short way round: from 65000 to 500 it is 1036, not -64500.
    return Wrap<std::int16_t>(to.Heading - from.Heading);
}

static double TurnBeats(const Pose& from, const Pose& to, Pace pace)
{
    constexpr double weight = 0.5; // turning is quick
    return pace.Turn < 1 ? 0 : std::abs(TurnBetween(from, to)) / pace.Turn * weight;
}

Path WalkPath(Pose from, const IsRoad& isRoadAt)
{
    // Ends roads that run in a circle, after at most 1001 poses.
    constexpr std::size_t longest = 1000;
    Path path{from};
    while (path.size() <= longest) {
        auto [x, y, heading] = path.back();
        if (!IsCompassHeading(heading) || !IsOnLatticeLine(heading, x, y))
            break;
        const Offset origin = ProbeOrigin(x, y, heading);
        if (!ProbeAdjacentCell(origin.X, origin.Y, heading, isRoadAt))
            break;
        const Offset step = AxisOffset(heading, CellSize);
        x += step.X;
        y += step.Y;
        // A pose holds the heading in which the party leaves its cell, so PoseAt turns it there,
        // after the step.
        if (const auto next = FindContinuation(x, y, heading, false, isRoadAt); next.Sweep == RoadSweep::Turn)
            heading = next.Target;
        path.push_back({x, y, heading});
    }
    return path;
}

double BeatsFor(const Path& path, Pace pace)
{
    // Two poses with 4 steps per cell and no turn take 4 + 2 = 6 beats.
    constexpr int beforeAndAfter = 2;
    double beats = StepsPerCell(pace) * (static_cast<double>(path.size()) - 1) + beforeAndAfter;
    for (std::size_t i = 1; i < path.size(); i++)
        beats += TurnBeats(path[i - 1], path[i], pace);
    return beats;
}

double SecondsPerBeat(double beats)
{
    // From about 47 beats on, the limit counts: 100 beats take 0.03 seconds each.
    constexpr double usual = 0.0645, longestWalk = 3;
    return beats > 0 ? std::min(usual, longestWalk / beats) : usual;
}

Pose PoseAt(const Path& path, Pace pace, double beats)
{
    const int cellSteps = StepsPerCell(pace);
    beats--; // the first beat shows the start
    for (std::size_t i = 1; i < path.size(); i++) {
        const Pose &from = path[i - 1], &to = path[i];
        if (beats < cellSteps) {
            const double share = std::max(0.0, beats) / cellSteps;
            return {from.X + RoundEven(share * (to.X - from.X)), from.Y + RoundEven(share * (to.Y - from.Y)),
                    from.Heading};
        }
        beats -= cellSteps;
        const double turning = TurnBeats(from, to, pace);
        // `beats` isn't negative here, so a turn of 0 beats is skipped and never divides.
        if (beats < turning) {
            const int turned = RoundEven(beats * TurnBetween(from, to) / turning);
            return {to.X, to.Y, Wrap<std::uint16_t>(from.Heading + turned)};
        }
        beats -= turning;
    }
    return path.back();
}

} // namespace Quillmere::TownApproach
