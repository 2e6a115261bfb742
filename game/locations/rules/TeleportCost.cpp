#include "game/locations/rules/TeleportCost.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

std::int64_t TeleportCost::PriceCanonical(int fromX, int fromY, int toX, int toY, int baseCost, int costPerUnit)
{
    using AspectCorrection::VgaScaleX;
    using AspectCorrection::VgaScaleY;
    // Each place is cut to whole old pixels before the difference is taken: 10 and 9 are one apart, not none.
    const int dx = TruncDiv(fromX, VgaScaleX) - TruncDiv(toX, VgaScaleX);
    const int dy = TruncDiv(fromY, VgaScaleY) - TruncDiv(toY, VgaScaleY);
    return ProximityMath::OctagonalDistance(dx, dy) * costPerUnit + baseCost;
}

} // namespace Quillmere
