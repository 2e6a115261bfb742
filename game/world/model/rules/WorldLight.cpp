/*
 * Computes light levels in whole numbers: WithFloor takes them from the time of day and LevelFor
 * from a light's last minutes. Resolve adds up such levels and picks one tint, by rules that
 * differ above and below ground.
 */
#include "game/world/model/rules/WorldLight.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/state/GameTime.hpp"

namespace Quillmere {

int DaylightLevel::WithFloor(std::int64_t ticks, int nightFloor)
{
    constexpr int hour = GameTime::UnitsPerHour;
    const int time = static_cast<int>(FloorMod<std::int64_t>(ticks, GameTime::UnitsPerDay));
    const int span = Day - nightFloor;
    if (time < 4 * hour || time >= 20 * hour)
        return nightFloor;
    // With a floor of 15 the span is 49: 6:00 gives 15 + 24 = 39, and 18:30 gives 64 - 24 = 40.
    if (time < 8 * hour)
        return nightFloor + (time - 4 * hour) * span / (4 * hour);
    return time < 17 * hour ? Day : Day - (time - 17 * hour) * span / (3 * hour);
}

int LightSourceDecay::LevelFor(Source source, int minutesRemaining, int flickerBit)
{
    constexpr int steadyFrom = 8;
    const int minutes = std::clamp(minutesRemaining, 0, steadyFrom);
    if (source != Source::Wyrmlight)
        return minutes == steadyFrom ? 49 : minutes * minutes;
    // Wyrmlight's numbers run the other way: 7 minutes give 1, 1 minute gives 49 and none gives
    // 64.
    if (minutes == steadyFrom)
        return 8 + (flickerBit & 1);
    return minutes < 1 ? 64 : (steadyFrom - minutes) * (steadyFrom - minutes);
}

auto DynamicLighting::Resolve(bool isUnderground, Mode mode, std::int64_t ticks, const Lights& lights) -> Lighting
{
    const auto clamped = [](int light) { return std::clamp(light, DaylightLevel::Night, DaylightLevel::Day); };
    const int firstLit = FirstLitEntry(mode);
    // The hour doesn't count here, and neither does Gloamveil.
    if (isUnderground) {
        constexpr int candle = 50;
        return {lights.WickShine > 0 ? Tint::Candle : Tint::None, candle,
                clamped(lights.Item + lights.WickShine + DaylightLevel::Night), firstLit};
    }
    const int light = clamped(lights.Item + lights.Gloamveil + DaylightLevel::At(ticks));
    // Gloamveil's tint wins over an item's. In full daylight the strength is 64, so AppliesTint
    // turns false.
    if (lights.Gloamveil > 0)
        return {Tint::Gloamveil, DaylightLevel::WithFloor(ticks, 30), light, firstLit};
    if (lights.Item > 0)
        return {Tint::ItemLight, DaylightLevel::WithFloor(ticks, 37), light, firstLit};
    return {Tint::None, 0, light, firstLit};
}

auto DynamicLighting::ColorOf(Tint tint) -> Rgb
{
    // Stands in the order of Tint, whose value is the index.
    constexpr Rgb colors[] = {{0, 0, 0}, {3, 23, 1}, {6, 11, 33}, {54, 44, 18}};
    return colors[static_cast<int>(tint)];
}

} // namespace Quillmere
