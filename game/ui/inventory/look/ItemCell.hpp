#pragma once

#include "game/ui/inventory/look/GoodsLook.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"

namespace Quillmere {

class GameFontText;
namespace Ui {
class Label;
}

/// Fills an item's cell: its picture, signs of poison and blessings, and the number or price.
class ItemCell {
public:
    ItemCell(ItemPictures& pictures, const GameFontText& letters, const PackLayout& layout)
        : _pictures(pictures), _letters(letters), _layout(layout)
    {
    }

    void Fill(const Ui::ElementPtr& cell, const RuntimeItem& item, const ObjectInfo& kind, bool isOnKeyRing) const;
    void FillOnShelf(const Ui::ElementPtr& cell, float height, const RuntimeItem& item, const ObjectInfo& kind,
                     const ShopCellText& text) const;

    /// The number beside an item: how many there are, how many uses are left, or its condition.
    struct Amount {
        std::string Text;          // empty for items without a number
        bool OnlySelected = false; // shows only while the item is selected

        bool operator==(const Amount&) const = default;
    };
    static Amount AmountOf(const RuntimeItem& item, const ObjectInfo& kind, bool isOnKeyRing);

private:
    void ShowStatus(const Ui::ElementPtr& cell, const RuntimeItem& item) const;
    std::shared_ptr<Ui::Label> AddText(const Ui::ElementPtr& cell, std::string_view part, std::string text) const;

    ItemPictures& _pictures;
    const GameFontText& _letters;
    const PackLayout& _layout;
};

} // namespace Quillmere
