#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/tasks/Task.hpp"
#include "game/world/fights/IEncounters.hpp"

namespace Quillmere {

class SceneObject;

class IEncounterActorSprites {
public:
    virtual ~IEncounterActorSprites() = default;

    /// Adds the monsters below an object, ready to be clicked.
    virtual Task<> BuildAsync(PlacedActors, Handle<SceneObject>) { return {}; }
    /// Lets the monsters below an object go on with their rounds. The function says where there is road.
    virtual void Step(SceneObject&, const std::function<bool(int x, int y)>&) {}
};

} // namespace Quillmere
