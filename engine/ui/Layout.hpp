#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

struct Moved {
    ElementPtr element;
    Rect before; // the border box that the element had until now; all 0 the first time
};

/// Gives every element below the root its place, as CSS flexbox does, and sends no events. What has not changed and
/// gets the same room as before is not looked at. The result is the elements whose border or content box has changed,
/// parents first.
std::vector<Moved> LayOut(Element& root, Vec2 size);

} // namespace Quillmere::Ui
