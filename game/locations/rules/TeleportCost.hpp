#pragma once

#include <cstdint>

namespace Quillmere::TeleportCost {

/// The fare in groats between two places in pixels of 1600 x 1200. `costPerUnit` is the price of a pixel of 320 x 200.
std::int64_t PriceCanonical(int fromX, int fromY, int toX, int toY, int baseCost, int costPerUnit);

} // namespace Quillmere::TeleportCost
