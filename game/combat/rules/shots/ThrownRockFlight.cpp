/*
 * Works out a thrown rock's steps and first rise, and from these its height at each step.
 */
#include "game/combat/rules/shots/ThrownRockFlight.hpp"

#include "game/records/WorldUp.hpp"
#include "game/records/world/ProximityMath.hpp"

namespace Quillmere {

namespace {

constexpr int LaunchHeight = 400;
constexpr int Gravity = 6;

} // namespace

auto ThrownRockFlight::Launch(BoardStep way, int cellSize, bool hit, const Dice& rnd) -> Start
{
    const auto distance =
        ProximityMath::OctagonalDistance(std::int64_t{way.Columns} * cellSize, std::int64_t{way.Rows} * cellSize);
    const int steps = static_cast<int>(distance / Speed);
    // A hit over 900 units takes 10 steps and starts with a rise of 400 / 14 = 28.
    if (hit)
        return {steps, LaunchHeight / (steps + 4)};
    return {steps, (rnd ? rnd(20) : 0) - 5};
}

auto ThrownRockFlight::Arc(int steps, int delta) -> std::vector<Step>
{
    std::vector<Step> arc;
    for (int height = LaunchHeight; std::ssize(arc) < steps; delta -= Gravity) {
        // The height never falls below 1. From height 10 with a delta of -30 the rock lands at 1,
        // turns to 30, and rises by 24 in the next step.
        const bool skipped = height + delta < 1;
        height = std::max(height + delta, 1);
        if (skipped)
            delta = -delta;
        arc.push_back({WorldUp::FromOriginal(height), skipped});
    }
    return arc;
}

} // namespace Quillmere
