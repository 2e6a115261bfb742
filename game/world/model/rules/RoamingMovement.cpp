/*
 * Advances a roaming monster by one tick: it takes a step, then turns if it stands on a waypoint.
 * `Tick` gets straight steps from the heading alone, but road steps come from a callback, for
 * which `RoadStepFor` does the work by probing the road ahead. State lives only in the pose, so
 * the caller must pass the returned pose to the next tick.
 */
#include "game/world/model/rules/RoamingMovement.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

using namespace RoamingMovement;

// Added to the heading with wrapping, 0xC000 is a quarter turn to the right: north, 0, becomes
// 0xC000, east.
static int TurnOnReach(Pattern pattern)
{
    switch (pattern) {
    case Pattern::CircuitTurningNegative:
        return 0xC000;
    case Pattern::CircuitTurningPositive:
        return 0x4000;
    default:
        return RoadTravel::HalfTurn;
    }
}

static bool ArrivedAt(const Pose& pose, std::span<const std::int64_t> xs, std::span<const std::int64_t> ys, int count)
{
    // Only an exact match counts, so a waypoint has to be a whole number of steps away: steps of
    // 400 from 0 pass over 1000 without a turn.
    for (std::size_t i = 0; i < std::min({xs.size(), ys.size(), static_cast<std::size_t>(count)}); i++) {
        if (pose.X == xs[i] && pose.Y == ys[i])
            return true;
    }
    return false;
}

Pose RoamingMovement::Tick(Pose pose, Pattern pattern, std::span<const std::int64_t> waypointX,
                           std::span<const std::int64_t> waypointY,
                           const std::function<RoadStep(const Pose&)>& roadStep)
{
    if (!Moves(pattern))
        return pose;
    std::optional<std::uint16_t> bend;
    if (pattern == Pattern::RoadFollowing) {
        const RoadStep step = roadStep ? roadStep(pose) : RoadStep();
        // A blocked monster spends the tick on turning in place, and waypoints are not looked at.
        if (!step.Moved)
            return {pose.X, pose.Y, Wrap<std::uint16_t>(pose.Heading + RoadTravel::HalfTurn)};
        pose.X = step.X;
        pose.Y = step.Y;
        if (step.Outcome == RoadOutcome::BendsOneWay)
            bend = step.Target;
    } else {
        const RoadTravel::Offset step = RoadTravel::AxisOffset(pose.Heading, StepDistance);
        pose.X += step.X;
        pose.Y += step.Y;
    }
    // A waypoint goes before a bend in the road: the half turn is taken from the old heading and
    // leads back the way the monster came.
    if (ArrivedAt(pose, waypointX, waypointY, WaypointCount(pattern)))
        pose.Heading = Wrap<std::uint16_t>(pose.Heading + TurnOnReach(pattern));
    else if (bend)
        pose.Heading = *bend;
    return pose;
}

RoadStep RoamingMovement::RoadStepFor(const Pose& pose, const RoadTravel::IsRoad& isRoadAt)
{
    if (!isRoadAt)
        throw Errors::ArgumentNull("isRoadAt");
    const int x = static_cast<int>(pose.X), y = static_cast<int>(pose.Y);
    const RoadStep stays{.X = pose.X, .Y = pose.Y};
    if (!RoadTravel::IsCompassHeading(pose.Heading) || !RoadTravel::IsOnLatticeLine(pose.Heading, x, y))
        return stays;
    const RoadTravel::Offset centre = RoadTravel::ProbeOrigin(x, y, pose.Heading);
    if (!RoadTravel::ProbeAdjacentCell(centre.X, centre.Y, pose.Heading, isRoadAt))
        return stays;

    const RoadTravel::Offset way = RoadTravel::AxisOffset(pose.Heading, StepDistance);
    RoadStep step{.Moved = true, .X = pose.X + way.X, .Y = pose.Y + way.Y};
    // Steps are not cut short here. Four of 400 make a cell, so a walker that starts on a centre
    // lands on each next one; one that is 100 off passes them and finds no bends.
    if (RoadTravel::IsOnCellCentre(x + way.X, y + way.Y)) {
        const auto next = RoadTravel::FindContinuation(x + way.X, y + way.Y, pose.Heading, false, isRoadAt);
        // A fork or a dead end keeps the default outcome and the heading. Since neither has road
        // straight ahead, the next step along that heading fails.
        if (next.Sweep == RoadTravel::RoadSweep::Turn) {
            step.Outcome = next.Target == pose.Heading ? RoadOutcome::StraightOn : RoadOutcome::BendsOneWay;
            step.Target = next.Target;
        }
    }
    return step;
}

} // namespace Quillmere
