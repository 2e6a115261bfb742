#pragma once

#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class Assets;
class GameSession;
class IPreferencesService;
class IResourceProviderService;
class Scene;
class ZoneScene;

/// Builds a zone from its files: everything that stands on its tiles, its sky, and where one can walk.
class ZoneSceneBuilder final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<Scene> World;
        std::shared_ptr<Quillmere::Assets> Assets;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IPreferencesService> Preferences;
    };
    explicit ZoneSceneBuilder(Needs needs) : _needs(std::move(needs)) {}

    /// A long build takes several frames. Throws NotFound, with the file's name, when the zone lacks a file it needs.
    Task<std::shared_ptr<ZoneScene>> BuildZoneAsync(int zone);

private:
    class Build;

    const Needs _needs;
    const Logger _logger{"ZoneSceneBuilder"};
};

} // namespace Quillmere
