/*
 * Holds the player's changes to the settings until he keeps or drops them. Options collect in
 * `_changed`, while folders and language are edited in place and compared with copies from the
 * start; Keep writes what differs. Volumes and keys work at once, so End has to be called to undo
 * them, and it spares the keys if Keep came first. HasChanges compares with the state at opening,
 * but Pending compares with what the running game uses, so a setting can be pending though nothing
 * is left to save.
 */
#include "game/ui/menus/settings/SettingsEdit.hpp"

#include "engine/base/Errors.hpp"
#include "game/audio/AudioLevels.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/text/LanguageChoice.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"

namespace Quillmere {

static const GameOptions::Option& OptionOf(const SettingItem& item)
{
    if (!item.Option)
        throw Errors::NotImplemented(fmt::format(
            "The setting \"{}\" is kept nowhere: its row in EnhancedSettingsPages.cpp names no option", item.Id));
    return *item.Option;
}

static bool IsBlank(std::string_view text)
{
    return text.find_first_not_of(" \t\r\n") == std::string_view::npos;
}

// `_languages` and `_keysBefore` are made from `_program` and `_keys`, since the parameters are
// already moved from. Those two members must therefore be declared first.
SettingsEdit::SettingsEdit(std::shared_ptr<InputBindings> keys, Program program)
    : Folders(OrvResourceSettings::NextStart()), _keys(std::move(keys)), _program(std::move(program)),
      _languages(LanguageChoice::Available(LanguagePacks::Installed(), _program.IsDevelopment)),
      _keysBefore(_keys->Now())
{
    std::ranges::transform(_languages, std::back_inserter(_languageNames), LanguageChoice::Caption);
    if (IsBlank(Folders.OverridePath))
        Folders.OverridePath = _program.OwnFiles.string();
    Language = OrvResourceSettings::Language();
    if (std::ranges::find(_languages, Language) == _languages.end()) // the language's mod may be gone
        Language = LanguagePacks::Current()->Locale();
    // Copied after the blank path and the lost language were filled in, so these repairs don't
    // count as changes by the player.
    _foldersBefore = Folders;
    _languageBefore = Language;
}

void SettingsEdit::End()
{
    // Further calls do nothing, so more than one way of closing may call this.
    if (std::exchange(_hasEnded, true))
        return;
    AudioLevels::ResetToSaved();
    if (!_isKept && _keys->Differs(_keysBefore))
        _keys->Restore(_keysBefore);
}

bool SettingsEdit::HasChanges() const
{
    const bool hasChangedOptions = std::ranges::any_of(_changed, [](const auto& change) {
        const auto [option, value] = change;
        return std::abs(value - option->Value()) >= 0.001f; // nobody hears a smaller difference in volume
    });
    return !_isKept && (hasChangedOptions || Folders != _foldersBefore || Language != _languageBefore ||
                        _keys->Differs(_keysBefore));
}

void SettingsEdit::Keep()
{
    for (const auto& [option, value] : _changed) {
        // Exact, unlike HasChanges: a volume moved by 0.0005 doesn't count as a change there, but
        // is stored if Keep runs.
        if (value != option->Value())
            option->Store(value);
    }
    if (Folders != _foldersBefore)
        OrvResourceSettings::SetForNextStart(Folders);
    if (!Language.empty() && Language != _languageBefore) // if its mod is gone, the stored language stays
        OrvResourceSettings::SetLanguage(Language);
    // The new keys already work, so keeping them just means that End no longer restores the old
    // ones.
    _isKept = true;
}

float SettingsEdit::Now(const GameOptions::Option& option) const
{
    // Options are found by address, so an item must point to the option itself and not to a copy.
    const auto found = _changed.find(&option);
    return found == _changed.end() ? option.Value() : found->second;
}

float SettingsEdit::ValueOf(const SettingItem& item) const
{
    if (item.Id == "dev_overrides")
        return Folders.OverrideEnabled;
    if (item.Id == "language") {
        const auto found = std::ranges::find(_languages, Language);
        // With -1 no radio button matches, so none is shown as chosen.
        return found == _languages.end() ? -1 : static_cast<float>(found - _languages.begin());
    }
    return Now(OptionOf(item));
}

void SettingsEdit::SetValue(const SettingItem& item, float value)
{
    if (item.Id == "dev_overrides") {
        Folders.OverrideEnabled = value == 1;
    } else if (item.Id == "language") {
        Language = _languages.at(static_cast<std::size_t>(value));
    } else {
        _changed[&OptionOf(item)] = value;
        // Lets a volume be heard while its slider moves. After a change to another option this
        // sets the same levels again.
        AudioLevels::SetMusic(Now(GameOptions::MusicVolume));
        AudioLevels::SetSound(Now(GameOptions::SoundVolume));
    }
}

bool SettingsEdit::Enabled(const SettingItem& item) const
{
    // Asks for the mode chosen in this edit, not the running one, so rows turn on or off as soon
    // as the player switches.
    if (!Now(GameOptions::Enhanced))
        return item.UsableInClassic;
    // The rings are part of the full-screen view.
    return item.Option != &EnhancedFeature::PortraitRings || Now(EnhancedFeature::FullScreenTravel);
}

bool SettingsEdit::ModeChangePending(bool isEnhanced)
{
    return isEnhanced != (ModLayers::Current().Mode == ModMode::Enhanced);
}

bool SettingsEdit::Pending(std::string_view id) const
{
    const bool isEnhanced = Now(GameOptions::Enhanced);
    // The book font needs the enhanced mode. If the game runs with that font and the player turns
    // the mode off, false differs from true, and both "enhanced" and "book_font" wait for a
    // restart.
    const bool changesFont = (isEnhanced && Now(EnhancedFeature::BookFont)) != _program.UsesBookFont;
    if (id == "enhanced")
        return changesFont || ModeChangePending(isEnhanced);
    if (id == "book_font")
        return changesFont;
    if (id == "dev_overrides")
        return Folders.OverrideEnabled != OrvResourceSettings::OverrideEnabled();
    // Another folder makes no difference while overrides are off.
    if (id == "dev_folder")
        return Folders.OverrideEnabled && Folders.OverridePath != OrvResourceSettings::OverridePath();
    if (id == "game_folder")
        return Folders.GamePath != OrvResourceSettings::GamePath();
    if (id == "language")
        return Language != LanguagePacks::Current()->Locale();
    return false;
}

} // namespace Quillmere
