#pragma once

#include "game/records/PaletteResource.hpp"
#include "game/records/screens/InventoryLayout.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere {

/// Tells whoever drags an item where it would go.
class PulsingSign {
public:
    /// The borders take their colours from the palette, which may be absent.
    PulsingSign(std::shared_ptr<ItemPictures> pictures, std::shared_ptr<const PaletteResource> palette,
                const InventoryLayout& layout)
        : _pictures(std::move(pictures)), _palette(std::move(palette)), _layout(layout)
    {
    }
    PulsingSign(const PulsingSign&) = delete;
    ~PulsingSign() { Show({}); }

    /// In place of the last one.
    void Show(const DropSign& sign);

    /// That of whoever is meant: one of the frames of the heads.
    static std::string RingPicture(int frame);
    /// Covers the place that it is added to. It has no colour yet.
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
