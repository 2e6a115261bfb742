#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/trade/ShopVisit.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

/// Goods are bought, haggled for and sold across a counter: offers and answers, without a screen.
namespace Quillmere::ShopDeals {

/// The member who stands at the counter.
struct Customer {
    int Character = -1;
    RuntimeContainerPtr Pack;
    /// Asks whether a stack is for the buyer or for the party, and answers as QuantityPicker does. Empty: for the
    /// buyer.
    std::function<Task<int>(int count)> AskForWhom;
};

std::shared_ptr<ShopVisit> Enter(GameSession& session, RuntimeContainerPtr shop);

/// Drinks are drunk at the counter.
Task<Deal> BuyAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer);
Task<Deal> SellAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer);

} // namespace Quillmere::ShopDeals
