#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

struct Sprite;

/// The parchment behind a page, as large as the stage.
namespace Parchment {

Ui::ElementPtr Lay(Ui::Element& page, const Sprite& parchment, Vec2 stage);

/// With a hole, and an edge around it. The hole shows what the view of the world shows there, or else what lies below
/// the page.
Ui::ElementPtr LayAround(Ui::Element& page, const Sprite& parchment, Vec2 stage, const Rect& hole, const Rgba& edge,
                         const Ui::ElementPtr& worldView);

/// In two corners of the page.
void AddVines(Ui::Element& page, const Sprite& vine);

} // namespace Parchment

} // namespace Quillmere
