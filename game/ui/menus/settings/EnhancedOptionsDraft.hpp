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
    std::map<EnhancedFeature, bool> Features; // their own switches, whatever the master says

    /// Those that hold now.
    static EnhancedOptionsDraft Load();
    /// Volumes that nobody could tell apart are the same.
    bool SameAs(EnhancedOptionsDraft other) const;
    /// Stores what differs. What the player hasn't touched may be a default that stands in for his choice, while the
    /// settings can't be read.
    void Commit(const EnhancedOptionsDraft& before) const;

    /// By the id of its row in the settings book.
    bool& SwitchOf(std::string_view id);
    bool& operator[](EnhancedFeature feature) { return Features.at(feature); }
    bool operator[](EnhancedFeature feature) const { return Features.at(feature); }

private:
    bool operator==(const EnhancedOptionsDraft&) const = default;
};

} // namespace Quillmere
