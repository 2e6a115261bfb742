#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

namespace Quillmere {
struct SaveGameContainerShopData;
}

/// Repairs or blesses an item, if the player agrees to the price.
namespace Quillmere::ServiceDeals {

Task<Deal> MendAsync(DealTools tools, SaveGameContainerShopData mender, RuntimeItemPtr item, RuntimeContainerPtr pack);
Task<Deal> BlessAsync(DealTools tools, SaveGameContainerShopData temple, RuntimeItemPtr item, RuntimeContainerPtr pack);

} // namespace Quillmere::ServiceDeals
