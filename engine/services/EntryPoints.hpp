#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

/// What a service implements so that the program makes and calls it by itself.
namespace Quillmere {

/// Called once, when all such services are there.
struct IInitialize {
    virtual ~IInitialize() = default;
    virtual void Initialize() = 0;
};

/// Started after all are initialized. `played` fires when the game ends.
struct IStartAsync {
    virtual ~IStartAsync() = default;
    virtual Task<> StartAsync(CancelToken played) = 0;
};

/// Called in every frame, with the input.
struct ITick {
    virtual ~ITick() = default;
    virtual void Tick() = 0;
};

/// Called when the services end.
struct IDispose {
    virtual ~IDispose() = default;
    virtual void Dispose() = 0;
};

} // namespace Quillmere
