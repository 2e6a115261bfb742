#pragma once

#include "game/world/model/rules/RoadTravel.hpp"

/// How the monsters of the land walk, a tick at a time: to and fro, round a circuit, or along a road.
namespace Quillmere::RoamingMovement {

inline constexpr int StepDistance = 400; // world units a tick

enum class Pattern { Stationary, BackAndForth, CircuitTurningNegative, CircuitTurningPositive, RoadFollowing };

struct Pose {
    std::int64_t X = 0;
    std::int64_t Y = 0;
    std::uint16_t Heading = 0; // 65536 is a full turn

    bool operator==(const Pose&) const = default;
};

enum class RoadOutcome { NoneOrForked, StraightOn, BendsOneWay };

struct RoadStep {
    bool Moved = false;
    std::int64_t X = 0;
    std::int64_t Y = 0;
    RoadOutcome Outcome{};
    std::uint16_t Target = 0; // the heading after a bend

    bool operator==(const RoadStep&) const = default;
};

constexpr bool Moves(Pattern pattern)
{
    return pattern >= Pattern::BackAndForth && pattern <= Pattern::RoadFollowing;
}
/// How many places a pattern leads through.
constexpr int WaypointCount(Pattern pattern)
{
    if (pattern == Pattern::CircuitTurningNegative || pattern == Pattern::CircuitTurningPositive)
        return 4;
    return Moves(pattern) ? 2 : 0;
}

/// The pose after a tick. `roadStep` is for monsters on a road: they turn about when it gives no step.
Pose Tick(Pose pose, Pattern pattern, std::span<const std::int64_t> waypointX, std::span<const std::int64_t> waypointY,
          const std::function<RoadStep(const Pose&)>& roadStep);
RoadStep RoadStepFor(const Pose& pose, const RoadTravel::IsRoad& isRoadAt);

struct Ticks {
    int Count = 0;
    int Carry = 0; // small steps that count towards the next tick

    bool operator==(const Ticks&) const = default;
};
/// A tick passes for each whole step of the party, made of `parts` small ones.
constexpr Ticks TicksForStep(int carry, int parts)
{
    const int whole = std::max(1, parts);
    return {(carry + 1) / whole, (carry + 1) % whole};
}

} // namespace Quillmere::RoamingMovement
