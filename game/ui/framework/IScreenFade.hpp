#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Keeps the window dark. Lifts by itself when its last user lets go of it, so a flow that fails leaves no black
/// window. To go on in the light, await LiftAsync.
class Darkness {
public:
    virtual ~Darkness() = default;
    virtual Task<> LiftAsync() { return {}; }
};
using DarknessPtr = std::shared_ptr<Darkness>;

/// Covers a change of picture. Without a length it takes as long as in the old game.
class IScreenFade {
public:
    using Seconds = std::optional<float>;

    virtual ~IScreenFade() = default;

    /// Of several darknesses the newest counts: the others have nothing left to lift.
    virtual Task<DarknessPtr> FadeOutAsync([[maybe_unused]] Seconds seconds = {},
                                           [[maybe_unused]] Seconds secondsToLift = {})
    {
        return Start([] { return std::make_shared<Darkness>(); });
    }
    using Change = std::function<Task<>()>;
    /// The old picture stays until the change is made.
    virtual Task<> CutAsync(Change change) { return Start(std::move(change)); }
    /// Keeps the old picture until the change is made; then a canonical area, which is asked for after the change,
    /// opens from its middle.
    virtual Task<> StripeWipeAsync(Change change, std::function<Rect()>, [[maybe_unused]] Seconds seconds = {})
    {
        return Start(std::move(change));
    }
};

} // namespace Quillmere
