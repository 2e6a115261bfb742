#pragma once

#include "game/ui/menus/settings/SettingsEdit.hpp"

/// What the settings book says.
namespace Quillmere::SettingTexts {

/// "Torches (restart)": the change takes effect at the next start.
std::string WithRestart(const std::string& text);
/// The caption of a switch: "Enhanced: On" when the words of `key` have a place for its state, else "[x] Torches".
std::string BoxText(std::string_view key, bool isOn, bool saysState, bool isPending);
/// The caption of a row with a switch.
std::string Caption(const SettingItem& item, const SettingsEdit& edit);
/// All choices of a setting, without "(restart)".
std::vector<std::string> ChoicesOf(const SettingItem& item, const SettingsEdit& edit);
std::string ChoiceCaption(const SettingItem& item, const std::string& choice, int index, const SettingsEdit& edit);
/// "50%"
std::string PercentOf(float level);
/// A folder's path, or words for none.
std::string Shown(std::string_view path);

/// A text of the whole book at its longest.
struct BookText {
    std::string Text;
    bool IsWide = false; // a heading, which begins at the edge
};
std::vector<BookText> BookTexts(const SettingsEdit& edit);

} // namespace Quillmere::SettingTexts
