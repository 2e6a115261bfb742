#include "game/options/GameOptions.hpp"

#include "engine/base/Records.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/options/ArenaFrame.hpp"
#include "game/records/rules/ResourceConfig.hpp"

namespace Quillmere::GameOptions {

namespace {
constexpr std::string_view NorthUpMapKey = "map north up";
constexpr std::string_view EnhancedKey = "enhanced";
constexpr std::string_view ShadowsKey = "enhanced shadows";
constexpr std::string_view CombatSpeedKey = "combat speed";
constexpr std::string_view MusicVolumeKey = "music volume";
constexpr std::string_view SoundVolumeKey = "sound volume";
constexpr std::string_view RestoreShopBuybackBugKey = "restore shop buyback bug";
constexpr std::string_view CheckForUpdatesKey = "check for updates";

bool Switch(std::string_view key, bool otherwise)
{
    return DeviceSettings().Int(key).value_or(otherwise) == 1;
}

/// A number from 0 to `most`; any other reads as the default.
int Choice(std::string_view key, int most, int otherwise)
{
    const int stored = DeviceSettings().Int(key).value_or(otherwise);
    return stored >= 0 && stored <= most ? stored : otherwise;
}

float Volume(std::string_view key)
{
    return std::clamp(DeviceSettings().Float(key).value_or(1), 0.f, 1.f);
}

void StoreVolume(std::string_view key, float volume)
{
    if (std::isnan(volume)) // a slider without a size gives this
        return;
    DeviceSettings().Set(key, std::clamp(volume, 0.f, 1.f));
    DeviceSettings().Flush();
}
} // namespace

void Store(std::string_view key, int value)
{
    DeviceSettings().Set(key, value);
    DeviceSettings().Flush();
}

bool NorthUpMap()
{
    if (!DeviceSettings().Int(NorthUpMapKey))
        return OrvResourceSettings::Config().NonRotatingMap.value_or(true);
    return Switch(NorthUpMapKey, true);
}

void SetNorthUpMap(bool isOn)
{
    Store(NorthUpMapKey, isOn);
}

bool Enhanced()
{
    return Switch(EnhancedKey, false);
}

void SetEnhanced(bool isOn)
{
    Store(EnhancedKey, isOn);
}

bool GetFeature(EnhancedFeature feature)
{
    return Switch(FeatureKey(feature), true);
}

void SetFeature(EnhancedFeature feature, bool isOn)
{
    Store(FeatureKey(feature), isOn);
}

std::string FeatureKey(EnhancedFeature feature)
{
    return "enhanced " + ToText(feature);
}

bool IsOn(EnhancedFeature feature)
{
    return Enhanced() && GetFeature(feature);
}

ShadowMode Shadows()
{
    return static_cast<ShadowMode>(
        Choice(ShadowsKey, static_cast<int>(ShadowMode::Sun), static_cast<int>(DefaultShadows)));
}

void SetShadows(ShadowMode mode)
{
    Store(ShadowsKey, static_cast<int>(mode));
}

ShadowMode ShadowsShown()
{
    return Enhanced() ? Shadows() : ShadowMode::Off;
}

int CombatSpeed()
{
    return Choice(CombatSpeedKey, 3, 1);
}

void SetCombatSpeed(int speed)
{
    Store(CombatSpeedKey, speed);
}

double ArenaFramesPerSecond()
{
    return ArenaFrame::Rate(CombatSpeed());
}

float MusicVolume()
{
    return Volume(MusicVolumeKey);
}

void SetMusicVolume(float volume)
{
    StoreVolume(MusicVolumeKey, volume);
}

float SoundVolume()
{
    return Volume(SoundVolumeKey);
}

void SetSoundVolume(float volume)
{
    StoreVolume(SoundVolumeKey, volume);
}

bool RestoreShopBuybackBug()
{
    return Switch(RestoreShopBuybackBugKey, false);
}

void SetRestoreShopBuybackBug(bool isOn)
{
    Store(RestoreShopBuybackBugKey, isOn);
}

bool CheckForUpdates()
{
    return Switch(CheckForUpdatesKey, true);
}

void SetCheckForUpdates(bool isOn)
{
    Store(CheckForUpdatesKey, isOn);
}

} // namespace Quillmere::GameOptions
