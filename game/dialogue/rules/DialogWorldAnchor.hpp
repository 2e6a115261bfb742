#pragma once

#include "game/records/LayoutHint.hpp"

namespace Quillmere::DialogWorldAnchor {

// The area that panels don't leave, on a screen of 1600 x 1200 pixels.
inline constexpr float MinLeft = 70, MaxRight = 1530;
inline constexpr float MinTop = 72, MaxBottom = 666;

/// Centres a panel on a thing that the screen shows at the anchor. None when the panel's area isn't given in pixels.
std::optional<LayoutHint> Place(const LayoutHint& area, float anchorX, float anchorY);

} // namespace Quillmere::DialogWorldAnchor
