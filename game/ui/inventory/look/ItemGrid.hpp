#pragma once

#include "game/ui/inventory/look/GoodsLook.hpp"
#include "game/ui/inventory/look/ItemPacking.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"
#include "game/ui/inventory/look/ShelfScroller.hpp"

namespace Quillmere {

class GameFontText;

/// Draws the goods of a container into an element, a cell for each. It scrolls when it has no room for all.
class ItemGrid {
public:
    /// The names of all cells begin with `cellName`.
    ItemGrid(std::shared_ptr<ItemPictures> pictures, std::shared_ptr<GameFontText> letters,
             std::string cellName = "item_slot_");
    ItemGrid(const ItemGrid&) = delete;
    ~ItemGrid();

    struct Cell {
        RuntimeItemPtr Item;
        Ui::ElementPtr Box;
    };

    /// Takes the place of what was drawn before.
    void Draw(Ui::Element& on, const RuntimeContainer& goods, const ObjectInfoSet& kinds, const PackLayout& layout,
              const GoodsLook& look);
    void Clear();

    const std::vector<Cell>& Cells() const { return _cells; }
    // Null for none
    const Cell* CellOf(const RuntimeItemPtr& item) const;
    const Cell* CellAt(Vec2 panel) const;
    ShelfScroller* Scroller() const { return _scroller.get(); }
    /// Around the squares and what a member wears; empty without squares.
    const Rect& Squares() const { return _squares; }

private:
    void AddSquares(Ui::Element& host, Vec2 corner, const PackLayout::Grid& grid, InventoryLayoutMode mode);
    Ui::ElementPtr AddHost(Ui::Element& on, std::string name, Vec2 corner, const PackLayout::Grid& grid);

    const std::shared_ptr<ItemPictures> _pictures;
    const std::shared_ptr<GameFontText> _letters;
    const std::string _cellName;
    std::vector<Ui::ElementPtr> _hosts;
    std::vector<Cell> _cells;
    std::unique_ptr<ShelfScroller> _scroller;
    Rect _squares;
    float _scrolled = 0; // offset of the last scroller, for the next one
};

} // namespace Quillmere
