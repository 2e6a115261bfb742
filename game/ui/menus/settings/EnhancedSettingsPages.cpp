/*
 * Holds the contents of the settings book as data: which rows stand on which page, with their
 * texts, kinds and choices. The screen asks ItemsOn for the rows of the open page and adds them in
 * the listed order, and takes the text key of the page's title and bookmark from TitleKey. Rows
 * for an option derive their kind from it through KindOf, while the rest name their kind
 * themselves. The texts are keys, which the caller formats when it shows them.
 */
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"

#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

using T = UiTemplates;
using Row = SettingItem;

// Yields only the three kinds that can show an option's value. Path, Action and KeyList must be
// named in the row itself.
SettingKind KindOf(const GameOptions::Option& option)
{
    using enum SettingKind;
    // The number of the option's kind is the index, so this order must follow that of OptionKind.
    // Number 1, for instance, gives Choice.
    constexpr SettingKind kinds[] = {Check, Choice, Slider}; // by OptionKind
    return kinds[static_cast<int>(option.Kind)];
}

} // namespace

SettingItem::SettingItem(std::string_view id, const GameOptions::Option& option, std::string_view label,
                         std::string_view hint, bool usableInClassic, std::vector<std::string_view> choices)
    : SettingItem(id, KindOf(option), label, hint, usableInClassic)
{
    // Set in the body because a constructor that delegates can't initialize members as well.
    ChoiceKeys = std::move(choices);
    Option = &option;
}

const std::vector<SettingItem>& EnhancedSettingsPages::ItemsOn(SettingsPage page)
{
    using enum SettingKind;
    // Built once, on the first call, so callers may keep references to the rows. Rows without a
    // flag after the hint can't be changed in the classic look; "shadows" spells out its `false`
    // only to reach the choices behind it. The choices must stay in the order of the option's
    // numbers, or the player would pick one and get another. The ids must match those that other
    // code looks up, such as the "enhanced" of the options draft.
    static const std::map<SettingsPage, std::vector<SettingItem>> pages{
        {SettingsPage::General,
         {
             Row("enhanced", GameOptions::Enhanced, T::SettingsEnhanced, T::HintEnhanced, true),
             Row("check_updates", GameOptions::CheckForUpdates, T::EnhancedCheckForUpdates, T::HintCheckUpdates, true),
             {"language", Choice, T::SettingsLanguageHeading, T::HintLanguage, true},
         }},
        {SettingsPage::Display,
         {
             Row("full_screen_travel", EnhancedFeature::FullScreenTravel, T::EnhancedFeatureFullScreen,
                 T::HintFullScreenTravel),
             Row("sky", EnhancedFeature::Sky, T::EnhancedFeatureSky, T::HintSky),
             Row("lighting", EnhancedFeature::Lighting, T::EnhancedFeatureLighting, T::HintLighting),
             Row("health_rings", EnhancedFeature::PortraitRings, T::EnhancedFeatureRings, T::HintHealthRings),
             Row("book_font", EnhancedFeature::BookFont, T::EnhancedFeatureBookFont, T::HintBookFont),
             Row("turning_pages", EnhancedFeature::PageTurn, T::EnhancedFeaturePageTurn, T::HintTurningPages),
             Row("shadows", GameOptions::Shadows, T::SettingsShadowsHeading, T::HintShadows, false,
                 {T::EnhancedStateOff, T::EnhancedShadowsBlobs, T::EnhancedShadowsSun}),
         }},
        {SettingsPage::Gameplay,
         {
             Row("continuous_walking", EnhancedFeature::ContinuousMovement, T::EnhancedFeatureContinuousMovement,
                 T::HintContinuousWalking),
             Row("inventory", EnhancedFeature::Inventory, T::EnhancedFeatureInventory, T::HintInventory),
             Row("casting", EnhancedFeature::Casting, T::EnhancedFeatureCasting, T::HintCasting),
             Row("restore_shop_buyback_bug", GameOptions::RestoreShopBuybackBug, T::RestoreShopBuybackBug,
                 T::HintRestoreShopBuybackBug, true),
         }},
        {SettingsPage::Combat,
         {
             Row("enhanced_combat", EnhancedFeature::Combat, T::EnhancedFeatureCombat, T::HintEnhancedCombat),
             Row("combat_speed", GameOptions::CombatSpeed, T::SettingsCombatSpeedHeading, T::HintCombatSpeed, true,
                 {T::CombatSpeedSlow, T::CombatSpeedNormal, T::CombatSpeedFast, T::CombatSpeedUltra}),
         }},
        {SettingsPage::Audio,
         {
             Row("music_volume", GameOptions::MusicVolume, T::SettingsMusicVolume, T::HintMusicVolume, true),
             Row("sound_volume", GameOptions::SoundVolume, T::SettingsSoundVolume, T::HintSoundVolume, true),
         }},
        {SettingsPage::Controls,
         {
             Row("mouse_look", EnhancedFeature::MouseLook, T::EnhancedFeatureMouseLook, T::HintMouseLook),
             {"key_list", KeyList, T::ControlsTitle, T::HintKeyList, true},
         }},
        {SettingsPage::GameFiles,
         {
             {"game_folder", Path, T::EnhancedGameFolder, T::HintGameFolder, true},
             {"installed_mods", Action, T::ModsInstalled, T::HintInstalledMods, true},
             {"dev_overrides", Check, T::EnhancedMods, T::HintDevOverrides, true},
             {"dev_folder", Path, T::EnhancedModsFolder, T::HintDevFolder, true},
         }},
    };
    // Throws if a page has no entry in the map, so a new SettingsPage needs one, even if it is
    // empty.
    return pages.at(page);
}

std::string_view EnhancedSettingsPages::TitleKey(SettingsPage page)
{
    switch (page) {
    case SettingsPage::General:
        return T::SettingsPageGeneral;
    case SettingsPage::Display:
        return T::SettingsPageDisplay;
    case SettingsPage::Gameplay:
        return T::SettingsPageGameplay;
    case SettingsPage::Combat:
        return T::SettingsPageCombat;
    case SettingsPage::Audio:
        return T::SettingsPageAudio;
    case SettingsPage::Controls:
        return T::SettingsPageControls;
    // Serves GameFiles, and also any page added later without a case of its own, which would then
    // show the wrong title.
    default:
        return T::SettingsPageGameFiles;
    }
}

} // namespace Quillmere
