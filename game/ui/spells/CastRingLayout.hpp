#pragma once

#include "game/records/spells/Spells.hpp"

#include <functional>
#include <span>

/// The ring on which the player picks how much power goes into a spell: the position n stands for n + 1. Every fifth
/// one is an anchor and looks different. -1 stands for no position.
namespace Quillmere::CastRingLayout {

inline constexpr int PositionCount = CastRing::PositionCount;
inline constexpr int PositionsPerCategory = 5;
inline constexpr int CanonicalHitBoxWidth = 50;
inline constexpr int CanonicalHitBoxHeight = 60;
inline constexpr int TouchReach = 160; // in canonical pixels

// The pictures of a position
inline constexpr const char* IconSet = "CASTFACE.BMX";
inline constexpr int SliderFilledIcon = 1; // power that the caster has
inline constexpr int SliderRingIcon = 2;
inline constexpr int AnchorIconOffset = 2;
inline constexpr int SliderHoverIcon = 5;
inline constexpr int ChosenIcon = 7; // power that would be given; the old ring has no picture for it
inline constexpr int IconDrawOffsetX = -5;
inline constexpr int IconDrawOffsetY = -6;

constexpr bool IsAnchor(int position)
{
    return (position + 1) % PositionsPerCategory == 0;
}
/// Positions up to an anchor, with it, are one category.
constexpr int CategoryOf(int position)
{
    return position / PositionsPerCategory;
}
constexpr int AnchorPositionOf(int category)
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

// When a spell is chosen the ring empties from its end and fills up to the power that the caster has.

constexpr int FillFrameCount(int maximumPower)
{
    return std::max(0, maximumPower) + PositionCount - 1;
}
int FillIconAt(int frame, int position, int minimumPower);

// Under the cursor, among the positions from minIndex to maxIndex

int PositionAt(std::span<const RingPosition> positions, int cursorX, int cursorY, int minIndex, int maxIndex);
/// For fingers, which cover more than they hit. The later one of two equally near positions wins.
int NearestPositionInBand(std::span<const RingPosition> positions, int x, int y, int minIndex, int maxIndex);
int SymbolAt(std::span<const SpellSymbolNode> symbols, int cursorX, int cursorY);

} // namespace Quillmere::CastRingLayout
