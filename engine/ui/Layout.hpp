#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

struct Moved {
    ElementPtr element;
    Rect before; // its box the last time that it was here; all 0 the first time
};

/// Gives every element below the root its place, as CSS flexbox does, and sends no events. What has not changed and
/// gets the same room as before is not looked at.
///
/// Gives those whose border or content box is another than the last time, parents first.
std::vector<Moved> LayOut(Element& root, Vec2 size);

} // namespace Quillmere::Ui
