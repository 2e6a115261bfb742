#pragma once

#include <cstdint>

namespace Quillmere::TeleportCost {

/// The fare in groats between two places in canonical units. The distance counts in pixels of the old screen.
std::int64_t PriceCanonical(int fromX, int fromY, int toX, int toY, int baseCost, int costPerUnit);

} // namespace Quillmere::TeleportCost
