/*
 * Works out how the dial looks and answers the mouse: which icon a stone gets, where the needle's
 * shadow ends and which palette entries stand for shaded colours. These functions depend on their
 * arguments alone; only EncampStoneLatch keeps state between calls, the stone last pressed.
 */
#include "game/locations/CampDial.hpp"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <utility>

namespace Quillmere {

int EncampDial::IconFor(int stone, int markedHour, int highlightedStone, int spanStartHour, int spanEndHour,
                        int targetHour)
{
    // Hovering wins over marking, so a marked stone loses its marked icon while it is highlighted.
    if (stone == highlightedStone)
        return StoneIconHovered;
    const bool isMarked = stone == markedHour || stone == targetHour || InSpan(stone, spanStartHour, spanEndHour);
    return isMarked ? StoneIconMarked : StoneIconPlain;
}

bool EncampDial::InSpan(int stone, int spanStartHour, int spanEndHour)
{
    if (spanStartHour < 0 || spanEndHour < 0)
        return false;
    if (spanStartHour <= spanEndHour)
        return stone >= spanStartHour && stone <= spanEndHour;
    // A start after the end wraps past midnight: 22 to 5 takes in 23 and 3 but not 12.
    return stone >= spanStartHour || stone <= spanEndHour;
}

int EncampDial::ShadowArcPointFor(int ticksOfDay)
{
    constexpr int halfHour = GameTime::UnitsPerHour / 2;
    constexpr int noon = 12 * GameTime::UnitsPerHour;
    if (ticksOfDay < ShadowFirstHour * GameTime::UnitsPerHour || ticksOfDay > ShadowLastHour * GameTime::UnitsPerHour)
        return -1;
    if (ticksOfDay >= noon && ticksOfDay < noon + halfHour)
        return -1;
    const int sinceSunrise = ticksOfDay / halfHour - 2 * ShadowFirstHour;
    // Counts half hours from 6:00 and leaves out the one from noon, which has no entry: 11:30
    // gives 3 + 11 = 14, 12:30 gives 3 + 13 - 1 = 15, and 18:00 gives 26.
    return ShadowArcFirstEntry + sinceSunrise - (ticksOfDay > noon ? 1 : 0);
}

int EncampShadow::ShadedEntry(std::span<const Rgb> palette, int entry, int darkening)
{
    // The search covers the same 112 entries that may change, so no colour is mapped into the
    // rest. An empty palette returns at the next check, before min_element would need an entry.
    const auto colours = palette.first(std::min<std::size_t>(palette.size(), RemappedEntries));
    if (entry < 0 || std::cmp_greater_equal(entry, colours.size()))
        return entry;
    const auto darker = [&](int channel) { return std::max(channel - darkening, 0); };
    const Rgb& lit = colours[entry];
    const Rgb shaded{darker(lit.Red), darker(lit.Green), darker(lit.Blue)};
    const auto nearest = std::ranges::min_element(colours, {}, [&](const Rgb& colour) {
        return std::abs(colour.Red - shaded.Red) + std::abs(colour.Green - shaded.Green) +
               std::abs(colour.Blue - shaded.Blue);
    });
    return static_cast<int>(nearest - colours.begin());
}

std::array<int, 256> EncampShadow::Table(std::span<const Rgb> palette, int darkening)
{
    std::array<int, 256> table{};
    for (int entry = 0; entry < 256; entry++)
        table[entry] = ShadedEntry(palette, entry, darkening);
    return table;
}

int EncampStoneLatch::Frame(int hoverStone, bool held)
{
    if (held || hoverStone < 0) {
        _stone = hoverStone;
        return -1;
    }
    // Emptying the latch makes a press count once: Frame(5, true) stores 5, Frame(5, false)
    // returns 5, and repeating that call returns -1.
    return hoverStone == _stone ? std::exchange(_stone, -1) : -1;
}

} // namespace Quillmere
