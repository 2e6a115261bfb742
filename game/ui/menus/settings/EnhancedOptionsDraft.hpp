#pragma once

#include "game/options/GameOptions.hpp"

#include <map>

namespace Quillmere {

/// The player's options while he thinks them over.
struct EnhancedOptionsDraft {
    bool Master = false; // the enhanced presentation
    ShadowMode Shadows{};
    bool CheckForUpdates = false;
    bool RestoreShopBuybackBug = false;
    int CombatSpeed = 0;
    float MusicVolume = 0, SoundVolume = 0;
    std::map<EnhancedFeature, bool> Features; // each one's own switch, whatever Master says

    /// The options that hold now.
    static EnhancedOptionsDraft Load();
    /// Volumes that nobody could tell apart are the same.
    bool SameAs(EnhancedOptionsDraft other) const;
    /// Stores only what differs. While the settings can't be read, defaults stand in for the player's choices, and must
    /// not replace them.
    void Commit(const EnhancedOptionsDraft& before) const;

    /// `id` is that of the row in the settings book.
    bool& SwitchOf(std::string_view id);
    bool& operator[](EnhancedFeature feature) { return Features.at(feature); }
    bool operator[](EnhancedFeature feature) const { return Features.at(feature); }

private:
    bool operator==(const EnhancedOptionsDraft&) const = default;
};

} // namespace Quillmere
