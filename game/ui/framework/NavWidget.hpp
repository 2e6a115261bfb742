#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

/// Something on a screen that keys can choose, such as a button.
struct NavWidget {
    Ui::ElementPtr Element;              // null: keys can't reach it
    std::string Label;                   // on some screens its first letter is the hotkey
    std::function<Rect()> CanonicalRect; // in pixels of 1600 x 1200
    std::function<void()> Primary, Secondary;
    int ActionId = -1;      // from the old template, where it is also the hotkey's scancode
    bool IsForKeys = false; // clicks go to what lies beneath

    Vec2 Center() const
    {
        const Rect rect = CanonicalRect();
        return {rect.x + rect.width / 2, rect.y + rect.height / 2};
    }
};

inline void SetInteractive(const std::vector<NavWidget>& widgets, bool isOn)
{
    for (const NavWidget& widget : widgets) {
        if (!widget.Element)
            continue;
        widget.Element->SetFocusable(isOn);
        widget.Element->SetPicking(isOn && !widget.IsForKeys ? Ui::Picking::Position : Ui::Picking::Ignore);
    }
}

} // namespace Quillmere
