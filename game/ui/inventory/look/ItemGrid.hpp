#pragma once

#include "game/ui/inventory/look/GoodsLook.hpp"
#include "game/ui/inventory/look/ItemPacking.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"
#include "game/ui/inventory/look/ShelfScroller.hpp"

namespace Quillmere {

class GameFontText;

/// Draws the goods of a container into an element, a cell for each, and knows which is which. When there are more than
/// the grid has room for, it scrolls.
class ItemGrid {
public:
    /// `cellName` is what the names of its cells begin with.
    ItemGrid(std::shared_ptr<ItemPictures> pictures, std::shared_ptr<GameFontText> letters,
             std::string cellName = "item_slot_");
    ItemGrid(const ItemGrid&) = delete;
    ~ItemGrid();

    struct Cell {
        RuntimeItemPtr Item;
        Ui::ElementPtr Box; // its class "item-cell--selected" is for whoever selects
    };

    /// In place of what it has drawn before.
    void Draw(Ui::Element& on, const RuntimeContainer& goods, const ObjectInfoSet& kinds, const PackLayout& layout,
              const GoodsLook& look);
    void Clear();

    const std::vector<Cell>& Cells() const { return _cells; }
    // Null when there is none
    const Cell* CellOf(const RuntimeItemPtr& item) const;
    const Cell* CellAt(Vec2 panel) const;
    ShelfScroller* Scroller() const { return _scroller.get(); }
    /// The squares, with what a member wears. Without squares it has no size.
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
    float _scrolled = 0; // as far as what was drawn last with a scroller
};

} // namespace Quillmere
