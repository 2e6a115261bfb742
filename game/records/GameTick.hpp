#pragma once

/// The clock of the old game, by which its pictures and sounds move.
namespace Quillmere::GameTick {

inline constexpr double IrqsPerSecond = 1193181.6666666667 / 5041; // how often the old computer's timer ticked
inline constexpr int IrqsPerTick = 4;

inline constexpr double IrqSeconds = 1 / IrqsPerSecond;
inline constexpr double TicksPerSecond = IrqsPerSecond / IrqsPerTick;
inline constexpr double SecondsPerTick = 1 / TicksPerSecond;

constexpr double Seconds(double ticks)
{
    return ticks * SecondsPerTick;
}

} // namespace Quillmere::GameTick
