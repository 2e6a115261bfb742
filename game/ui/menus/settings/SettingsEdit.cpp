#include "game/ui/menus/settings/SettingsEdit.hpp"

#include "game/audio/AudioLevels.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/text/LanguageChoice.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"

namespace Quillmere {

static bool IsBlank(std::string_view text)
{
    return text.find_first_not_of(" \t\r\n") == std::string_view::npos;
}

SettingsEdit::SettingsEdit(std::shared_ptr<InputBindings> keys, Program program)
    : Options(EnhancedOptionsDraft::Load()), Folders(OrvResourceSettings::NextStart()), _keys(std::move(keys)),
      _program(std::move(program)),
      _languages(LanguageChoice::Available(LanguagePacks::Installed(), _program.IsDevelopment)),
      _keysBefore(_keys->Now())
{
    std::ranges::transform(_languages, std::back_inserter(_languageNames), LanguageChoice::Caption);
    if (IsBlank(Folders.OverridePath))
        Folders.OverridePath = _program.OwnFiles.string();
    Language = OrvResourceSettings::Language();
    if (std::ranges::find(_languages, Language) == _languages.end()) // the language's mod may be gone
        Language = LanguagePacks::Current()->Locale();
    _foldersBefore = Folders;
    _languageBefore = Language;
}

void SettingsEdit::End()
{
    if (std::exchange(_hasEnded, true))
        return;
    AudioLevels::ResetToSaved();
    if (!_isKept && _keys->Differs(_keysBefore))
        _keys->Restore(_keysBefore);
}

bool SettingsEdit::HasChanges() const
{
    return !_isKept && (!Options.SameAs(_optionsBefore) || Folders != _foldersBefore || Language != _languageBefore ||
                        _keys->Differs(_keysBefore));
}

void SettingsEdit::Keep()
{
    Options.Commit(_optionsBefore);
    if (Folders != _foldersBefore)
        OrvResourceSettings::SetForNextStart(Folders);
    if (!Language.empty() && Language != _languageBefore) // if its mod is gone, the stored language stays
        OrvResourceSettings::SetLanguage(Language);
    _isKept = true;
}

bool& SettingsEdit::SwitchOf(std::string_view id)
{
    return id == "dev_overrides" ? Folders.OverrideEnabled : Options.SwitchOf(id);
}

bool SettingsEdit::Enabled(const SettingItem& item) const
{
    if (!Options.Master)
        return item.UsableInClassic;
    // The rings are part of the full-screen view.
    return EnhancedSettingsPages::FeatureOf(item.Id) != EnhancedFeature::PortraitRings ||
           Options[EnhancedFeature::FullScreenTravel];
}

int SettingsEdit::ChoiceOf(std::string_view id) const
{
    if (id == "shadows")
        return static_cast<int>(Options.Shadows);
    if (id != "language")
        return Options.CombatSpeed;
    const auto found = std::ranges::find(_languages, Language);
    return found == _languages.end() ? -1 : static_cast<int>(found - _languages.begin());
}

void SettingsEdit::SetChoice(std::string_view id, int choice)
{
    if (id == "shadows")
        Options.Shadows = static_cast<ShadowMode>(choice);
    else if (id == "language")
        Language = _languages.at(static_cast<std::size_t>(choice));
    else
        Options.CombatSpeed = choice;
}

float SettingsEdit::LevelOf(std::string_view id) const
{
    return id == "music_volume" ? Options.MusicVolume : Options.SoundVolume;
}

void SettingsEdit::SetLevel(std::string_view id, float level)
{
    if (id == "music_volume") {
        AudioLevels::SetMusic(level);
        Options.MusicVolume = level;
    } else {
        AudioLevels::SetSound(level);
        Options.SoundVolume = level;
    }
}

bool SettingsEdit::FontChangePending(const EnhancedOptionsDraft& options, bool usesBookFont)
{
    return (options.Master && options[EnhancedFeature::BookFont]) != usesBookFont;
}

bool SettingsEdit::ModeChangePending(const EnhancedOptionsDraft& options)
{
    return options.Master != (ModLayers::Current().Mode == ModMode::Enhanced);
}

bool SettingsEdit::Pending(std::string_view id) const
{
    if (id == "enhanced")
        return FontChangePending(Options, _program.UsesBookFont) || ModeChangePending(Options);
    if (id == "book_font")
        return FontChangePending(Options, _program.UsesBookFont);
    if (id == "dev_overrides")
        return Folders.OverrideEnabled != OrvResourceSettings::OverrideEnabled();
    if (id == "dev_folder")
        return Folders.OverrideEnabled && Folders.OverridePath != OrvResourceSettings::OverridePath();
    if (id == "game_folder")
        return Folders.GamePath != OrvResourceSettings::GamePath();
    if (id == "language")
        return Language != LanguagePacks::Current()->Locale();
    return false;
}

} // namespace Quillmere
