/*
 * Finds the stone of the camp's dial that belongs to a point on the screen, exactly or by
 * distance, and the area that holds all the stones. All three methods place an icon through
 * CornerOf, so they agree on where it lies.
 */
#include "game/records/rules/EncampData.hpp"

#include <algorithm>
#include <cmath>

namespace Quillmere {

namespace {

EncampPoint CornerOf(const EncampData& dial, const EncampPoint& stone)
{
    // With a width of 40 and an anchor of 10, a stone at X 100 has its left edge at 85.
    return {stone.X - (dial.IconWidth - dial.IconAnchorX) / 2, stone.Y - (dial.IconHeight - dial.IconAnchorY) / 2};
}

} // namespace

int EncampData::ClockEntryAt(int x, int y) const
{
    const auto found = std::ranges::find_if(ClockEntries, [&](const EncampPoint& stone) {
        const auto [left, top] = CornerOf(*this, stone);
        return x >= left && x <= left + IconWidth && y >= top && y <= top + IconHeight;
    });
    return found == ClockEntries.end() ? NoEntry : static_cast<int>(found - ClockEntries.begin());
}

int EncampData::ClockEntryNear(int x, int y) const
{
    int nearest = NoEntry;
    // Starting at one icon width sets the limit: a stone that far from the point or farther is
    // never chosen. On a tie the earlier stone stays.
    float reach = static_cast<float>(IconWidth);
    for (std::size_t i = 0; i < ClockEntries.size(); i++) {
        const auto [left, top] = CornerOf(*this, ClockEntries[i]);
        const float distance = std::hypot(static_cast<float>(x - left) - static_cast<float>(IconWidth) / 2,
                                          static_cast<float>(y - top) - static_cast<float>(IconHeight) / 2);
        if (distance < reach) {
            reach = distance;
            nearest = static_cast<int>(i);
        }
    }
    return nearest;
}

EncampArea EncampData::ClockHitBounds() const
{
    if (ClockEntries.empty())
        return {};
    const auto [left, right] = std::ranges::minmax(ClockEntries, {}, &EncampPoint::X);
    const auto [top, bottom] = std::ranges::minmax(ClockEntries, {}, &EncampPoint::Y);
    const EncampPoint corner = CornerOf(*this, {left.X, top.Y});
    // The extra 1 is for the far edge, which ClockEntryAt counts as inside: stones at X 100 and
    // 300 with icons 40 wide give 241.
    return {corner.X, corner.Y, right.X - left.X + IconWidth + 1, bottom.Y - top.Y + IconHeight + 1};
}

template const TypeInfo& TypeOf<EncampData>();

} // namespace Quillmere
