#pragma once

#include "game/ui/inventory/trade/DealErrand.hpp"

namespace Quillmere {

class GameSession;
class ShopVisit;

/// Shopping: a shelf with prices, page by page. What is dragged from it to a portrait is bought, and what a member has
/// is sold on the window that stands for the shop.
class ShopErrand final : public DealErrand {
public:
    ShopErrand(std::shared_ptr<GameSession> session, RuntimeContainerPtr shop);

    GoodsLook LookOf(const RuntimeContainer& shown) const override;
    /// Turns the page: the right Shift key leads to the first one, the left one back.
    bool ClickUse(PackView& pack) override;
    std::vector<DropTargetPtr> Targets() override;
    int TakerOf(const PackView& pack, const RuntimeItem& item) const override;

private:
    class Counter;

    int ChapterNow() const;
    int OfferedCount() const;
    int Page() const;
    Task<> BuyAsync(PackView& pack, ItemDrop drop, int member);
    Task<> SellAsync(PackView& pack, ItemDrop drop);

    const std::shared_ptr<ShopVisit> _visit;
    const std::shared_ptr<GameSession> _session;
    int _page = 0; // it may have been sold out since
};

} // namespace Quillmere
