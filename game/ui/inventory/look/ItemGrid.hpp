#pragma once

#include "game/ui/inventory/look/GoodsLook.hpp"
#include "game/ui/inventory/look/ItemPacking.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"
#include "game/ui/inventory/look/ShelfScroller.hpp"

namespace Quillmere {

class GameFontText;

/// Draws the goods of a container, each in its cell. The grid scrolls when not all have room.
class ItemGrid {
public:
    /// `cellName` is the beginning of the names of all cells.
    ItemGrid(std::shared_ptr<ItemPictures> pictures, std::shared_ptr<GameFontText> letters,
             std::string cellName = "item_slot_");
    ItemGrid(const ItemGrid&) = delete;
    ~ItemGrid();

    struct Cell {
        RuntimeItemPtr Item;
        Ui::ElementPtr Box;
    };

    /// Replaces what was drawn before.
    void Draw(Ui::Element& on, const RuntimeContainer& goods, const ObjectInfoSet& kinds, const PackLayout& layout,
              const GoodsLook& look);
    void Clear();

    const std::vector<Cell>& Cells() const { return _cells; }
    const Cell* CellOf(const RuntimeItemPtr& item) const;       // null when the item has no cell
    const Cell* CellAt(Vec2 panel) const;                       // takes a point of the panel; null beside the cells
    ShelfScroller* Scroller() const { return _scroller.get(); } // null when the grid doesn't scroll
    /// The area of the whole grid, with the places for worn items. Empty when GoodsLook::HasSquares is false.
    const Rect& Area() const { return _area; }
    /// Scrolls until the item is seen whole, and the edge of the next row.
    void Reveal(const RuntimeItemPtr& item) const;

private:
    void AddSquares(Ui::Element& worn, Ui::Element& others, Vec2 corner, const PackLayout::Grid& grid,
                    InventoryLayoutMode mode);
    Ui::ElementPtr AddHost(Ui::Element& on, std::string name, Vec2 corner, const PackLayout::Grid& grid);

    const std::shared_ptr<ItemPictures> _pictures;
    const std::shared_ptr<GameFontText> _letters;
    const std::string _cellName;
    std::vector<Ui::ElementPtr> _hosts;
    std::vector<Cell> _cells;
    std::unique_ptr<ShelfScroller> _scroller;
    Rect _area;
};

} // namespace Quillmere
