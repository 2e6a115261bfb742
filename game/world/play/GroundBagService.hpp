#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/log/Logger.hpp"
#include "game/world/play/IGroundBagSpawner.hpp"

namespace Quillmere {

class GameSession;
class ZoneScene;

class GroundBagService final : public IGroundBagSpawner, public OwnsFlows {
public:
    explicit GroundBagService(std::shared_ptr<GameSession> session) : _session(std::move(session)) {}

    /// Shows the bags that the party has dropped in this zone, and what lay there from the beginning.
    Task<> EnterZoneAsync(std::shared_ptr<ZoneScene> zone);

    Task<> SpawnAsync(std::shared_ptr<RuntimeContainer> bag) override;
    void Despawn(const RuntimeContainer& bag) override;

private:
    Task<> ShowAsync(std::shared_ptr<RuntimeContainer> container, int worldItem, std::string name);

    const std::shared_ptr<GameSession> _session;
    const Logger _logger{"GroundBagService"};
    std::weak_ptr<ZoneScene> _zone;
    Handle<SceneObject> _group;
    std::map<const RuntimeContainer*, Handle<SceneObject>> _spawned;
};

} // namespace Quillmere
