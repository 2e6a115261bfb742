#pragma once

#include "game/ui/menus/settings/SettingsEdit.hpp"

/// What the settings book says.
namespace Quillmere::SettingTexts {

/// With the word that it takes effect at the next start.
std::string WithRestart(const std::string& text);
/// Of a switch, by the key of its words: "Enhanced: On" when they have room for its state, else "[x] Torches".
std::string BoxText(std::string_view key, bool isOn, bool saysState, bool isPending);
/// Of a row with a switch.
std::string Caption(const SettingItem& item, const SettingsEdit& edit);
/// What one can choose, as it stands there without "(restart)".
std::vector<std::string> ChoicesOf(const SettingItem& item, const SettingsEdit& edit);
std::string ChoiceCaption(const SettingItem& item, const std::string& choice, int index, const SettingsEdit& edit);
/// "50%"
std::string PercentOf(float level);
/// Of a folder that may not be chosen yet.
std::string Shown(std::string_view path);

/// A text of the whole book at its longest.
struct BookText {
    std::string Text;
    bool IsWide = false; // a heading, which begins at the edge
};
std::vector<BookText> BookTexts(const SettingsEdit& edit);

} // namespace Quillmere::SettingTexts
