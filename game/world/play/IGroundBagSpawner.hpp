#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class RuntimeContainer;

class IGroundBagSpawner {
public:
    virtual ~IGroundBagSpawner() = default;

    /// Shows a bag at its place. One that shows already moves there.
    virtual Task<> SpawnAsync(std::shared_ptr<RuntimeContainer>) { return {}; }
    virtual void Despawn(const RuntimeContainer&) {}
};

} // namespace Quillmere
