#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/Task.hpp"
#include "game/records/party/Preferences.hpp"

namespace Quillmere {

/// The player's copy of the old game's options.
class IPreferencesService {
public:
    virtual ~IPreferencesService() = default;

    /// The player's preferences, else the old game's. Until these are loaded, those of a new record.
    virtual const Preferences& Current() const = 0;
    Signal<> Changed;

    /// Loads only once, however many callers wait.
    virtual Task<> EnsureLoadedAsync() = 0;
    /// What the old game came with.
    virtual Task<Preferences> GetDefaultsAsync() = 0;
    /// Keeps a copy, also for the next start.
    virtual void Apply(const Preferences& working) = 0;
};

} // namespace Quillmere
