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

void EnhancedOptionsDraft::Commit(const EnhancedOptionsDraft& before) const
{
    const auto store = [&](auto member, auto set) {
        if (this->*member != before.*member)
            set(this->*member);
    };
    store(&EnhancedOptionsDraft::Master, GameOptions::SetEnhanced);
    store(&EnhancedOptionsDraft::Shadows, GameOptions::SetShadows);
    store(&EnhancedOptionsDraft::CheckForUpdates, GameOptions::SetCheckForUpdates);
    store(&EnhancedOptionsDraft::RestoreShopBuybackBug, GameOptions::SetRestoreShopBuybackBug);
    store(&EnhancedOptionsDraft::CombatSpeed, GameOptions::SetCombatSpeed);
    store(&EnhancedOptionsDraft::MusicVolume, GameOptions::SetMusicVolume);
    store(&EnhancedOptionsDraft::SoundVolume, GameOptions::SetSoundVolume);
    for (const auto& [feature, isOn] : Features) {
        if (isOn != before[feature])
            GameOptions::SetFeature(feature, isOn);
    }
}

} // namespace Quillmere
