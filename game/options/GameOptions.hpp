#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>

namespace Quillmere {

/// What the enhanced presentation is made of; each can be switched off.
enum class EnhancedFeature {
    FullScreenTravel,
    MouseLook,
    PortraitRings,
    BookFont,
    PageTurn,
    Inventory,
    Sky,
    Lighting,
    Casting,
    ContinuousMovement,
    Combat,
};
BOOST_DESCRIBE_ENUM(EnhancedFeature, FullScreenTravel, MouseLook, PortraitRings, BookFont, PageTurn, Inventory, Sky,
                    Lighting, Casting, ContinuousMovement, Combat)

enum class ShadowMode { Off, Blobs, Sun };
BOOST_DESCRIBE_ENUM(ShadowMode, Off, Blobs, Sun)

/// The player's options on this device, beside those of the old game. Each is read from the settings whenever it is
/// asked for, and written at once when it is set. No signal tells of a change.
namespace GameOptions {

/// The map doesn't turn with the party. Until the player chooses, RESOURCE.CFG says so.
bool NorthUpMap();
void SetNorthUpMap(bool);

bool Enhanced();
void SetEnhanced(bool);
/// The feature's own switch, whether or not the enhanced presentation is on.
bool GetFeature(EnhancedFeature);
void SetFeature(EnhancedFeature, bool isOn);
/// "enhanced Sky"
std::string FeatureKey(EnhancedFeature);
/// Whether the feature is to be seen: its switch and the enhanced presentation are on.
bool IsOn(EnhancedFeature);

ShadowMode Shadows();
void SetShadows(ShadowMode);
inline constexpr ShadowMode DefaultShadows = ShadowMode::Sun;
/// No shadows without the enhanced presentation.
ShadowMode ShadowsShown();

/// From 0 to 3.
int CombatSpeed();
void SetCombatSpeed(int);
double ArenaFramesPerSecond();

// From 0 to 1.
float MusicVolume();
void SetMusicVolume(float);
float SoundVolume();
void SetSoundVolume(float);

/// Shops buy back as the old game did, with its fault.
bool RestoreShopBuybackBug();
void SetRestoreShopBuybackBug(bool);

bool CheckForUpdates();
void SetCheckForUpdates(bool);

/// Writes a setting that has no function of its own here.
void Store(std::string_view key, int value);

} // namespace GameOptions

} // namespace Quillmere
