#pragma once

#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

/// The space in which all old screens are laid out: 320 by 200 old pixels, each 5 wide and 6 high.
namespace Canonical {
inline constexpr int Width = AspectCorrection::CanonicalWidth;
inline constexpr int Height = AspectCorrection::CanonicalHeight;
inline constexpr int BookWidth = AspectCorrection::BookWidth;
inline constexpr int BookHeight = AspectCorrection::BookHeight;
} // namespace Canonical

} // namespace Quillmere
