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
    /// A row that changes an option, and looks as its kind demands. `choices` are texts in the order of their numbers.
    SettingItem(std::string_view id, const GameOptions::Option& option, std::string_view label, std::string_view hint,
                bool usableInClassic = false, std::vector<std::string_view> choices = {});
    /// A row for something else: the language, a folder, keys.
    SettingItem(std::string_view id, SettingKind kind, std::string_view label, std::string_view hint,
                bool usableInClassic)
        : Id(id), Kind(kind), LabelKey(label), HintKey(hint), UsableInClassic(usableInClassic)
    {
    }

    std::string_view Id;
    SettingKind Kind;
    std::string_view LabelKey, HintKey;
    bool UsableInClassic; // can be changed while the enhanced look is off
    std::vector<std::string_view> ChoiceKeys;
    const GameOptions::Option* Option = nullptr;
};

namespace EnhancedSettingsPages {

inline constexpr SettingsPage Order[] = {SettingsPage::General,  SettingsPage::Display, SettingsPage::Gameplay,
                                         SettingsPage::Combat,   SettingsPage::Audio,   SettingsPage::Controls,
                                         SettingsPage::GameFiles};

const std::vector<SettingItem>& ItemsOn(SettingsPage page);
std::string_view TitleKey(SettingsPage page);

} // namespace EnhancedSettingsPages

} // namespace Quillmere
