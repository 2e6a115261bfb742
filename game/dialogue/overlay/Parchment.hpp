#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class WorldViewport;
struct Sprite;

namespace Parchment {

Ui::ElementPtr Lay(Ui::Element& page, const Sprite& parchment, Vec2 stage);

/// As Lay, but with a hole where the old screen shows the world. The hole shows `worldView` or, when that is null, what
/// lies beneath the page.
Ui::ElementPtr LayAround(Ui::Element& page, const Sprite& parchment, Vec2 stage,
                         const std::shared_ptr<const WorldViewport>& viewport, const Rgba& edge,
                         const Ui::ElementPtr& worldView);

void AddVines(Ui::Element& page, const Sprite& vine);

} // namespace Parchment

} // namespace Quillmere
