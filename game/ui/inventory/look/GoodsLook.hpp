#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <limits>

namespace Quillmere {

/// How goods are laid out: a container alone, a pack beside what its owner wears, or a page of a shop's shelf.
enum class InventoryLayoutMode { Loot, Member, Shop };

/// What stands in one place of a shelf.
struct ShopCellText {
    std::string NameHead; // may be empty
    std::string Name;
    std::string Price;
    bool Shadowed = false;
};

struct GoodsLook {
    InventoryLayoutMode Mode{};
    std::optional<int> UseIcon = -1; // of the button that uses things: -1 for none, unset for its own
    bool HasSquares = false;         // free cells show, too, and the grid grows until all goods lie in it
    // Of a shop
    bool Scrolls = false;                          // the whole shelf is one strip
    int FirstItem = 0;                             // on the page
    int Chapter = std::numeric_limits<int>::max(); // what comes later isn't offered yet
    std::function<ShopCellText(const RuntimeItem&, const ObjectInfo&)> TextOf;
};

} // namespace Quillmere
