#pragma once

#include "engine/base/Numbers.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"

#include <string_view>

/// Nights at an inn.
namespace Quillmere::InnStay {

inline constexpr int OfferDialog = 1300082;
inline constexpr int PriceGlobal = GlobalKeys::DialogAmount;
inline constexpr int HoursGlobal = GlobalKeys::DialogValue;
inline constexpr int RepeatOfferGlobal = GlobalKeys::DialogSubject;
inline constexpr int RestQuality = 133;
inline constexpr int SickCureHours = 13;

/// The party sleeps until `innWakeHour`. If it comes in that hour or the one before, it sleeps a day longer.
constexpr int HoursOfStay(int startHourOfDay, int innWakeHour)
{
    const int hours = FloorMod(innWakeHour - startHourOfDay, 24);
    return hours <= 1 ? hours + 24 : hours;
}
/// To be asked in each hour of the stay. `sinceArrival` is in ticks.
constexpr bool CuresSickness(int hourOfStay, std::int64_t sinceArrival)
{
    return hourOfStay > 0 && sinceArrival >= SickCureHours * GameTime::UnitsPerHour;
}

/// The two times that the sundial shows in each hour of the stay, in ticks of the day.
struct Hand {
    int OnTheHour = 0;
    int HalfPast = 0;

    bool operator==(const Hand&) const = default;
};
inline Hand HandPositions(std::int64_t ticks)
{
    const int hour = GameTime::HourOfDay(ticks) * GameTime::UnitsPerHour;
    return {hour, hour + GameTime::UnitsPerHour / 2};
}

} // namespace Quillmere::InnStay
