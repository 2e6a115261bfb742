/*
 * Sorts a container's items in place and merges stacks. Each item of a known kind gets a Place of
 * four numbers, compared from left to right, with one rule for shops and another for other
 * containers. Consolidate sorts first, because MergeNeighbours sees only adjacent items, and again
 * after each round until nothing merges. Neither Sort nor Consolidate calls Changed(); their
 * result tells the caller whether anything moved or merged.
 */
#include "game/rules/items/InventoryOrder.hpp"

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/trade/ShopStock.hpp"

namespace Quillmere::InventoryOrder {

namespace {

/// Items with a smaller place stand first.
using Place = std::array<int, 4>;

Place PlaceInShop(const RuntimeItem& item, const ObjectInfo& kind, int chapter)
{
    // False sorts before true: goods on offer come first, then the shop's own before those sold by
    // the party.
    return {!ShopStock::IsOffered(item, kind, chapter), item.Has(ItemFlags::SoldByParty), item.ObjectId, item.Variable};
}

Place PlaceOutside(const RuntimeItem& item, const ObjectInfo& kind, bool wornFirst)
{
    const bool worn = wornFirst && item.Has(ItemFlags::Equipped);
    // Negative numbers put larger values first: an item of 4 slots gets -4 and stands before one
    // of 1 slot. The condition of degradable items is left out, so it doesn't reorder them.
    return {
        worn ? -static_cast<int>(kind.ObjectType) : 0,
        -std::max(kind.InventorySlots, 1),
        item.ObjectId,
        kind.Has(ObjectFlags::Degradable) ? 0 : item.Variable,
    };
}

/// Merges each stack with the next one of its kind, once. A shop's own goods stay as they are sold.
bool MergeNeighbours(std::vector<RuntimeItemPtr>& items, const ObjectInfoSet& objects, bool isShop)
{
    bool merged = false;
    for (std::size_t i = 1; i < items.size(); i++) {
        RuntimeItem& first = *items[i - 1];
        RuntimeItem& second = *items[i];
        const ObjectInfo& kind = objects.KindOf(first.ObjectId);
        // A full stack is left alone. Otherwise 7 and 20 of at most 20 would become 7 and 20
        // again, and Consolidate would never end.
        if (first.ObjectId != second.ObjectId || !kind.Has(ObjectFlags::Stackable) ||
            std::max(first.Variable, second.Variable) >= kind.MaxAmount ||
            (isShop && first.Has(ItemFlags::SoldByParty) != second.Has(ItemFlags::SoldByParty)))
            continue;
        const int sum = std::max<int>(first.Variable, 1) + std::max<int>(second.Variable, 1); // a 0 counts as one
        // 15 and 12 of at most 20 become 7 and 20, with the smaller stack first, as the sort wants
        // them.
        if (sum > kind.MaxAmount) {
            first.Variable = static_cast<std::uint8_t>(sum - kind.MaxAmount);
            second.Variable = static_cast<std::uint8_t>(kind.MaxAmount);
        } else {
            first.Variable = static_cast<std::uint8_t>(sum);
            first.ItemFlags = first.ItemFlags | (second.ItemFlags & ItemFlags::Lit); // a lit torch stays lit
            // The last item fills the gap, which can break the order, so a new sort must follow.
            items[i] = items.back();
            items.pop_back();
        }
        merged = true;
    }
    return merged;
}

} // namespace

bool Sort(RuntimeContainer& container, const ObjectInfoSet& objects, std::optional<int> shopChapter)
{
    const auto belongsAfter = [&](const RuntimeItem& a, const RuntimeItem& b) {
        const ObjectInfo* kindA = objects.GetById(a.ObjectId);
        const ObjectInfo* kindB = objects.GetById(b.ObjectId);
        if (!kindA || !kindB)
            return false;
        if (shopChapter)
            return PlaceInShop(b, *kindB, *shopChapter) < PlaceInShop(a, *kindA, *shopChapter);
        return PlaceOutside(b, *kindB, container.IsPack()) < PlaceOutside(a, *kindA, container.IsPack());
    };
    // Items of no known kind keep their places, and others don't pass them: the library's sorts need a full order.
    bool moved = false;
    // Passes repeat until one swaps nothing. Items with equal places never swap, so they keep
    // their order and the loop ends.
    for (bool again = true; again;) {
        again = false;
        for (std::size_t i = 1; i < container.Items.size(); i++) {
            if (!belongsAfter(*container.Items[i - 1], *container.Items[i]))
                continue;
            std::swap(container.Items[i - 1], container.Items[i]);
            again = moved = true;
        }
    }
    return moved;
}

bool Consolidate(RuntimeContainer& container, const ObjectInfoSet& objects, std::optional<int> shopChapter)
{
    bool changed = Sort(container, objects, shopChapter);
    while (MergeNeighbours(container.Items, objects, shopChapter.has_value())) {
        changed = true;
        Sort(container, objects, shopChapter);
    }
    return changed;
}

} // namespace Quillmere::InventoryOrder
