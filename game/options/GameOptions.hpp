#pragma once

#include <boost/describe/enum.hpp>
#include <string_view>

namespace Quillmere {

enum class ShadowMode { Off, Blobs, Sun };
BOOST_DESCRIBE_ENUM(ShadowMode, Off, Blobs, Sun)

/// The player's options on this device. They are read and written at once; no signal tells of a change.
///
///     if (GameOptions::CheckForUpdates())
///         GameOptions::CombatSpeed.Set(3);
namespace GameOptions {

enum class OptionKind { Switch, Choice, Level };

/// An option as a number: 0 or 1 for a switch, the place of a choice, or a level from 0 to 1.
struct Option {
    OptionKind Kind;
    std::string_view Key; // in options.json
    float Usual, Highest;

    float Value() const;
    void Store(float value) const;
};

template <OptionKind kind, class T>
struct OptionOf : Option {
    constexpr OptionOf(std::string_view key, T usual, T highest = T(1))
        : Option{kind, key, static_cast<float>(usual), static_cast<float>(highest)}
    {
    }
    T operator()() const { return static_cast<T>(Value()); }
    void Set(T value) const { Store(static_cast<float>(value)); }
};
using Switch = OptionOf<OptionKind::Switch, bool>;
using Level = OptionOf<OptionKind::Level, float>;
template <class T>
using Choice = OptionOf<OptionKind::Choice, T>;

// ---- Each option with its key and its usual value, and a choice with its highest one

inline constexpr Switch Enhanced{"enhanced", false};
inline constexpr Switch CheckForUpdates{"check for updates", true};
inline constexpr Choice<ShadowMode> Shadows{"enhanced shadows", ShadowMode::Sun, ShadowMode::Sun};
/// Whether things that the party buys back stay on the shelf, as in the old game.
inline constexpr Switch RestoreShopBuybackBug{"restore shop buyback bug", false};
inline constexpr Choice<int> CombatSpeed{"combat speed", 1, 3};
inline constexpr Level MusicVolume{"music volume", 1};
inline constexpr Level SoundVolume{"sound volume", 1};

// ---- What follows from them

/// A part of the enhanced look. The player can switch each off.
struct Feature : Switch {
    constexpr explicit Feature(std::string_view key) : Switch(key, true) {}
};
/// Whether the feature is to be seen: its switch and the enhanced look are on.
bool IsOn(const Feature&);
/// The shadows to draw: none without the enhanced look.
ShadowMode ShadowsShown();
double ArenaFramesPerSecond();

/// Whether north stays at the top of the map. Until the player chooses, the old game's RESOURCE.CFG decides.
bool NorthUpMap();
void SetNorthUpMap(bool);

/// Writes a setting that isn't an option here.
void Store(std::string_view key, int value);

} // namespace GameOptions

/// The features' own switches, whether or not the enhanced look is on.
namespace EnhancedFeature {

using GameOptions::Feature;

inline constexpr Feature FullScreenTravel{"enhanced FullScreenTravel"};
inline constexpr Feature MouseLook{"enhanced MouseLook"};
inline constexpr Feature PortraitRings{"enhanced PortraitRings"};
inline constexpr Feature BookFont{"enhanced BookFont"};
inline constexpr Feature PageTurn{"enhanced PageTurn"};
inline constexpr Feature Inventory{"enhanced Inventory"};
inline constexpr Feature Sky{"enhanced Sky"};
inline constexpr Feature Lighting{"enhanced Lighting"};
inline constexpr Feature Casting{"enhanced Casting"};
inline constexpr Feature ContinuousMovement{"enhanced ContinuousMovement"};
inline constexpr Feature Combat{"enhanced Combat"};

} // namespace EnhancedFeature

} // namespace Quillmere
