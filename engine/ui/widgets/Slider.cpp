/*
 * Turns a pointer's place on the groove into a value from 0 to 1. A primary press keeps the old
 * value, captures the pointer and jumps there; moves count only while that capture lasts. Handlers
 * run only when the value really changes, also when a lost capture puts the old one back.
 */
#include "engine/ui/widgets/Slider.hpp"

#include "engine/ui/drawing/DrawList.hpp"

namespace Quillmere::Ui {

Slider::Slider(std::string name) : Element(std::move(name))
{
    SetFocusable(true);
    On<PointerDown>([this](PointerDown& e) {
        if (e.button != PointerButton::Primary || !Enabled())
            return;
        _before = _value;
        Capture(e.pointer);
        Follow(e);
    });
    On<CaptureLost>([this](CaptureLost& e) {
        if (e.held.Has(PointerButton::Primary)) // another element has taken the pointer: the finger scrolls
            SetValue(_before);
    });
    On<PointerMove>([this](PointerMove& e) {
        if (HasCapture(e.pointer))
            Follow(e);
    });
}

void Slider::SetValue(float value)
{
    value = std::min(std::max(0.f, value), 1.f); // gives 0 for not-a-number
    if (std::exchange(_value, value) == value)
        return;
    LooksChanged();
    for (const auto& handler : std::vector(_handlers)) // a copy, for handlers may add others
        handler(value);
}

void Slider::OnChange(Handler<float> run)
{
    _handlers.push_back(std::move(run));
}

/// Puts the knob's middle under the pointer.
void Slider::Follow(const PointerEvent& e)
{
    const Rect groove = Content();
    // The knob is as wide as the groove is high, which leaves the rest as its way: on a groove of
    // 220 by 20 that starts at 0, x = 110 gives (110 - 10) / 200 = 0.5.
    const float way = groove.width - groove.height;
    if (way > 0)
        SetValue((e.Local(*this).x - groove.x - groove.height / 2) / way);
}

void Slider::Draw(DrawList& to) const
{
    const Rect groove = Content();
    const float size = groove.height;
    const Vec2 radius{size / 2, size / 2};
    to.Box({groove.x + _value * (groove.width - size), groove.y, size, size}, {radius, radius, radius, radius},
           Resolved().color);
}

} // namespace Quillmere::Ui
