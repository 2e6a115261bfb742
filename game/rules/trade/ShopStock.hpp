#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// A shop never runs out of its own goods. A thing that the party sold to it can be bought back once.
namespace Quillmere::ShopStock {

enum class SellResult { Sold, NotInterested, NoRoom };

/// Each kind has a first chapter in which shops have it. What the party has sold it can always buy back.
inline bool IsOffered(const RuntimeItem& item, const ObjectInfo& kind, int chapter)
{
    return chapter >= kind.ChapterNumber || item.Has(ItemFlags::SoldByParty);
}

bool RunsAnInn(const RuntimeContainer& shop);

/// Where the shop puts a thing that it buys: behind all others. On a full shelf, it replaces the dearest thing that the
/// party has sold.
struct Slot {
    int Index = -1;     // -1: there is no room
    bool IsNew = false; // false: the thing at Index is replaced

    bool operator==(const Slot&) const = default;
};
Slot SelectSellSlot(const RuntimeContainer& shop, const ObjectInfoSet& objects);

/// What would happen if the party sold the item.
SellResult Consider(const RuntimeContainer& shop, const RuntimeItem& item, const ObjectInfoSet& objects,
                    int shopCategories);
/// Nothing changes unless the item is sold. NotInterested also when the seller doesn't have it any more.
SellResult Sell(RuntimeContainer& shop, RuntimeContainer& seller, const RuntimeItemPtr& item,
                const ObjectInfoSet& objects, int shopCategories, std::int64_t price, int& partyGold);

/// Sells an item of the shop. The buyer gets `delivered`, such as one ration for a day's food. False for goods that
/// aren't for sale, too little money or a full pack. With `restoreBuybackBug`, a thing that the party buys back stays
/// on the shelf, too.
bool Buy(RuntimeContainer& shop, RuntimeContainer& buyer, const RuntimeItemPtr& item, const ObjectInfoSet& objects,
         std::int64_t price, int& partyGold, const RuntimeItem& delivered, bool restoreBuybackBug);

} // namespace Quillmere::ShopStock
