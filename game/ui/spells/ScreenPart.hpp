#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere::ScreenPart {

/// Shows a part of an old screen in its old place, behind all that stands on the stage. Lengths are canonical.
void Lay(Ui::Element& stage, const Sprite& screen, const Rect& part);

} // namespace Quillmere::ScreenPart
