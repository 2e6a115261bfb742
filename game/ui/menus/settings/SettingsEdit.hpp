#pragma once

#include "engine/base/Stream.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/input/InputBindings.hpp"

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

    OrvResourceSettings::Folders Folders;
    std::string Language;

    const std::vector<std::string>& LanguageNames() const { return _languageNames; }

    bool HasChanges() const;
    void Keep();
    /// Takes back what the player hasn't kept.
    void End();

    // ---- The rows of the book

    /// What the row shows: 0 or 1 for a switch, the place of a choice, or a level from 0 to 1. -1 for a language that
    /// can't be chosen any more.
    float ValueOf(const SettingItem& item) const;
    void SetValue(const SettingItem& item, float value);
    bool Enabled(const SettingItem& item) const;
    /// Whether the setting has a change that waits for the next start.
    bool Pending(std::string_view id) const;

    static bool ModeChangePending(bool isEnhanced);

private:
    /// The option as the player has it now, kept or not.
    float Now(const GameOptions::Option& option) const;

    const std::shared_ptr<InputBindings> _keys;
    const Program _program;
    std::vector<std::string> _languages, _languageNames;
    std::map<const GameOptions::Option*, float> _changed; // also what he has changed back
    OrvResourceSettings::Folders _foldersBefore;
    std::string _languageBefore;
    InputBindings::Snapshot _keysBefore;
    bool _isKept = false, _hasEnded = false;
};

} // namespace Quillmere
