/*
 * Moves items between a shop's shelf and a party member's container, and moves the gold with them.
 * What the party sells is marked SoldByParty; the mark decides what may be pushed off a full shelf
 * and what leaves it when bought, while the shop's own goods stay in stock. Sell and Buy make all
 * their checks before the first change, so a refusal leaves both containers and the gold
 * untouched. The price comes from the caller.
 */
#include "game/rules/trade/ShopStock.hpp"

#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/items/InventoryOrder.hpp"
#include "game/rules/items/InventoryTransfer.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopPricing.hpp"

namespace Quillmere::ShopStock {

namespace {

/// Whether the item is still there. It may have been sold while the player thought about his answer.
bool Holds(const RuntimeContainer& container, const RuntimeItemPtr& item)
{
    // Compares pointers, not contents: an equal item in the same container doesn't count.
    return std::ranges::find(container.Items, item) != container.Items.end();
}

/// Removes a thing that the party buys back. The shop's own goods stay.
void TakeFromShelf(RuntimeContainer& shop, const RuntimeItemPtr& item, bool restoreBuybackBug)
{
    if (!item->Has(ItemFlags::SoldByParty))
        return;
    if (!restoreBuybackBug) {
        std::erase(shop.Items, item);
        return;
    }
    // Takes a copy, so the items on the shelf keep their flags while they are compared.
    const auto unworn = [](RuntimeItem any) {
        any.Clear(ItemFlags::Equipped);
        return any;
    };
    // Has to run before the mark is cleared below, while both items still carry it. The bought
    // item then stays on the shelf as the shop's own, and its twin goes instead, if there is one.
    const auto twin = std::ranges::find_if(
        shop.Items, [&](const RuntimeItemPtr& other) { return other != item && unworn(*other) == unworn(*item); });
    item->Clear(ItemFlags::SoldByParty);
    if (twin != shop.Items.end())
        shop.Items.erase(twin);
}

} // namespace

bool RunsAnInn(const RuntimeContainer& shop)
{
    // A container without shop data is no inn.
    return shop.Shop && shop.Shop->InnCostPerNight != 0;
}

Slot SelectSellSlot(const RuntimeContainer& shop, const ObjectInfoSet& objects)
{
    const int count = static_cast<int>(shop.Items.size());
    // While there is room, the slot is the one past the end, and the caller must append there.
    if (count < shop.Capacity)
        return {count, true};
    Slot dearest;
    int highestPrice = 0;
    for (int i = 0; i < count; i++) {
        const RuntimeItem& item = *shop.Items[i];
        // Only things the party sold may be replaced. If a full shelf has none, the index stays
        // below 0, which means no room.
        if (!item.Has(ItemFlags::SoldByParty))
            continue;
        const ObjectInfo* kind = objects.GetById(item.ObjectId);
        const int price = kind ? kind->Price : 0;
        // The first candidate is taken whatever its price, even 0. After that only a higher price
        // wins: of 30, 80 and 80, the first 80 is chosen.
        if (dearest.Index < 0 || price > highestPrice) {
            dearest.Index = i;
            highestPrice = price;
        }
    }
    return dearest;
}

SellResult Consider(const RuntimeContainer& shop, const RuntimeItem& item, const ObjectInfoSet& objects,
                    int shopCategories)
{
    const ObjectInfo* kind = objects.GetById(item.ObjectId);
    const bool inStock = std::ranges::any_of(
        shop.Items, [&](const RuntimeItemPtr& stocked) { return stocked->ObjectId == item.ObjectId; });
    // An item without a record counts as price 0 and no category, so it is bought only if the shop
    // already has one.
    if (!ShopPricing::WillBuy(kind ? kind->Price : 0, kind ? kind->ShopType : 0, shopCategories, inStock))
        return SellResult::NotInterested;
    return SelectSellSlot(shop, objects).Index < 0 ? SellResult::NoRoom : SellResult::Sold;
}

SellResult Sell(RuntimeContainer& shop, RuntimeContainer& seller, const RuntimeItemPtr& item,
                const ObjectInfoSet& objects, int shopCategories, std::int64_t price, int& partyGold)
{
    if (!Holds(seller, item))
        return SellResult::NotInterested;
    if (const SellResult result = Consider(shop, *item, objects, shopCategories); result != SellResult::Sold)
        return result;

    const Slot slot = SelectSellSlot(shop, objects);
    // The shelf gets a copy, so the marks set here don't touch the seller's item.
    auto sold = std::make_shared<RuntimeItem>(*item);
    sold->Set(ItemFlags::SoldByParty);
    sold->Clear(ItemFlags::Equipped | ItemFlags::Lit); // its next owner may wear another one
    if (slot.IsNew)
        shop.Items.push_back(std::move(sold));
    else
        shop.Items[slot.Index] = std::move(sold);
    shop.Changed();
    std::erase(seller.Items, item);
    seller.Changed();
    partyGold += static_cast<int>(price);
    return SellResult::Sold;
}

bool Buy(RuntimeContainer& shop, RuntimeContainer& buyer, const RuntimeItemPtr& item, const ObjectInfoSet& objects,
         std::int64_t price, int& partyGold, const RuntimeItem& delivered, bool restoreBuybackBug)
{
    // A negative price means not for sale. Room is checked for `delivered`, which can differ from
    // the item on the shelf, as with a day's food.
    if (!Holds(shop, item) || price < 0 || partyGold < price ||
        !InventoryTransfer::HasRoomFor(buyer, delivered, objects))
        return false;
    auto bought = std::make_shared<RuntimeItem>(delivered);
    bought->Clear(ItemFlags::Equipped | ItemFlags::Lit); // shelves of older saves hold what the party wore
    // Does nothing for the shop's own goods, which can be bought again and again.
    TakeFromShelf(shop, item, restoreBuybackBug);
    shop.Changed();
    buyer.Items.push_back(std::move(bought));
    InventoryOrder::Consolidate(buyer, objects);
    buyer.Changed();
    // The cast can't overflow, because the price was checked to be no more than the party's gold.
    partyGold -= static_cast<int>(price);
    return true;
}

} // namespace Quillmere::ShopStock
