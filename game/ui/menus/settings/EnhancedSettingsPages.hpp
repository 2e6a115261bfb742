#pragma once

#include "game/options/GameOptions.hpp"

#include <optional>
#include <span>
#include <vector>

namespace Quillmere {

enum class SettingsPage { General, Display, Gameplay, Combat, Audio, Controls, GameFiles };
BOOST_DESCRIBE_ENUM(SettingsPage, General, Display, Gameplay, Combat, Audio, Controls, GameFiles)

enum class SettingKind {
    Check,
    Choice,  // one of several
    Slider,  // from 0 to 1
    Path,    // a folder
    Action,  // opens another screen
    KeyList, // all keys that may be changed
};

/// One thing on a page of the settings book.
struct SettingItem {
    std::string_view Id;
    SettingKind Kind{};
    std::string_view LabelKey, HintKey;         // of texts
    bool UsableInClassic = false;               // also while the enhanced presentation is off
    std::vector<std::string_view> ChoiceKeys{}; // the value is the place in this list
};

/// What stands in the settings book, page by page.
namespace EnhancedSettingsPages {

inline constexpr SettingsPage Order[] = {SettingsPage::General,  SettingsPage::Display, SettingsPage::Gameplay,
                                         SettingsPage::Combat,   SettingsPage::Audio,   SettingsPage::Controls,
                                         SettingsPage::GameFiles};

const std::vector<SettingItem>& ItemsOn(SettingsPage page);
/// None for a row that isn't the switch of a feature.
std::optional<EnhancedFeature> FeatureOf(std::string_view id);
std::string_view TitleKey(SettingsPage page);

} // namespace EnhancedSettingsPages

} // namespace Quillmere
