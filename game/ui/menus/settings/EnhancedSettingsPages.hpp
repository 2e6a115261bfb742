#pragma once

#include "game/options/GameOptions.hpp"

#include <vector>

namespace Quillmere {

enum class SettingsPage { General, Display, Gameplay, Combat, Audio, Controls, GameFiles };
BOOST_DESCRIBE_ENUM(SettingsPage, General, Display, Gameplay, Combat, Audio, Controls, GameFiles)

enum class SettingKind {
    Check,
    Choice,
    Slider, // from 0 to 1
    Path,   // a folder
    Action, // opens another screen
    KeyList,
};

/// A row of the settings book.
struct SettingItem {
    std::string_view Id;
    SettingKind Kind{};
    std::string_view LabelKey, HintKey;
    bool UsableInClassic = false;                // can be changed while the enhanced look is off
    std::vector<std::string_view> ChoiceKeys{};  // the texts of the choices, in the order of their numbers
    const GameOptions::Option* Option = nullptr; // what it changes. None for a language, folders and keys
};

namespace EnhancedSettingsPages {

inline constexpr SettingsPage Order[] = {SettingsPage::General,  SettingsPage::Display, SettingsPage::Gameplay,
                                         SettingsPage::Combat,   SettingsPage::Audio,   SettingsPage::Controls,
                                         SettingsPage::GameFiles};

const std::vector<SettingItem>& ItemsOn(SettingsPage page);
std::string_view TitleKey(SettingsPage page);

} // namespace EnhancedSettingsPages

} // namespace Quillmere
