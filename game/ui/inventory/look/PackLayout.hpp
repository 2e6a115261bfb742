#pragma once

#include "game/records/screens/InventoryLayout.hpp"

#include "engine/base/Geometry.hpp"

namespace Quillmere {

/// Where things stand on the screen of packs, in plain canonical numbers.
///
/// A layout may come from a mod: a grid that can't hold anything is replaced by the usual one, and one of millions of
/// cells is cut.
struct PackLayout {
    struct Grid {
        Vec2 Corner, Cell;
        int Columns = 0;
        int Rows = 0;

        Vec2 Size() const { return {Cell.x * static_cast<float>(Columns), Cell.y * static_cast<float>(Rows)}; }
    };

    /// Percentages count of the stage.
    PackLayout(const InventoryLayout& authored, Vec2 stage);

    const InventoryLayout Authored; // its places in pixels
    const Vec2 Stage;
    Grid Goods, Shelf;
    float MemberShift = 0;          // to the right, beside what a member wears
    float LootMiddle = 0;           // the height at which the goods of a container are centred
    Rect WornBox, PackBox, FullBox; // the black grounds: of a member's pack two, else one
    float ShelfNameOffset = 0;      // of a shelf's names, above their prices

    /// The cell of a thing that takes so many slots.
    Vec2 SizeOf(int inventorySlots) const;
};

} // namespace Quillmere
