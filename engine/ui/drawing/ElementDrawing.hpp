#pragma once

#include "engine/ui/Element.hpp"
#include "engine/ui/drawing/DrawList.hpp"

namespace Quillmere::Ui {

/// Draws an element as it was laid out last, with its children. `around` leads from its parent's space to pixels.
void DrawElement(DrawList&, const Element&, const Transform& around);

} // namespace Quillmere::Ui
