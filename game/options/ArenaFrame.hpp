#pragma once

/// The frame rate of the figures in a fight.
namespace Quillmere::ArenaFrame {

inline constexpr double PerSecond = 1000.0 / 60;

/// Combat speeds go from 0 to 3; others count as 1.
constexpr double Rate(int speed)
{
    switch (speed) {
    case 0:
        return 1000.0 / 80;
    case 2:
        return 1000.0 / 40;
    case 3:
        return 1000.0 / 30;
    default:
        return PerSecond;
    }
}

} // namespace Quillmere::ArenaFrame
