#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/Task.hpp"
#include "game/records/party/Preferences.hpp"

namespace Quillmere {

/// The player's copy of the old game's options.
class IPreferencesService {
public:
    virtual ~IPreferencesService() = default;

    /// The preferences in force: the player's, if there are any. Until they are loaded, else those of a new record.
    virtual const Preferences& Current() const = 0;
    /// Raised when others are in force.
    Signal<> Changed;

    /// Loads them once, however many wait for it.
    virtual Task<> EnsureLoadedAsync() = 0;
    /// What the old game came with.
    virtual Task<Preferences> GetDefaultsAsync() = 0;
    /// Puts a copy into force and keeps it for the next start.
    virtual void Apply(const Preferences& working) = 0;
};

} // namespace Quillmere
