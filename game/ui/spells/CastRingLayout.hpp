#pragma once

#include "game/records/spells/Spells.hpp"

#include <functional>
#include <span>

/// The ring on which the player chooses a spell's power. Position 0 stands for a power of 1, and so on; -1 is no
/// position. Every fifth position is an anchor, which looks different. Coordinates are in pixels of 1600 x 1200.
namespace Quillmere::CastRingLayout {

inline constexpr int PositionCount = CastRing::PositionCount;
inline constexpr int PositionsPerCategory = 5;
inline constexpr int CanonicalHitBoxWidth = 50;
inline constexpr int CanonicalHitBoxHeight = 60;
inline constexpr int TouchReach = 160; // how far a finger may be from a position

// Icons of a position: those from 1 to 5 are pictures of the set
inline constexpr const char* IconSet = "CASTFACE.BMX";
inline constexpr int RestingIcon = 0;      // while no spell is chosen. In the old look, the same as power out of reach
inline constexpr int SliderFilledIcon = 1; // power that the caster has
inline constexpr int SliderRingIcon = 2;
inline constexpr int AnchorIconOffset = 2;
inline constexpr int SliderHoverIcon = 5;
inline constexpr int ChosenIcon = 7; // power up to the pointer; only in the enhanced look
inline constexpr int IconDrawOffsetX = -5;
inline constexpr int IconDrawOffsetY = -6;

constexpr bool IsAnchor(int position)
{
    return (position + 1) % PositionsPerCategory == 0;
}
/// An anchor and the four positions before it are a category. Unused.
constexpr int CategoryOf(int position)
{
    return position / PositionsPerCategory;
}
constexpr int AnchorPositionOf(int category) // unused
{
    return category * PositionsPerCategory + PositionsPerCategory - 1;
}
constexpr int IconFor(int baseIcon, int position)
{
    return baseIcon + (IsAnchor(position) ? AnchorIconOffset : 0);
}

constexpr int PositionForPower(int power)
{
    return power - 1;
}
/// 0 when no position is hovered.
constexpr int PreviewPower(int hoveredPosition)
{
    return hoveredPosition < 0 ? 0 : hoveredPosition + 1;
}
constexpr bool IsInAffordableBand(int position, int minimumPower, int maximumPower)
{
    return position >= PositionForPower(minimumPower) && position < maximumPower;
}

// After the choice of a spell, the ring first empties from its end, then fills up to the power that the caster has.

constexpr int FillFrameCount(int maximumPower)
{
    return std::max(0, maximumPower) + PositionCount - 1;
}
int FillIconAt(int frame, int position, int minimumPower);

/// The position under the cursor, among those from `minIndex` to `maxIndex`.
int PositionAt(std::span<const RingPosition> positions, int cursorX, int cursorY, int minIndex, int maxIndex);
/// The position nearest to a finger.
int NearestPositionInBand(std::span<const RingPosition> positions, int x, int y, int minIndex, int maxIndex);
int SymbolAt(std::span<const SpellSymbolNode> symbols, int cursorX, int cursorY);

} // namespace Quillmere::CastRingLayout
