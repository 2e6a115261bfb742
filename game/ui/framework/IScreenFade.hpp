#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Covers a change of picture. 0 seconds is the old game's own length.
class IScreenFade {
public:
    virtual ~IScreenFade() = default;

    using Change = std::function<Task<>()>;
    virtual Task<> FadeOutAsync([[maybe_unused]] float seconds = 0) { return {}; }
    virtual Task<> FadeInAsync([[maybe_unused]] float seconds = 0) { return {}; }
    /// The old picture stays until the change is made.
    virtual Task<> CutAsync(Change change) { return Start(std::move(change)); }
    /// The same; then a canonical area, which is asked for after the change, opens from its middle.
    virtual Task<> StripeWipeAsync(Change change, std::function<Rect()>, [[maybe_unused]] float seconds = 0)
    {
        return Start(std::move(change));
    }
};

} // namespace Quillmere
