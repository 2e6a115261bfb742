#pragma once

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/look/ItemGrid.hpp"

namespace Quillmere {

namespace Ui {
class Label;
}

/// A container and a pack side by side, with cells of one size.
class PackHalves {
public:
    struct Side {
        ItemGrid* Grid = nullptr;
        const RuntimeContainer* Goods = nullptr;
        GoodsLook Look;
    };
    /// Both share the layout's full box by how wide their squares are.
    void Draw(Ui::Element& stage, const PackLayout& layout, const ObjectInfoSet& kinds, const Side& loot,
              const Side& pack);
    void Clear();

    // Null while they don't show
    const Ui::ElementPtr& Loot() const { return _loot.Box; }
    const Ui::ElementPtr& Pack() const { return _pack.Box; }

private:
    struct Half {
        Ui::ElementPtr Box, Goods; // the goods are scaled in the box
    };
    static void Show(Half& half, Ui::Element& stage, const PackLayout& layout);

    Half _loot, _pack;
    std::shared_ptr<Ui::Label> _count;
};

} // namespace Quillmere
