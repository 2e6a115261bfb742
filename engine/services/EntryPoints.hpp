#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

/// A service that implements one of these is made and called by the program itself.
namespace Quillmere {

/// Called once, when all services with entry points are made.
struct IInitialize {
    virtual ~IInitialize() = default;
    virtual void Initialize() = 0;
};

/// Started after all services are initialized. `played` fires when the game ends.
struct IStartAsync {
    virtual ~IStartAsync() = default;
    virtual Task<> StartAsync(CancelToken played) = 0;
};

/// Called in every frame, after the input has been read.
struct ITick {
    virtual ~ITick() = default;
    virtual void Tick() = 0;
};

/// Called when the game ends.
struct IDispose {
    virtual ~IDispose() = default;
    virtual void Dispose() = 0;
};

} // namespace Quillmere
