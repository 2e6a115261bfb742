#pragma once

#include "game/log/Logger.hpp"
#include "game/world/model/rules/WorldLight.hpp"
#include "game/world/model/scene/EnhancedSky.hpp"

namespace Quillmere {

class GameSession;
class PartyUpkeepService;
class ZoneScene;

/// Lights the world by the time of day, and by the party's lamps and light spells.
class WorldLightingService {
public:
    WorldLightingService(std::shared_ptr<GameSession> session, std::shared_ptr<PartyUpkeepService> upkeep,
                         std::shared_ptr<const Assets> art)
        : _session(std::move(session)), _upkeep(std::move(upkeep)), _art(std::move(art))
    {
    }

    struct Zone {
        Handle<WorldCamera> Camera;
        std::shared_ptr<const ZoneScene> Scene;
    };
    /// Without a scene there is no enhanced sky.
    void BindSky(Zone zone);
    /// To be called in each frame that shows the world. While the party rests, the light stays as it is.
    void Refresh();

    const DynamicLighting::Lighting& Current() const { return _current; }

private:
    bool IsUnderground() const;
    int LevelOf(LightSourceDecay::Source source) const;
    Vec4 CarriedLamp() const;
    void LightSky();

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<PartyUpkeepService> _upkeep;
    const std::shared_ptr<const Assets> _art;
    const Logger _logger = Logger::For<WorldLightingService>();
    Zone _zone;
    Handle<EnhancedSky> _sky;
    DynamicLighting::Lighting _current;
};

} // namespace Quillmere
