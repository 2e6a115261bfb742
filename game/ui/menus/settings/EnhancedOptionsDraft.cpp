#include "game/ui/menus/settings/EnhancedOptionsDraft.hpp"

#include <boost/mp11.hpp>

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
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<EnhancedFeature>>(
        [&](auto feature) { draft.Features[feature.value] = GameOptions::GetFeature(feature.value); });
    return draft;
}

bool EnhancedOptionsDraft::SameAs(EnhancedOptionsDraft other) const
{
    for (const auto volume : {&EnhancedOptionsDraft::MusicVolume, &EnhancedOptionsDraft::SoundVolume}) {
        if (std::abs(this->*volume - other.*volume) < 0.001f)
            other.*volume = this->*volume;
    }
    return *this == other;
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
