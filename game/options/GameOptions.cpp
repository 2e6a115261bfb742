/*
 * Reads each option from the device settings at every call and caches nothing here, so a change
 * counts from the next read. Stored values aren't trusted: Value brings them into range or falls
 * back to the usual one.
 */
#include "game/options/GameOptions.hpp"

#include "engine/platform/PreferenceStore.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/options/ArenaFrame.hpp"
#include "game/records/rules/ResourceConfig.hpp"

namespace Quillmere::GameOptions {

static constexpr std::string_view NorthUpMapKey = "map north up";

float Option::Value() const
{
    if (Kind == OptionKind::Level)
        return std::clamp(DeviceSettings().Float(Key).value_or(Usual), 0.f, Highest);
    const float stored = DeviceSettings().Int(Key).value_or(Usual);
    // Only 1 is on; any other stored number is off and doesn't bring back the usual value.
    if (Kind == OptionKind::Switch)
        return stored == 1;
    // A combat speed stored as 7 is above the highest, 3, and so gives the usual 1.
    return stored >= 0 && stored <= Highest ? stored : Usual;
}

void Option::Store(float value) const
{
    if (Kind != OptionKind::Level)
        return GameOptions::Store(Key, static_cast<int>(value));
    // NaN would pass through clamp unchanged, since its comparisons are all false.
    if (std::isnan(value))
        return;
    DeviceSettings().Set(Key, std::clamp(value, 0.f, Highest));
    DeviceSettings().Flush();
}

void Store(std::string_view key, int value)
{
    DeviceSettings().Set(key, value);
    DeviceSettings().Flush();
}

bool IsOn(const Feature& feature)
{
    return Enhanced() && feature();
}

ShadowMode ShadowsShown()
{
    return Enhanced() ? Shadows() : ShadowMode::Off;
}

double ArenaFramesPerSecond()
{
    return ArenaFrame::Rate(CombatSpeed());
}

bool NorthUpMap()
{
    // A stored choice wins even when it is off.
    if (const auto chosen = DeviceSettings().Int(NorthUpMapKey))
        return chosen == 1;
    return OrvResourceSettings::Config().NonRotatingMap.value_or(true);
}

void SetNorthUpMap(bool isOn)
{
    Store(NorthUpMapKey, isOn);
}

} // namespace Quillmere::GameOptions
