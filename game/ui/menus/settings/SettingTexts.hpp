#pragma once

#include "game/ui/menus/settings/SettingsEdit.hpp"

namespace Quillmere::SettingTexts {

/// Adds that the change waits for the next start: "Torches (restart)".
std::string WithRestart(const std::string& text);
/// The caption of a switch: "Enhanced: On" with `saysState`, else "[x] Torches".
std::string BoxText(std::string_view key, bool isOn, bool saysState, bool isPending);
std::string Caption(const SettingItem& item, const SettingsEdit& edit);
std::vector<std::string> ChoicesOf(const SettingItem& item, const SettingsEdit& edit);
std::string ChoiceCaption(const SettingItem& item, const std::string& choice, int index, const SettingsEdit& edit);
std::string PercentOf(float level);
/// The path itself, or "not set" if it is blank.
std::string Shown(std::string_view path);

/// A text of the settings book, in the longest form that it can take. BookFitting sizes the letters so that it fits.
struct BookText {
    std::string Text;
    bool IsWide = false; // a heading, which begins further left
};
std::vector<BookText> BookTexts(const SettingsEdit& edit);

} // namespace Quillmere::SettingTexts
