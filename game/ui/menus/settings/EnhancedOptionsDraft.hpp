#pragma once

#include "game/options/GameOptions.hpp"

#include <map>

namespace Quillmere {

/// The player's options while he changes them.
struct EnhancedOptionsDraft {
    bool Master = false; // the enhanced presentation
    ShadowMode Shadows{};
    bool CheckForUpdates = false;
    bool RestoreShopBuybackBug = false;
    int CombatSpeed = 0;
    float MusicVolume = 0, SoundVolume = 0;
    std::map<EnhancedFeature, bool> Features; // as the player has set them, even while Master is off

    static EnhancedOptionsDraft Load();
    /// Ignores differences in volume that nobody can hear.
    bool SameAs(EnhancedOptionsDraft other) const;
    /// Stores only what differs from `before`.
    void Commit(const EnhancedOptionsDraft& before) const;

    /// `id` names a row of the settings book.
    bool& SwitchOf(std::string_view id);
    bool& operator[](EnhancedFeature feature) { return Features.at(feature); }
    bool operator[](EnhancedFeature feature) const { return Features.at(feature); }

private:
    bool operator==(const EnhancedOptionsDraft&) const = default;
};

} // namespace Quillmere
