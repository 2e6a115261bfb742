#pragma once

#include "game/records/Area.hpp"

#include <algorithm>
#include <array>

/// The transition in which a box opens from the middle of an area, or closes in on it.
namespace Quillmere::ScreenTransitionBox {

constexpr int StepCount(const Area& area)
{
    return std::max(area.Width / 2, area.Height / 2);
}

constexpr Area BoxAt(const Area& area, int step)
{
    const int halfWidth = area.Width / 2, halfHeight = area.Height / 2, longer = StepCount(area);
    if (longer < 1)
        return {area.X, area.Y, 0, 0};
    const int across = halfWidth * 1000 / longer * step / 1000;
    const int down = halfHeight * 1000 / longer * step / 1000;
    return {area.X + halfWidth - across, area.Y + halfHeight - down, 2 * across, 2 * down};
}

/// The parts of an area outside the box: at its left, at its right, above and below.
constexpr std::array<Area, 4> Around(const Area& area, const Area& box)
{
    const int right = box.X + box.Width, bottom = box.Y + box.Height;
    return {{{area.X, area.Y, box.X - area.X, area.Height},
             {right, area.Y, area.X + area.Width - right, area.Height},
             {box.X, area.Y, box.Width, box.Y - area.Y},
             {box.X, bottom, box.Width, area.Y + area.Height - bottom}}};
}

constexpr double DurationSeconds(const Area& area)
{
    constexpr double stepsPerSecond = 725; // in a step, the box's edges move by a pixel of 320 x 200
    return std::max(area.Width / 10, area.Height / 12) / stepsPerSecond;
}

} // namespace Quillmere::ScreenTransitionBox
