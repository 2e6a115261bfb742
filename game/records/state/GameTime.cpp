/*
 * Splits a tick count into day, hour and minute by whole divisions, after raising negative times
 * to 0 so that no remainder is negative. For 45030 ticks that gives day 1, hour 1, minute 1.
 */
#include "game/records/state/GameTime.hpp"

namespace Quillmere {

constexpr int UnitsPerMinute = GameTime::UnitsPerHour / 60;
constexpr int FirstHourOfDaylight = 4;
constexpr int LastHourOfDaylight = 19;

static std::int64_t Counted(std::int64_t time)
{
    return std::max<std::int64_t>(time, 0);
}

int GameTime::HourOfDay(std::int64_t time)
{
    return static_cast<int>(Counted(time) % UnitsPerDay / UnitsPerHour);
}

int GameTime::MinuteOfHour(std::int64_t time)
{
    return static_cast<int>(Counted(time) % UnitsPerHour / UnitsPerMinute);
}

int GameTime::DayOf(std::int64_t time)
{
    return static_cast<int>(Counted(time) / UnitsPerDay);
}

bool GameTime::IsNight(std::int64_t time)
{
    const int hour = HourOfDay(time);
    return hour < FirstHourOfDaylight || hour > LastHourOfDaylight;
}

} // namespace Quillmere
