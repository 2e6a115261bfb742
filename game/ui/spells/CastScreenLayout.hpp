#pragma once

#include "engine/base/Geometry.hpp"

/// Positions on the casting screen, in pixels of 1600 x 1200.
namespace Quillmere {

/// The frame around the caster's portrait.
namespace CastCasterHighlight {

inline constexpr int Icon = 6; // in CastFiles::Icons

constexpr Rect SlotRect(int slot)
{
    return {75 + 280 * static_cast<float>(slot), 852, 280, 270};
}

} // namespace CastCasterHighlight

/// The part of the screen that opens with a wipe from its middle.
namespace CastOpenWipe {

inline constexpr Rect CanonicalRect{65, 66, 1480, 612};
inline constexpr float Seconds = 48 / 236.6845f; // 48 steps of the old game's timer

} // namespace CastOpenWipe

namespace SpellSymbolDisplay {

inline constexpr int HalfLineBoxCanonical = 30;

/// The top left corner of a spell's sign. The node is the sign's middle.
constexpr Vec2 GlyphOrigin(int nodeX, int nodeY, int glyphWidth)
{
    return {static_cast<float>(nodeX - glyphWidth / 2), static_cast<float>(nodeY - HalfLineBoxCanonical)};
}

} // namespace SpellSymbolDisplay

} // namespace Quillmere
