#pragma once

#include "engine/base/Stream.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Keeps the preferences in `preferences.json`. Until the player changes something there is no such file, and those of
/// the old game count. They also do when the file can't be read; then nothing is written over it, and the preferences
/// menu tries again.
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
    mutable bool _mayBeWhole = false;            // a file that couldn't be read
    bool _isRefused = false;                     // tried once more at the end
    std::optional<Task<>> _loading;
    bool _isLoaded = false;
    Logger _logger = Logger::For<PreferencesService>();
};

} // namespace Quillmere
