#pragma once

#include "engine/base/Stream.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Keeps the preferences in `preferences.json`. Without that file, or while it can't be read, the old game's
/// preferences count. A file that can't be read is never written over, and the preferences menu reads it again.
class PreferencesService final : public IPreferencesService, public OwnsFlows {
public:
    PreferencesService(const Path& dataFolder, std::shared_ptr<IResourceProviderService> resources)
        : _filePath(dataFolder / "preferences.json"), _resources(std::move(resources))
    {
    }
    ~PreferencesService() override;

    const Preferences& Current() const override;
    Task<> EnsureLoadedAsync() override;
    Task<Preferences> GetDefaultsAsync() override;
    void Apply(const Preferences& working) override;

private:
    Task<> LoadAsync();
    std::optional<Preferences> ReadFile() const;
    void Save();

    Path _filePath;
    std::shared_ptr<IResourceProviderService> _resources;
    mutable std::optional<Preferences> _current; // read at the first question
    mutable bool _mayBeWhole = false;            // the file couldn't be read, and may hold the player's choices
    bool _isRefused = false;                     // the disk refused the last change: written once more at the end
    std::optional<Task<>> _loading;
    bool _isLoaded = false;
    Logger _logger = Logger::For<PreferencesService>();
};

} // namespace Quillmere
