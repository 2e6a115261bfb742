#include "game/ui/menus/settings/EnhancedOptionsDraft.hpp"

namespace Quillmere {

EnhancedOptionsDraft EnhancedOptionsDraft::Load()
{
    EnhancedOptionsDraft draft{
        .Master = GameOptions::Enhanced(),
        .Shadows = GameOptions::Shadows(),
        .CheckForUpdates = GameOptions::CheckForUpdates(),
        .RestoreShopBuybackBug = GameOptions::RestoreShopBuybackBug(),
        .CombatSpeed = GameOptions::CombatSpeed(),
        .MusicVolume = GameOptions::MusicVolume(),
        .SoundVolume = GameOptions::SoundVolume(),
    };
    for (int i = 0; i <= static_cast<int>(EnhancedFeature::Combat); i++) {
        const auto feature = static_cast<EnhancedFeature>(i);
        draft.Features[feature] = GameOptions::GetFeature(feature);
    }
    return draft;
}

bool EnhancedOptionsDraft::SameAs(const EnhancedOptionsDraft& other) const
{
    const auto sounds = [](float a, float b) { return std::abs(a - b) < 0.001f; };
    return Master == other.Master && Shadows == other.Shadows && CheckForUpdates == other.CheckForUpdates &&
           RestoreShopBuybackBug == other.RestoreShopBuybackBug && CombatSpeed == other.CombatSpeed &&
           sounds(MusicVolume, other.MusicVolume) && sounds(SoundVolume, other.SoundVolume) &&
           Features == other.Features;
}

void EnhancedOptionsDraft::Commit() const
{
    GameOptions::SetEnhanced(Master);
    GameOptions::SetShadows(Shadows);
    GameOptions::SetCheckForUpdates(CheckForUpdates);
    GameOptions::SetRestoreShopBuybackBug(RestoreShopBuybackBug);
    GameOptions::SetCombatSpeed(CombatSpeed);
    GameOptions::SetMusicVolume(MusicVolume);
    GameOptions::SetSoundVolume(SoundVolume);
    for (const auto& [feature, isOn] : Features)
        GameOptions::SetFeature(feature, isOn);
}

} // namespace Quillmere
