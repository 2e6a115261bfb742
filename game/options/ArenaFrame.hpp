#pragma once

/// How fast the figures in a fight move.
namespace Quillmere::ArenaFrame {

inline constexpr double PerSecond = 1000.0 / 60;

/// Frames a second for a combat speed from 0 to 3; other speeds count as 1.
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
