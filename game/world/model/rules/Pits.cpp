/*
 * Tells from a pit's turn which way it runs, and how high the eyes are while the rope sags.
 */
#include "game/world/model/rules/Pits.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/WorldUp.hpp"

namespace Quillmere {

auto PitRopeCrossing::AxisOf(int rotationZ) -> PitAxis
{
    switch (rotationZ & 0xFFFF) {
    case 0:
    case 0x8000:
        return PitAxis::AlongX;
    case 0x4000:
    case 0xC000:
        return PitAxis::AlongY;
    default:
        return PitAxis::None;
    }
}

int PitRopeCrossing::SagHeightAt(int distanceFromCentre)
{
    constexpr int anchorHeight = 450, radiusSquared = 565 * 565;
    if (!IsSagging(distanceFromCentre))
        return 0;
    // In the middle this leads to 450 - 565 = -115. Sagging goes on to 599, past the radius of
    // 565, and there max keeps the root's argument at 0, so the height is 450.
    const int below = std::max(radiusSquared - distanceFromCentre * distanceFromCentre, 0);
    return WorldUp::FromOriginal(anchorHeight - Floor(std::sqrt(below)));
}

} // namespace Quillmere
