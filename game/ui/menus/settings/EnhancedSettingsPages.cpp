#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"

#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

using T = UiTemplates;
using enum SettingKind;

SettingItem Feature(std::string_view id, std::string_view label, std::string_view hint)
{
    return {id, Check, label, hint};
}

constexpr std::pair<std::string_view, EnhancedFeature> Features[] = {
    {"full_screen_travel", EnhancedFeature::FullScreenTravel},
    {"mouse_look", EnhancedFeature::MouseLook},
    {"health_rings", EnhancedFeature::PortraitRings},
    {"book_font", EnhancedFeature::BookFont},
    {"turning_pages", EnhancedFeature::PageTurn},
    {"inventory", EnhancedFeature::Inventory},
    {"sky", EnhancedFeature::Sky},
    {"lighting", EnhancedFeature::Lighting},
    {"casting", EnhancedFeature::Casting},
    {"continuous_walking", EnhancedFeature::ContinuousMovement},
    {"enhanced_combat", EnhancedFeature::Combat},
};

} // namespace

const std::vector<SettingItem>& EnhancedSettingsPages::ItemsOn(SettingsPage page)
{
    static const std::map<SettingsPage, std::vector<SettingItem>> pages{
        {SettingsPage::General,
         {
             {"enhanced", Check, T::SettingsEnhanced, T::HintEnhanced, true},
             {"check_updates", Check, T::EnhancedCheckForUpdates, T::HintCheckUpdates, true},
             {"language", Choice, T::SettingsLanguageHeading, T::HintLanguage, true},
         }},
        {SettingsPage::Display,
         {
             Feature("full_screen_travel", T::EnhancedFeatureFullScreen, T::HintFullScreenTravel),
             Feature("sky", T::EnhancedFeatureSky, T::HintSky),
             Feature("lighting", T::EnhancedFeatureLighting, T::HintLighting),
             Feature("health_rings", T::EnhancedFeatureRings, T::HintHealthRings),
             Feature("book_font", T::EnhancedFeatureBookFont, T::HintBookFont),
             Feature("turning_pages", T::EnhancedFeaturePageTurn, T::HintTurningPages),
             {"shadows",
              Choice,
              T::SettingsShadowsHeading,
              T::HintShadows,
              false,
              {T::EnhancedStateOff, T::EnhancedShadowsBlobs, T::EnhancedShadowsSun}},
         }},
        {SettingsPage::Gameplay,
         {
             Feature("continuous_walking", T::EnhancedFeatureContinuousMovement, T::HintContinuousWalking),
             Feature("inventory", T::EnhancedFeatureInventory, T::HintInventory),
             Feature("casting", T::EnhancedFeatureCasting, T::HintCasting),
             {"restore_shop_buyback_bug", Check, T::RestoreShopBuybackBug, T::HintRestoreShopBuybackBug, true},
         }},
        {SettingsPage::Combat,
         {
             Feature("enhanced_combat", T::EnhancedFeatureCombat, T::HintEnhancedCombat),
             {"combat_speed",
              Choice,
              T::SettingsCombatSpeedHeading,
              T::HintCombatSpeed,
              true,
              {T::CombatSpeedSlow, T::CombatSpeedNormal, T::CombatSpeedFast, T::CombatSpeedUltra}},
         }},
        {SettingsPage::Audio,
         {
             {"music_volume", Slider, T::SettingsMusicVolume, T::HintMusicVolume, true},
             {"sound_volume", Slider, T::SettingsSoundVolume, T::HintSoundVolume, true},
         }},
        {SettingsPage::Controls,
         {
             Feature("mouse_look", T::EnhancedFeatureMouseLook, T::HintMouseLook),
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
    return pages.at(page);
}

std::optional<EnhancedFeature> EnhancedSettingsPages::FeatureOf(std::string_view id)
{
    const auto found = std::ranges::find(Features, id, [](const auto& feature) { return feature.first; });
    return found == std::end(Features) ? std::nullopt : std::optional(found->second);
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
    default:
        return T::SettingsPageGameFiles;
    }
}

} // namespace Quillmere
