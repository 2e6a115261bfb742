#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/trade/ShopVisit.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

/// Buying, haggling and selling in shops, without a screen.
namespace Quillmere::ShopDeals {

/// The member who buys or sells.
struct Customer {
    int Character = -1;
    RuntimeContainerPtr Pack;
    /// Asks who gets a bought stack. The answer is QuantityPicker::Share for the whole party, QuantityPicker::None to
    /// buy nothing, and any other number for the buyer.
    std::function<Task<int>(int count)> AskForWhom;
};

std::shared_ptr<ShopVisit> Enter(GameSession& session, RuntimeContainerPtr shop);

/// The customer drinks ale and the like at once, so such drinks need no room in his pack.
Task<Deal> BuyAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer);
Task<Deal> SellAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer);

} // namespace Quillmere::ShopDeals
