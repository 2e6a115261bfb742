#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere::ScreenPart {

/// Shows `part` of a full-screen picture in its place, behind everything else. `part` is in pixels of 1600 x 1200.
void Lay(Ui::Element& stage, const Sprite& screen, const Rect& part);

} // namespace Quillmere::ScreenPart
