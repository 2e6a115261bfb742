#pragma once

#include "engine/base/Geometry.hpp"
#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

namespace Ui {
class Element;
}

/// The space in which all old screens are laid out: 320 by 200 old pixels, each 5 wide and 6 high.
namespace Canonical {
inline constexpr int Width = AspectCorrection::CanonicalWidth;
inline constexpr int Height = AspectCorrection::CanonicalHeight;
inline constexpr int BookWidth = AspectCorrection::BookWidth;
inline constexpr int BookHeight = AspectCorrection::BookHeight;
} // namespace Canonical

namespace CanonicalConversion {

/// A device's position, which counts from the bottom left, as a place on the stage: the element that is laid out in
/// canonical size. Without a stage on a panel it is only turned over; before the first layout it is a place on the
/// panel.
Vec2 ScreenToCanonical(Vec2 screenPos, Vec2 screenSize, const Ui::Element* stage);

} // namespace CanonicalConversion

} // namespace Quillmere
