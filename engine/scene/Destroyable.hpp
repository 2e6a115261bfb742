#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"

#include <optional>

namespace Quillmere {

/// Base of scene objects and components. Destroyed ones stay in memory to the end of the frame and of their flows.
class Destroyable : public OwnsFlows {
public:
    virtual ~Destroyable() = default;

    bool IsAlive() const { return _isAlive; }
    /// Fires when this is destroyed.
    CancelToken Life();

protected:
    Destroyable() = default;
    Destroyable(const Destroyable&) = delete;
    Destroyable& operator=(const Destroyable&) = delete;

    /// False once the destruction begins.
    bool Stays() const { return _isAlive && !_isLeaving; }

    bool _isLeaving = false;

private:
    friend class Scene;
    void End();

    bool _isAlive = true;
    std::optional<CancelSource> _life;
};

} // namespace Quillmere
