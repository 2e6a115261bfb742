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
    /// Whether the town shows in place of the travel screen, which then calls Cover when another screen comes, and
    /// RevealAsync when that has gone.
    virtual bool CoversLand() const = 0;
    virtual Task<> RevealAsync() = 0;
    virtual void Cover() = 0;
};

} // namespace Quillmere
