#pragma once

#include "game/records/LayoutHint.hpp"

namespace Quillmere::DialogWorldAnchor {

// Canonical pixels: panels stay within them.
inline constexpr float MinLeft = 70, MaxRight = 1530;
inline constexpr float MinTop = 72, MaxBottom = 666;

/// Moves a panel's middle to a thing in the world. None for a panel that isn't measured in pixels.
std::optional<LayoutHint> Place(const LayoutHint& area, float anchorX, float anchorY);

} // namespace Quillmere::DialogWorldAnchor
