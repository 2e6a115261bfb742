#pragma once

#include "game/records/screens/InventoryLayout.hpp"

#include "engine/base/Geometry.hpp"

namespace Quillmere {

/// Where things stand on the inventory screen, in pixels of 1600 x 1200. Mods can change the layout: a grid without
/// cells is replaced by the usual one, and a huge one is cut.
struct PackLayout {
    struct Grid {
        Vec2 Corner, Cell;
        int Columns = 0;
        int Rows = 0;

        Vec2 Size() const { return {Cell.x * static_cast<float>(Columns), Cell.y * static_cast<float>(Rows)}; }
    };

    /// Percentages in `authored` are parts of the stage's size.
    PackLayout(const InventoryLayout& authored, Vec2 stage);

    const InventoryLayout Authored; // the layout, with its percentages turned into pixels
    const Vec2 Stage;
    Grid Goods, Shelf;
    float MemberShift = 0;          // how far a member's goods are moved right, for his worn items
    float LootMiddle = 0;           // the middle of a container's goods, from the top
    Rect WornBox, PackBox, FullBox; // dark boxes behind worn items, the rest of a pack, and a container or shop
    float ShelfNameOffset = 0;      // how far a name stands above its price
};

} // namespace Quillmere
