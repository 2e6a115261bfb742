/*
 * Marks the place that would take a dragged item, with a ring picture or a coloured border added
 * to the target element. Show swaps the mark and starts a timer on it, and each tick lets Pulse
 * move to the next picture or colour.
 */
#include "game/ui/inventory/hand/PulsingSign.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"

namespace Quillmere {

void PulsingSign::ShowRing(ItemPictures& pictures, Ui::Element& on, int frame)
{
    pictures.Show(on, fmt::format("HEADS.BMX#{}", frame),
                  [](Ui::Element& ring, const Sprite& picture) { ring.Style().BackgroundImage(Ui::Picture(picture)); });
}

Ui::ElementPtr PulsingSign::MakeBorder(std::string name, const InventoryLayout& layout)
{
    const Ui::Length x = Ui::Px(layout.ContainerBorderWidthX), y = Ui::Px(layout.ContainerBorderWidthY);
    const Ui::ElementPtr border = Ui::Box("pack-border", std::move(name));
    border->Style().BorderLeftWidth(x).BorderTopWidth(y).BorderRightWidth(x).BorderBottomWidth(y);
    return border;
}

void PulsingSign::Show(const DropSign& sign)
{
    // PackHand calls this on every move of a drag; without the early return the mark and its timer
    // would be rebuilt each time.
    if (std::exchange(_sign, sign) == sign)
        return;
    if (const Ui::ElementPtr before = std::exchange(_shown, nullptr))
        before->Remove();
    if (!sign.On)
        return;
    const bool isRing = sign.Look == DropSign::Ring;
    _shown = isRing ? Ui::Box("pack-ring", "hover_circle") : MakeBorder("drop_border", _layout);
    sign.On->Add(_shown);
    _shown->Every(std::chrono::milliseconds(std::lround(ItemDropFlight::StepSeconds * 1000)), [this] { Pulse(); });
    // A new border is transparent, so it gets its first colour now.
    Pulse();
}

void PulsingSign::Pulse()
{
    constexpr int rings[] = {8, 9, 10, 11, 10, 9};
    constexpr std::span pens = InventoryDragGesture::PortraitPulsePens;
    // Both looks share the index, which wraps from 5 to 0, so pens needs at least six entries.
    _phase = (_phase + 1) % std::size(rings);
    if (_sign.Look == DropSign::Ring)
        return ShowRing(*_pictures, *_shown, rings[_phase]);
    constexpr Rgba red{124 / 255.f, 16 / 255.f, 8 / 255.f, 1};
    const Rgba color = PaletteColors::ResolvePen(_palette.get(), pens[_phase], red);
    _shown->Style().BorderColor(color);
}

} // namespace Quillmere
