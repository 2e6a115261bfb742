/*
 * Finds what a cursor or finger points at on the casting ring, and picks the icons while the ring
 * empties and fills. PositionAt and SymbolAt take the first box that is hit, whereas
 * NearestPositionInBand compares distances. These three return an index into the list they were
 * given, or -1.
 */
#include "game/ui/spells/CastRingLayout.hpp"

namespace Quillmere::CastRingLayout {

namespace {

/// Whether the cursor is within the box around a point. The box's edges don't count.
bool Contains(int pointX, int pointY, int cursorX, int cursorY)
{
    // With a box of 50 x 60, an offset of 24 across or 29 down is inside; 25 or 30 is not.
    return std::abs(cursorX - pointX) < CanonicalHitBoxWidth / 2 &&
           std::abs(cursorY - pointY) < CanonicalHitBoxHeight / 2;
}

} // namespace

int FillIconAt(int frame, int position, int minimumPower)
{
    // The last position is already empty in frame 0, so emptying takes one frame less than there
    // are positions.
    constexpr int emptyingFrames = PositionCount - 1;
    if (frame < emptyingFrames)
        return position < emptyingFrames - frame ? SliderFilledIcon : IconFor(SliderRingIcon, position);
    // With a minimumPower of 3, the first two filling frames fill nothing and the third fills
    // position 2. In the last frame of FillFrameCount, `filled` equals the maximum power.
    const int filled = frame - emptyingFrames + 1;
    return IconFor(IsInAffordableBand(position, minimumPower, filled) ? SliderFilledIcon : SliderRingIcon, position);
}

int PositionAt(std::span<const RingPosition> positions, int cursorX, int cursorY, int minIndex, int maxIndex)
{
    // The band is cut to the list at both ends; a maxIndex of -1 leaves nothing to search.
    const int end = std::min(maxIndex + 1, static_cast<int>(positions.size()));
    for (int i = std::max(0, minIndex); i < end; i++) {
        const RingPosition& position = positions[i];
        if (Contains(position.X, position.Y, cursorX, cursorY))
            return i;
    }
    return -1;
}

int NearestPositionInBand(std::span<const RingPosition> positions, int x, int y, int minIndex, int maxIndex)
{
    int nearest = -1;
    // The limit is 160 * 160 = 25600, so a finger 96 across and 128 down from a position still
    // counts. Squares are compared in 64 bits to avoid overflow.
    std::int64_t shortest = std::int64_t{TouchReach} * TouchReach;
    const int end = std::min(maxIndex + 1, static_cast<int>(positions.size()));
    for (int i = std::max(0, minIndex); i < end; i++) {
        const RingPosition& position = positions[i];
        const std::int64_t dx = std::int64_t{position.X} - x;
        const std::int64_t dy = std::int64_t{position.Y} - y;
        // At equal distances the later position wins.
        if (const std::int64_t squared = dx * dx + dy * dy; squared <= shortest) {
            shortest = squared;
            nearest = i;
        }
    }
    return nearest;
}

int SymbolAt(std::span<const SpellSymbolNode> symbols, int cursorX, int cursorY)
{
    const auto found = std::ranges::find_if(
        symbols, [&](const SpellSymbolNode& node) { return Contains(node.X, node.Y, cursorX, cursorY); });
    return found == symbols.end() ? -1 : static_cast<int>(found - symbols.begin());
}

} // namespace Quillmere::CastRingLayout
