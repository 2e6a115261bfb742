#pragma once

#include "engine/base/Stream.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/menus/settings/EnhancedOptionsDraft.hpp"

namespace Quillmere {

struct SettingItem;

/// The player's changes in the settings book. New keys and volumes take effect at once, and are taken back if he
/// doesn't keep his changes. All other changes are stored only when he keeps them.
class SettingsEdit {
public:
    struct Program {
        Path OwnFiles; // the usual folder for files that replace the old game's
        bool UsesBookFont = false;
        bool IsDevelopment = false;
    };
    SettingsEdit(std::shared_ptr<InputBindings> keys, Program program);
    SettingsEdit(const SettingsEdit&) = delete;
    ~SettingsEdit() { End(); }

    EnhancedOptionsDraft Options;
    OrvResourceSettings::Folders Folders;
    std::string Language;

    const std::vector<std::string>& LanguageNames() const { return _languageNames; }

    bool HasChanges() const;
    void Keep();
    /// Takes back what the player hasn't kept.
    void End();

    // ---- The rows of the book, by their ids

    bool CheckOn(std::string_view id) const { return const_cast<SettingsEdit*>(this)->SwitchOf(id); }
    void Toggle(std::string_view id) { SwitchOf(id) = !SwitchOf(id); }
    bool Enabled(const SettingItem& item) const;
    /// The row's present choice, as a place in its list. -1 for a language that can't be chosen any more.
    int ChoiceOf(std::string_view id) const;
    void SetChoice(std::string_view id, int choice);
    float LevelOf(std::string_view id) const;
    void SetLevel(std::string_view id, float level);
    /// Whether the setting has a change that waits for the next start.
    bool Pending(std::string_view id) const;

    static bool FontChangePending(const EnhancedOptionsDraft& options, bool usesBookFont);
    static bool ModeChangePending(const EnhancedOptionsDraft& options);

private:
    bool& SwitchOf(std::string_view id);

    const std::shared_ptr<InputBindings> _keys;
    const Program _program;
    std::vector<std::string> _languages, _languageNames;
    const EnhancedOptionsDraft _optionsBefore = Options;
    OrvResourceSettings::Folders _foldersBefore;
    std::string _languageBefore;
    InputBindings::Snapshot _keysBefore;
    bool _isKept = false, _hasEnded = false;
};

} // namespace Quillmere
