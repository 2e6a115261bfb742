#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/tasks/Task.hpp"
#include "game/world/fights/IEncounters.hpp"

namespace Quillmere {

class SceneObject;

class IEncounterActorSprites {
public:
    virtual ~IEncounterActorSprites() = default;

    /// Adds them below an object, with what a click on them finds.
    virtual Task<> BuildAsync(PlacedActors, Handle<SceneObject>) { return {}; }
    /// Lets those below it go on with their rounds. The question is whether a place is road.
    virtual void Step(SceneObject&, const std::function<bool(int x, int y)>&) {}
};

} // namespace Quillmere
