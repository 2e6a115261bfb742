#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Runs the party's visit to a town or a building.
class ILocationScenePlayer {
public:
    virtual ~ILocationScenePlayer() = default;

    /// Begins in the room with this letter, where 1 is A. `leaving` is called just before the town's picture goes.
    virtual Task<> RunAsync(int scene, int letter, std::function<void()> leaving = {}) = 0;
    virtual void Abandon() = 0;
    virtual bool IsOpen() const = 0;
    /// Whether a screen that the town has opened covers it. The travel screen calls Cover when such a screen comes, and
    /// RevealAsync when it has gone.
    virtual bool IsRaisedOver() const = 0;
    virtual Task<> RevealAsync() = 0;
    virtual void Cover() = 0;
};

} // namespace Quillmere
