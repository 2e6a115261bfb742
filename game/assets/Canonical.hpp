#pragma once

#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

/// The size of the stage for old screens, 1600 x 1200: each pixel of the old 320 x 200 is 5 wide and 6 high there.
/// Pages of books are 1280 x 960.
namespace Canonical {
inline constexpr int Width = AspectCorrection::CanonicalWidth;
inline constexpr int Height = AspectCorrection::CanonicalHeight;
inline constexpr int BookWidth = AspectCorrection::BookWidth;
inline constexpr int BookHeight = AspectCorrection::BookHeight;
} // namespace Canonical

} // namespace Quillmere
