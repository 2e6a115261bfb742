#pragma once

#include "game/records/locations/GdsSceneRules.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;

/// Loads the rooms of towns, and says which of their hotspots are there at the moment.
class GdsSceneLoader {
public:
    GdsSceneLoader(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<GameSession> session)
        : _resources(std::move(resources)), _session(std::move(session))
    {
    }

    /// Null when there is no such room.
    std::shared_ptr<const GdsScene> Load(GdsSceneRules::Room room) const;
    std::optional<int> ArrivalHotspot(const GdsScene& scene) const;
    /// What was drawn for conditions that hold by chance, by their keys.
    using Lots = std::map<int, std::optional<int>>;
    /// Indices in `scene.Hotspots`. `lots` keeps what is drawn, so that nobody comes and goes during a visit.
    std::vector<int> VisibleHotspots(const GdsScene& scene, Lots& lots) const;

private:
    int Chapter() const;
    int ReadFlag(int key) const;

    const std::shared_ptr<IResourceProviderService> _resources;
    const std::shared_ptr<GameSession> _session;
};

} // namespace Quillmere
