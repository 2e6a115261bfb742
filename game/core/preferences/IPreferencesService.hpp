#pragma once

#include "engine/base/Signal.hpp"
#include "game/records/party/Preferences.hpp"

namespace Quillmere {

/// The old game's options, as the player has set them.
class IPreferencesService {
public:
    virtual ~IPreferencesService() = default;

    /// What the player has chosen, or else defaults.
    virtual const Preferences& Current() const = 0;
    Signal<> Changed;

    virtual void EnsureLoaded() = 0;
    virtual Preferences GetDefaults() = 0;
    /// Makes these the current preferences and saves them.
    virtual void Apply(const Preferences& working) = 0;
};

} // namespace Quillmere
