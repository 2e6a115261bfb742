#pragma once

#include "engine/base/Random.hpp"
#include "game/records/fights/BoardCell.hpp"

#include <vector>

/// How a thrown rock rises, falls and skips over the ground.
namespace Quillmere::ThrownRockFlight {

inline constexpr int Speed = 90;   // world units in a step
inline constexpr int SkipCue = 72; // the sound of a skip

struct Start {
    int ArcSteps = 0;
    int ArcDelta = 0; // how much the rock rises in its first step, in the old game's units of height

    bool operator==(const Start&) const = default;
};
/// `rnd` varies the arc of a miss, and may be empty.
Start Launch(BoardStep way, int cellSize, bool hit, const Dice& rnd);

struct Step {
    int Height = 0;       // above the straight way to the target, in world units
    bool Skipped = false; // the rock touches the ground here

    bool operator==(const Step&) const = default;
};
std::vector<Step> Arc(int steps, int delta);

} // namespace Quillmere::ThrownRockFlight
