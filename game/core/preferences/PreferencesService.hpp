#pragma once

#include "engine/base/Stream.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Keeps the preferences in `preferences.json`. Without a readable file, the old game's defaults apply. One that can't
/// be read stays until the player changes something; then it is renamed to end in ".failed".
class PreferencesService final : public IPreferencesService {
public:
    PreferencesService(const Path& dataFolder, std::shared_ptr<IResourceProviderService> resources)
        : _filePath(dataFolder / "preferences.json"), _resources(std::move(resources))
    {
    }
    ~PreferencesService() override;

    const Preferences& Current() const override;
    void EnsureLoaded() override;
    Preferences GetDefaults() override;
    void Apply(const Preferences& working) override;

private:
    std::optional<Preferences> ReadFile() const;
    /// Takes the player's choices out of a file that couldn't be read before, because the disk was away.
    bool ReadsAfterAll();
    void Save();

    Path _filePath;
    std::shared_ptr<IResourceProviderService> _resources;
    mutable std::optional<Preferences> _current;
    mutable bool _isUnreadable = false;
    bool _isRefused = false; // saving failed; the destructor tries again
    bool _isLoaded = false;
    Logger _logger = Logger::For<PreferencesService>();
};

} // namespace Quillmere
