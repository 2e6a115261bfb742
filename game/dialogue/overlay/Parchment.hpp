#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

struct Sprite;

/// The parchment behind a page, as large as the stage.
namespace Parchment {

Ui::ElementPtr Lay(Ui::Element& page, const Sprite& parchment, Vec2 stage);

/// Leaves a hole with an edge. Through it one sees the view of the world, or what lies below the page if there is none.
Ui::ElementPtr LayAround(Ui::Element& page, const Sprite& parchment, Vec2 stage, const Rect& hole, const Rgba& edge,
                         const Ui::ElementPtr& worldView);

void AddVines(Ui::Element& page, const Sprite& vine);

} // namespace Parchment

} // namespace Quillmere
