#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere::ScreenPart {

/// Shows a part of a full-screen picture in its place, behind everything else. `part` is in canonical pixels.
void Lay(Ui::Element& stage, const Sprite& screen, const Rect& part);

} // namespace Quillmere::ScreenPart
