/*
 * Divides the step's octagonal distance by the speed and drops the remainder, so 250 units take 2
 * frames. The least is 1 frame, even for a step of no length.
 */
#include "game/combat/view/ArenaPacing.hpp"

#include "game/records/world/ProximityMath.hpp"

namespace Quillmere {

int ArenaPacing::StepFrames(BoardStep step, int cellSize)
{
    constexpr int speed = 100; // world units a frame
    const auto distance =
        ProximityMath::OctagonalDistance(std::int64_t{step.Columns} * cellSize, std::int64_t{step.Rows} * cellSize);
    return static_cast<int>(std::max(distance / speed, std::int64_t{1}));
}

} // namespace Quillmere
