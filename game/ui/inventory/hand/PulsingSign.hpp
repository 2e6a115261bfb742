#pragma once

#include "game/records/PaletteResource.hpp"
#include "game/records/screens/InventoryLayout.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere {

/// Pulses around the place that would take the dragged item.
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

    /// Replaces the earlier sign. An empty one only removes it.
    void Show(const DropSign& sign);

    /// Shows a picture of the ring around portraits. Like the head, it fits its place.
    static void ShowRing(ItemPictures& pictures, Ui::Element& on, int frame);
    /// Makes a border along the edges of its parent element. It is transparent until the caller sets a colour.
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
