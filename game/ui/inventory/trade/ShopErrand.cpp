/*
 * Joins the inventory screen to the shop's dealings. The nested Counter tells from a drop's origin
 * whether it is a purchase or a sale and passes it to the errand, which runs the matching
 * ShopDeals coroutine inside DealAsync and lets the item fly if a deal comes of it. The shelf's
 * look and its page button both depend on the number of goods on offer, which can change while the
 * party trades. Labels and deals share one visit, so the shelf shows the same prices that the
 * shopkeeper works with.
 */
#include "game/ui/inventory/trade/ShopErrand.hpp"

#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/rules/items/InventoryTransfer.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/rules/trade/ShopPurchase.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"
#include "game/ui/inventory/hand/ItemMoves.hpp"
#include "game/ui/inventory/look/ShopCellLabel.hpp"
#include "game/ui/inventory/look/ShopPaging.hpp"
#include "game/ui/inventory/trade/ShopDeals.hpp"

#include <limits>

namespace Quillmere {

/// Takes the shop's goods wherever they are dropped, and members' items that are dropped on the shop's picture.
class ShopErrand::Counter final : public DropTarget {
public:
    explicit Counter(std::shared_ptr<ShopErrand> errand) : _errand(std::move(errand)) {}

    bool Wants(const PackView& pack, const ItemDrop& drop) const override
    {
        // Stock is claimed wherever it lands, even off the portraits. Members' items count only
        // over the window.
        return IsStock(pack, drop) || (drop.From->IsPack() && pack.IsOver(PackPlace::Window, drop.At));
    }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        const int member = pack.MemberAt(drop.At);
        // Stock that lands on no portrait matches neither branch, so the drop ends without a
        // purchase.
        if (!IsStock(pack, drop))
            co_await _errand->SellAsync(pack, std::move(drop));
        else if (member >= 0)
            co_await _errand->BuyAsync(pack, std::move(drop), member);
    }

    DropSign SignFor(const PackView& pack, const ItemDrop& drop) const override
    {
        if (!IsStock(pack, drop))
            return {pack.Place(PackPlace::Window)};
        // Over no portrait the sign has no place. The sum below relies on the members' places
        // following one another in party order.
        const int member = pack.MemberAt(drop.At);
        return {member < 0 ? nullptr : pack.Place(PackPlace::FirstMember + member), DropSign::Ring};
    }

private:
    // The container itself decides, not its kind, so only goods from this very shop count as
    // stock.
    static bool IsStock(const PackView& pack, const ItemDrop& drop) { return drop.From == pack.Errand().Container; }

    // Shared ownership keeps the errand alive for as long as the drop target is.
    const std::shared_ptr<ShopErrand> _errand;
};

// The session is used for Enter before it is moved into its member. This holds because _visit is
// declared before _session, and members are initialised in the order of their declaration.
// Swapping the two declarations would make Enter use a null session.
ShopErrand::ShopErrand(std::shared_ptr<GameSession> session, RuntimeContainerPtr shop)
    : DealErrand(shop), _visit(ShopDeals::Enter(*session, shop)), _session(std::move(session))
{
    Container = shop;
    Picture = ContainerImage::ShopIndex;
}

std::vector<DropTargetPtr> ShopErrand::Targets()
{
    // This needs the errand to be owned by a shared pointer already, so it can't be called from
    // the constructor.
    return {std::make_shared<Counter>(std::static_pointer_cast<ShopErrand>(shared_from_this()))};
}

int ShopErrand::ChapterNow() const
{
    return _session->Progress.Chapter;
}

int ShopErrand::OfferedCount() const
{
    const ObjectInfoSet& kinds = *_session->Containers.ObjectInfo();
    // Goods that aren't offered in the present chapter don't count, so they add no pages.
    return static_cast<int>(std::ranges::count_if(Container->Items, [&](const RuntimeItemPtr& item) {
        return ShopStock::IsOffered(*item, kinds.KindOf(item->ObjectId), ChapterNow());
    }));
}

int ShopErrand::Page() const
{
    // The stored page is left as it is and fitted to the present goods at each reading.
    return ShopPaging::WithGoods(_page, OfferedCount());
}

static ShopCellText TextOf(const ShopVisit& shop, const RuntimeItem& item, const ObjectInfo& kind, CurrencyStyle style)
{
    // There must be at least one line, because the last one is read without a test. With two
    // lines, the first becomes the head.
    const std::vector<std::string> name = ShopCellLabel::LinesFor(kind, item);
    const std::int64_t price = shop.PriceOf(item);
    // Zero is still a price, but a negative one means that the item can't be had. The upper limit
    // guards the cast: 2147483647 is formatted, while 2147483648 shows as unavailable.
    const bool isForSale = price >= 0 && price <= std::numeric_limits<int>::max();
    return {
        .NameHead = name.size() > 1 ? name.front() : "",
        .Name = name.back(),
        .Price = isForSale ? MoneyFormatter::Format(static_cast<int>(price), style)
                           : UiStrings::Get("base:uistring:item.unavailable"),
        .Shadowed = kind.InventorySlots == ShopCellLabel::BulkySlots, // the text stands on the picture
    };
}

GoodsLook ShopErrand::LookOf(const RuntimeContainer& shown) const
{
    constexpr int pageIcon = 103;
    // Other containers, such as a member's pack, keep the usual look.
    if (&shown != Container.get())
        return PackErrand::LookOf(shown);
    // The enhanced shelf scrolls and so starts at item 0, while the old one starts at the first
    // item of the fitted page. The label function holds its own shared pointer to the visit, so it
    // doesn't depend on the errand's lifetime.
    return {
        .Mode = InventoryLayoutMode::Shop,
        .UseIcon = ShopPaging::Pages(OfferedCount()) ? pageIcon : GoodsLook::NoButton,
        .Scrolls = IsEnhanced,
        .FirstItem = IsEnhanced ? 0 : ShopPaging::FirstItem(Page()),
        .Chapter = ChapterNow(),
        .TextOf = [visit = _visit, style = IsEnhanced ? CurrencyStyle::Abbreviated : CurrencyStyle::GoldAndSilver](
                      const RuntimeItem& item, const ObjectInfo& kind) { return TextOf(*visit, item, kind, style); },
    };
}

bool ShopErrand::ClickUse(PackView& pack)
{
    using enum ShopPaging::Turn;
    // These are the conditions under which LookOf shows no page button.
    if (pack.Shown() != Container || !ShopPaging::Pages(OfferedCount()))
        return false;
    // A scrolling shelf keeps its own position, so the stored page stays untouched.
    if (ShelfScroller* const shelf = pack.Grid().Scroller()) {
        shelf->Page();
        return true;
    }
    const GameKeys& keys = *pack.Tools().Keys;
    // The right key is tested before the general one, so it wins where both report true.
    _page = ShopPaging::Turned(Page(), OfferedCount(), keys.RightShift() ? First : keys.Shift() ? Previous : Next);
    pack.Redraw();
    return true;
}

int ShopErrand::TakerOf(const PackView& pack, const RuntimeItem& item) const
{
    if (pack.Shown() != Container)
        return -1;
    // Room is measured for the item as it will arrive, which may differ from the one on the shelf.
    const RuntimeItem delivered = ShopPurchase::Delivered(item);
    for (int member = 0; pack.CharacterOf(member) >= 0; member++) {
        const RuntimeContainerPtr goods = pack.PackOf(member);
        if (goods && InventoryTransfer::HasRoomFor(*goods, delivered, *_session->Containers.ObjectInfo()))
            return member;
    }
    // With no room in any pack the first member is still named. The purchase then goes ahead to
    // ShopDeals, which knows about the key ring and drinks, and tells the player if there really
    // is no room.
    return 0;
}

Task<> ShopErrand::BuyAsync(PackView& pack, ItemDrop drop, int member)
{
    // The references in this function stay valid because the coroutine waits for the whole deal,
    // which keeps its parameters alive.
    co_await DealAsync(pack, [&, this]() -> Task<> {
        const ShopDeals::Customer customer{pack.CharacterOf(member), pack.PackOf(member),
                                           [&](int count) { return pack.AskHowManyAsync(count, true, true); }};
        const Deal deal = co_await ShopDeals::BuyAsync(ToolsOf(pack), _visit, drop.Item, customer);
        if (!deal)
            co_return;
        const ObjectInfo& kind = pack.KindOf(*deal.Item);
        // A drink is heard to its end before the picture flies. A sound id of 0 means that there
        // is nothing to play.
        if (ShopPurchase::IsCounterDrink(deal.Item->ObjectId) && kind.SoundId != 0)
            co_await pack.Tools().Old.Sound->CueAndWaitAsync(kind.SoundId, kind.SoundRepeat);
        pack.Fly(*deal.Item, drop.FliesFrom, PackPlace::FirstMember + member, ItemDropFlight::ShopSoundId);
    });
}

Task<> ShopErrand::SellAsync(PackView& pack, ItemDrop drop)
{
    co_await DealAsync(pack, [&, this]() -> Task<> {
        // Asked before the shop is, so the shopkeeper never bids for an item that may not leave
        // its pack.
        if (const auto refusal =
                InventoryTransfer::LeavingRefusal(*drop.From, *drop.Item, RuleContexts::ForTransfer(*_session))) {
            co_await ItemMoves::ExplainAsync(pack, *refusal);
            co_return;
        }
        // AskForWhom stays empty, as only a purchase uses it.
        const ShopDeals::Customer customer{pack.CharacterOf(pack.OwnerOf(drop.From)), drop.From};
        if (const Deal deal = co_await ShopDeals::SellAsync(ToolsOf(pack), _visit, drop.Item, customer))
            pack.Fly(*deal.Item, drop.FliesFrom, PackPlace::Window, ItemDropFlight::ShopSoundId);
    });
}

} // namespace Quillmere
