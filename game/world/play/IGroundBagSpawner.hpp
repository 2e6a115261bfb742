#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class RuntimeContainer;

class IGroundBagSpawner {
public:
    virtual ~IGroundBagSpawner() = default;

    /// Shows a bag at its place in the land. A bag that is already shown moves there.
    virtual Task<> SpawnAsync(std::shared_ptr<RuntimeContainer>) { return {}; }
    virtual void Despawn(const RuntimeContainer&) {}
};

} // namespace Quillmere
