#pragma once

#include "engine/base/Geometry.hpp"

/// Where things stand on the screen for casting, in canonical pixels.
namespace Quillmere {

/// Round the portrait of whoever casts.
namespace CastCasterHighlight {

inline constexpr const char* SpriteKey = "CASTFACE.BMX#6";

constexpr Rect SlotRect(int slot)
{
    return {75 + 280 * static_cast<float>(slot), 852, 280, 270};
}

} // namespace CastCasterHighlight

/// The screen opens from its middle.
namespace CastOpenWipe {

inline constexpr Rect CanonicalRect{65, 66, 1480, 612};
inline constexpr int StepCount = 49;
inline constexpr double TicksPerSecond = 236.6845; // a step each

struct Band {
    int Left = 0;
    int Width = 0;

    bool operator==(const Band&) const = default;
};

constexpr Band RevealedBand(int step)
{
    return step < StepCount ? Band{805 - 15 * step, 30 * step} : Band{65, 1480};
}

} // namespace CastOpenWipe

namespace SpellSymbolDisplay {

inline constexpr int HalfLineBoxCanonical = 30;
inline constexpr int FadePasses = 7;
inline constexpr int FadePassTicks = 7;

/// The top left corner of a spell's sign that stands in the middle of its node.
constexpr Vec2 GlyphOrigin(int nodeX, int nodeY, int glyphWidth)
{
    return {static_cast<float>(nodeX - glyphWidth / 2), static_cast<float>(nodeY - HalfLineBoxCanonical)};
}

} // namespace SpellSymbolDisplay

} // namespace Quillmere
