/*
 * Makes the words of the settings book from the items and the state of a SettingsEdit, and keeps
 * no state itself. Captions take the restart form while SettingsEdit::Pending says that a change
 * waits. BookTexts builds the same texts in their longest form, so a change to a caption must be
 * followed there, or the letters may be sized for a text that is too short.
 */
#include "game/ui/menus/settings/SettingTexts.hpp"

#include "engine/base/Numbers.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"

namespace Quillmere {

static std::string LanguageWithRestart(const std::string& name)
{
    return UiTemplates::Format(UiTemplates::LanguageChoicePendingKey, {{"name", name}});
}

std::string SettingTexts::WithRestart(const std::string& text)
{
    return UiTemplates::Format(UiTemplates::EnhancedPendingKey, {{"text", text}});
}

// A switch that is on, without `saysState` but pending, gives "[x] Torches (restart)": the mark
// comes first, then the whole is wrapped.
std::string SettingTexts::BoxText(std::string_view key, bool isOn, bool saysState, bool isPending)
{
    const std::string state = UiTemplates::Format(isOn ? UiTemplates::EnhancedStateOn : UiTemplates::EnhancedStateOff);
    const std::string text =
        saysState ? UiTemplates::Format(key, {{"state", state}}) : (isOn ? "[x] " : "[ ] ") + UiTemplates::Format(key);
    return isPending ? WithRestart(text) : text;
}

std::string SettingTexts::Caption(const SettingItem& item, const SettingsEdit& edit)
{
    const std::string label = UiTemplates::Format(item.LabelKey);
    return edit.Pending(item.Id) ? WithRestart(label) : label;
}

std::vector<std::string> SettingTexts::ChoicesOf(const SettingItem& item, const SettingsEdit& edit)
{
    // The names stand in the order by which ValueOf and SetValue number the languages.
    if (item.Id == "language")
        return edit.LanguageNames();
    std::vector<std::string> choices;
    for (const std::string_view key : item.ChoiceKeys)
        choices.push_back(UiTemplates::Format(key));
    return choices;
}

std::string SettingTexts::ChoiceCaption(const SettingItem& item, const std::string& choice, int index,
                                        const SettingsEdit& edit)
{
    // Only the language chosen now is marked, and only if it isn't the one in use.
    const bool isNew = item.Id == "language" && edit.ValueOf(item) == index && edit.Pending(item.Id);
    return isNew ? LanguageWithRestart(choice) : choice;
}

std::string SettingTexts::PercentOf(float level)
{
    // Halves go to the even number: 0.125 gives 12.5 and shows 12, while 0.375 gives 37.5 and
    // shows 38.
    return UiTemplates::Percent(RoundEven<int>(level * 100.0));
}

std::string SettingTexts::Shown(std::string_view path)
{
    const bool isBlank = path.find_first_not_of(" \t\r\n") == std::string_view::npos;
    return isBlank ? UiTemplates::Format(UiTemplates::EnhancedNotSet) : std::string(path);
}

auto SettingTexts::BookTexts(const SettingsEdit& edit) -> std::vector<BookText>
{
    std::vector<BookText> texts;
    // Goes through all the pages in the order, not just the open one, so one size of letters can
    // serve the whole book.
    for (const SettingsPage page : EnhancedSettingsPages::Order) {
        for (const SettingItem& item : EnhancedSettingsPages::ItemsOn(page)) {
            const std::string label = UiTemplates::Format(item.LabelKey);
            if (item.Kind == SettingKind::Check) {
                // These are the switches for which Pending can be true. A new one there must be
                // added here too.
                const bool mayWait = item.Id == "enhanced" || item.Id == "book_font" || item.Id == "dev_overrides";
                texts.push_back({mayWait ? WithRestart(label) : label});
            } else if (item.Kind != SettingKind::Action && item.Kind != SettingKind::KeyList) {
                // Choices, sliders and paths have their label as a heading above them.
                texts.push_back({label, true});
            }
            if (item.Kind != SettingKind::Choice)
                continue;
            for (const std::string& choice : ChoicesOf(item, edit))
                texts.push_back({item.Id == "language" ? LanguageWithRestart(choice) : choice});
        }
    }
    return texts;
}

} // namespace Quillmere
