#pragma once

#include "game/ui/inventory/trade/DealErrand.hpp"

namespace Quillmere {

class GameSession;
class ShopVisit;

/// The party is in a shop. The player drags items to a portrait to buy them, and to the shop's picture to sell them.
class ShopErrand final : public DealErrand {
public:
    ShopErrand(std::shared_ptr<GameSession> session, RuntimeContainerPtr shop);

    GoodsLook LookOf(const RuntimeContainer& shown) const override;
    /// Turns the shelf to the next page. With the left Shift key it turns back, with the right one to the first page.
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
    int _page = 0; // may be sold out: use Page()
};

} // namespace Quillmere
