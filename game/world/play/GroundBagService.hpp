#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class GameSession;
class RuntimeContainer;
class ZoneScene;

class GroundBagService {
public:
    explicit GroundBagService(std::shared_ptr<GameSession> session) : _session(std::move(session)) {}

    /// Shows the bags that the party has dropped in this zone, and what lay there from the beginning.
    void EnterZone(const std::shared_ptr<ZoneScene>& zone);

    /// Shows a bag at its place in the land. A bag that is already shown moves there.
    void Spawn(const std::shared_ptr<RuntimeContainer>& bag);
    void Despawn(const RuntimeContainer& bag);

private:
    void Show(const RuntimeContainer& container, int worldItem, std::string_view name);

    const std::shared_ptr<GameSession> _session;
    const Logger _logger{"GroundBagService"};
    std::weak_ptr<ZoneScene> _zone;
    Handle<SceneObject> _group;
    std::map<const RuntimeContainer*, Handle<SceneObject>> _spawned;
};

} // namespace Quillmere
