#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

/// A place on a screen that keys can reach.
struct NavWidget {
    Ui::ElementPtr Element;              // null: there is nothing to see
    std::string Label;                   // its first letter may be its key
    std::function<Rect()> CanonicalRect; // where it is now
    std::function<void()> Primary, Secondary;
    int ActionId = -1;      // of an old template: also the code of the place's key
    bool IsForKeys = false; // pointers find what lies beneath

    Vec2 Center() const
    {
        const Rect rect = CanonicalRect();
        return {rect.x + rect.width / 2, rect.y + rect.height / 2};
    }
};

/// Lets keys and pointers reach these places, or not.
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
