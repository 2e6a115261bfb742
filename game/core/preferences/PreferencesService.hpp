#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Stream.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Keeps the preferences in `preferences.json`. Without a readable file, the old game's defaults apply. What the player
/// changes is put into what the file holds then. If that can't be read, it is kept beside the new file.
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
    bool HasChanges() const { return !_changes.Members().empty(); }
    /// Takes over what the file holds, except for what the player has changed since. False when it can't be read.
    bool ReadAgain();
    void Save();

    Path _filePath;
    std::shared_ptr<IResourceProviderService> _resources;
    mutable std::optional<Preferences> _current;
    mutable bool _isUnreadable = false;
    Json _changes = Json::Object(); // what isn't in the file yet
    bool _isLoaded = false;
    Logger _logger = Logger::For<PreferencesService>();
};

} // namespace Quillmere
