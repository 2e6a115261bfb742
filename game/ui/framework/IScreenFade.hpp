#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Keeps the window dark, and lifts by itself when nothing holds it any more: so a flow that fails leaves no black
/// window. Await LiftAsync to go on when the window is light again.
class Darkness {
public:
    virtual ~Darkness() = default;
    virtual Task<> LiftAsync() { return {}; }
};
using DarknessPtr = std::shared_ptr<Darkness>;

/// Covers a change of the picture. A fade without a length takes as long as in the old game.
class IScreenFade {
public:
    using Seconds = std::optional<float>;

    virtual ~IScreenFade() = default;

    /// Only the newest darkness can lift.
    virtual Task<DarknessPtr> FadeOutAsync([[maybe_unused]] Seconds seconds = {},
                                           [[maybe_unused]] Seconds secondsToLift = {})
    {
        return Start([] { return std::make_shared<Darkness>(); });
    }
    using Change = std::function<Task<>()>;
    /// Shows the old picture until the change is made.
    virtual Task<> CutAsync(Change change) { return Start(std::move(change)); }
    /// Shows the old picture until the change is made. Then the new one opens from the middle of a rectangle to its
    /// sides. The second function gives the rectangle, in pixels of 1600 x 1200.
    virtual Task<> StripeWipeAsync(Change change, std::function<Rect()>, [[maybe_unused]] Seconds seconds = {})
    {
        return Start(std::move(change));
    }
    /// Whether darkness or an old picture hides all changes now.
    virtual bool Hides() const { return false; }
    /// Ends darkness and cuts at once, though the flows that asked for them still run.
    virtual void Uncover() {}
};

} // namespace Quillmere
