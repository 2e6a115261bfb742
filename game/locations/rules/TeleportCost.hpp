#pragma once

#include <cstdint>

/// What a flight from one temple to another costs.
namespace Quillmere::TeleportCost {

/// In groats, between two canonical places of the map. The distance is measured in pixels of the old screen.
std::int64_t PriceCanonical(int fromX, int fromY, int toX, int toY, int baseCost, int costPerUnit);

} // namespace Quillmere::TeleportCost
