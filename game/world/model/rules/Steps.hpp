#pragma once

#include "engine/base/Numbers.hpp"

/// The party's steps and turns as numbers. 65536 is a full turn.
namespace Quillmere {

namespace MovementMath {

struct Delta {
    int X = 0;
    int Y = 0;

    bool operator==(const Delta&) const = default;
};
/// How far a step along a heading moves the party on each axis, rounded as in the old game.
Delta StepDelta(std::uint16_t heading, int distance);

} // namespace MovementMath

/// Counts the steps within a cell, since some encounters begin only when the party has walked a whole one.
namespace WorldStepTick {

inline constexpr int CellSize = 1600;

struct Count {
    int Steps = 0;
    int Boundary = 1; // 1 when the party has walked the length of a cell

    bool operator==(const Count&) const = default;
};
inline constexpr Count Reset{};

constexpr int StepsPerCell(int stepDistance)
{
    return stepDistance < 1 ? 1 : CellSize / stepDistance;
}
constexpr Count Advance(int steps, int stepDistance)
{
    return steps + 1 >= StepsPerCell(stepDistance) ? Reset : Count{steps + 1, 0};
}

} // namespace WorldStepTick

namespace StepSizeChange {

/// Rounds a heading to a multiple of `stride`, the angle by which one key press turns the party.
std::uint16_t AlignedHeading(std::uint16_t heading, int stride);

} // namespace StepSizeChange

} // namespace Quillmere
