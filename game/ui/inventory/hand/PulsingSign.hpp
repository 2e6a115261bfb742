#pragma once

#include "game/records/PaletteResource.hpp"
#include "game/records/screens/InventoryLayout.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere {

/// Shows where a dragged item would go.
class PulsingSign {
public:
    /// Without a palette the borders are red.
    PulsingSign(std::shared_ptr<ItemPictures> pictures, std::shared_ptr<const PaletteResource> palette,
                const InventoryLayout& layout)
        : _pictures(std::move(pictures)), _palette(std::move(palette)), _layout(layout)
    {
    }
    PulsingSign(const PulsingSign&) = delete;
    ~PulsingSign() { Show({}); }

    /// Takes the place of the sign before.
    void Show(const DropSign& sign);

    /// For a portrait.
    static std::string RingPicture(int frame);
    /// A border around the place to which it is added. It has no colour yet.
    static Ui::ElementPtr MakeBorder(std::string name, const InventoryLayout& layout);

private:
    void Pulse();

    const std::shared_ptr<ItemPictures> _pictures;
    const std::shared_ptr<const PaletteResource> _palette;
    const InventoryLayout _layout;
    DropSign _sign;
    Ui::ElementPtr _shown;
    std::size_t _phase = 0;
};

} // namespace Quillmere
