#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class WorldEntity;

class IWorldInteractionHandler {
public:
    virtual ~IWorldInteractionHandler() = default;

    virtual std::string Behavior() const = 0; // the kind of thing that it handles, such as "door"
    virtual Task<> HandleAsync(Handle<WorldEntity> thing, bool isPrimary) = 0;
};
struct WorldInteractionHandlers {
    std::vector<std::shared_ptr<IWorldInteractionHandler>> All;
};

} // namespace Quillmere
