#pragma once

#include "game/world/model/rules/WorldLight.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"

namespace Quillmere {

class GameSession;

/// Lights the world by the hour and by what burns.
class WorldLightingService {
public:
    explicit WorldLightingService(std::shared_ptr<GameSession> session) : _session(std::move(session)) {}

    void BindSky(Handle<WorldCamera> camera, Handle<ZoneEnvironment> environment, bool isUnderground);
    /// To be called in each frame that shows the world.
    void Refresh();

    const DynamicLighting::Lighting& Current() const { return _current; }

private:
    int LevelOf(LightSourceDecay::Source source) const;

    const std::shared_ptr<GameSession> _session;
    Handle<WorldCamera> _camera;
    Handle<ZoneEnvironment> _environment;
    bool _isUnderground = false;
    DynamicLighting::Lighting _current;
};

} // namespace Quillmere
