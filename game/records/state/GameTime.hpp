#pragma once

#include <cstdint>

/// Game time is counted in ticks of two seconds. A time below 0 counts as 0.
namespace Quillmere::GameTime {

inline constexpr int UnitsPerHour = 1800;
inline constexpr int HoursPerDay = 24;
inline constexpr int UnitsPerDay = 43200;

int HourOfDay(std::int64_t time);
int MinuteOfHour(std::int64_t time);
/// Days count from 0.
int DayOf(std::int64_t time);
/// From 20:00 to 03:59.
bool IsNight(std::int64_t time);

} // namespace Quillmere::GameTime
