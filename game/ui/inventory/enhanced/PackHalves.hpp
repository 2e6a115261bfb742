#pragma once

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/look/ItemGrid.hpp"

namespace Quillmere {

namespace Ui {
class Label;
}

/// Draws a container and a member's pack side by side, with cells of equal size.
class PackHalves {
public:
    struct Side {
        ItemGrid* Grid = nullptr;
        const RuntimeContainer* Goods = nullptr;
        GoodsLook Look;
    };
    void Draw(Ui::Element& stage, const PackLayout& layout, const ObjectInfoSet& kinds, const Side& loot,
              const Side& pack);
    void Clear();

    // Null until Draw(), and after Clear()
    const Ui::ElementPtr& Loot() const { return _loot.Box; }
    const Ui::ElementPtr& Pack() const { return _pack.Box; }

private:
    struct Half {
        Ui::ElementPtr Box, Content;
    };
    static void Show(Half& half, Ui::Element& stage, const PackLayout& layout);

    Half _loot, _pack;
    std::shared_ptr<Ui::Label> _count;
};

} // namespace Quillmere
