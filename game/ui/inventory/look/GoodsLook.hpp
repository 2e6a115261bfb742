#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <limits>

namespace Quillmere {

/// How goods are laid out: a container alone, a pack beside what its owner wears, or a page of a shop's shelf.
enum class InventoryLayoutMode { Loot, Member, Shop };

/// The text of an item on a shop's shelf.
struct ShopCellText {
    std::string NameHead; // the first line of a name that takes two; else empty
    std::string Name;
    std::string Price;
    bool Shadowed = false;
};

struct GoodsLook {
    static constexpr int NoButton = -1;

    InventoryLayoutMode Mode{};
    std::optional<int> UseIcon = NoButton; // picture of the use button; unset for the usual one
    bool HasSquares = false;               // draws free cells, too, and adds rows until all goods have room
    // Only for a shop
    bool Scrolls = false;                          // the shelf scrolls instead of having pages
    int FirstItem = 0;                             // the first item of the page
    int Chapter = std::numeric_limits<int>::max(); // items of later chapters aren't offered yet
    std::function<ShopCellText(const RuntimeItem&, const ObjectInfo&)> TextOf;

    bool HasUseButton() const { return UseIcon != NoButton; }
};

} // namespace Quillmere
