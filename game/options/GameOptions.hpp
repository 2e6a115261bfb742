#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>

namespace Quillmere {

/// The parts of the enhanced presentation. The player can switch each off.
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

/// The player's options on this device. Each call reads or writes a setting at once; no signal tells of a change.
namespace GameOptions {

/// Whether north stays at the top of the map. Until the player chooses, the old game's RESOURCE.CFG decides.
bool NorthUpMap();
void SetNorthUpMap(bool);

bool Enhanced();
void SetEnhanced(bool);
/// The feature's own switch, whether or not the enhanced presentation is on.
bool GetFeature(EnhancedFeature);
void SetFeature(EnhancedFeature, bool isOn);
/// The key of the feature's setting: "enhanced Sky".
std::string FeatureKey(EnhancedFeature);
/// Whether the feature is to be seen: its switch and the enhanced presentation are on.
bool IsOn(EnhancedFeature);

ShadowMode Shadows();
void SetShadows(ShadowMode);
inline constexpr ShadowMode DefaultShadows = ShadowMode::Sun;
/// The shadows to draw: none without the enhanced presentation.
ShadowMode ShadowsShown();

/// From 0, the slowest, to 3.
int CombatSpeed();
void SetCombatSpeed(int);
double ArenaFramesPerSecond();

// Volumes go from 0 to 1.
float MusicVolume();
void SetMusicVolume(float);
float SoundVolume();
void SetSoundVolume(float);

/// Whether things that the party buys back stay on the shelf, as in the old game.
bool RestoreShopBuybackBug();
void SetRestoreShopBuybackBug(bool);

bool CheckForUpdates();
void SetCheckForUpdates(bool);

/// Writes a setting that has no function of its own here.
void Store(std::string_view key, int value);

} // namespace GameOptions

} // namespace Quillmere
