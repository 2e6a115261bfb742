/*
 * Copies the player's options into a draft, compares two drafts and writes the differences back. A
 * table ties each plain option to its field, its loader and its setter, and Load, SwitchOf and
 * Commit all walk that table. The enhanced features are kept in a map instead, filled from the
 * enumerators of their enum. A draft should come from Load, since the lookups by feature throw
 * when the map has no entry.
 */
#include "game/ui/menus/settings/EnhancedOptionsDraft.hpp"

#include "engine/base/Errors.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"

#include <boost/mp11.hpp>

namespace Quillmere {

namespace {

using Draft = EnhancedOptionsDraft;

// The value type is deduced from the table entry, so field, loader and setter must agree on it, or
// the entry doesn't compile.
template <class T>
struct Option {
    std::string_view Id; // of a row in the settings book
    T Draft::* Value;
    T (*Load)();
    void (*Store)(T);
};
constexpr std::tuple Options{
    Option{"enhanced", &Draft::Master, GameOptions::Enhanced, GameOptions::SetEnhanced},
    Option{"shadows", &Draft::Shadows, GameOptions::Shadows, GameOptions::SetShadows},
    Option{"check_updates", &Draft::CheckForUpdates, GameOptions::CheckForUpdates, GameOptions::SetCheckForUpdates},
    Option{"restore_shop_buyback_bug", &Draft::RestoreShopBuybackBug, GameOptions::RestoreShopBuybackBug,
           GameOptions::SetRestoreShopBuybackBug},
    Option{"combat_speed", &Draft::CombatSpeed, GameOptions::CombatSpeed, GameOptions::SetCombatSpeed},
    Option{"music_volume", &Draft::MusicVolume, GameOptions::MusicVolume, GameOptions::SetMusicVolume},
    Option{"sound_volume", &Draft::SoundVolume, GameOptions::SoundVolume, GameOptions::SetSoundVolume},
};

void ForEachOption(auto run)
{
    // Each option may have another type, so `run` must be generic. The fold calls it in the order
    // of the table.
    std::apply([&](const auto&... option) { (run(option), ...); }, Options);
}

} // namespace

EnhancedOptionsDraft EnhancedOptionsDraft::Load()
{
    EnhancedOptionsDraft draft;
    ForEachOption([&](const auto& option) { draft.*option.Value = option.Load(); });
    // Gives every described enumerator an entry, so a feature added to the enum and its
    // description is loaded without a change here.
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<EnhancedFeature>>(
        [&](auto feature) { draft.Features[feature.value] = GameOptions::GetFeature(feature.value); });
    return draft;
}

bool& EnhancedOptionsDraft::SwitchOf(std::string_view id)
{
    bool* found = nullptr;
    ForEachOption([&](const auto& option) {
        // Options of other types must be skipped at compile time, because their address is no
        // bool*. An id such as "combat_speed" is therefore not found by this loop, although the
        // table has it.
        if constexpr (std::is_same_v<decltype(option.Value), bool Draft::*>) {
            if (option.Id == id)
                found = &(this->*option.Value);
        }
    });
    if (found)
        return *found;
    if (const auto feature = EnhancedSettingsPages::FeatureOf(id))
        return (*this)[*feature];
    throw Errors::NotImplemented(fmt::format(
        "The setting \"{}\" is kept nowhere: add it to Options in EnhancedOptionsDraft.cpp or, for a part of the "
        "enhanced presentation, to Features in EnhancedSettingsPages.cpp",
        id));
}

bool EnhancedOptionsDraft::SameAs(EnhancedOptionsDraft other) const
{
    // `other` is a copy, so its volumes can be aligned before the exact comparison. Volumes of 0.5
    // and 0.5004 count as the same, 0.5 and 0.502 don't.
    for (const auto volume : {&EnhancedOptionsDraft::MusicVolume, &EnhancedOptionsDraft::SoundVolume}) {
        if (std::abs(this->*volume - other.*volume) < 0.001f)
            other.*volume = this->*volume;
    }
    return *this == other;
}

void EnhancedOptionsDraft::Commit(const EnhancedOptionsDraft& before) const
{
    ForEachOption([&](const auto& option) {
        // Compares exactly, without the tolerance of SameAs, so even a tiny change of volume is
        // stored here.
        if (this->*option.Value != before.*option.Value)
            option.Store(this->*option.Value);
    });
    // Features are stored whether Master is on or off, so the player's choices outlast a time in
    // the classic look.
    for (const auto& [feature, isOn] : Features) {
        if (isOn != before[feature])
            GameOptions::SetFeature(feature, isOn);
    }
}

} // namespace Quillmere
