#pragma once

#include "game/core/preferences/IPreferencesService.hpp"
#include "game/log/Logger.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

class Assets;
class GameSession;

/// Builds a zone from its files: everything that stands on its tiles, its sky, and where one can walk.
class ZoneSceneBuilder final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<Scene> World;
        std::shared_ptr<Quillmere::Assets> Assets;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IResourceCache> Cache;
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IPreferencesService> Preferences;
    };
    explicit ZoneSceneBuilder(Needs needs) : _needs(std::move(needs)) {}

    /// Lets frames pass while it takes long. Throws NotFound for a file that the zone can't do without, and names it.
    Task<std::shared_ptr<ZoneScene>> BuildZoneAsync(int zone);

private:
    class Build;

    const Needs _needs;
    const Logger _logger{"ZoneSceneBuilder"};
};

/// Cells of the world's map, of 64 by 50, that touch the zone from outside.
std::vector<TileResidency::Tile> OpenNeighbours(const ZoneMap& map, int tileX, int tileY);

} // namespace Quillmere
