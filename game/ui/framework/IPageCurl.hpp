#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// Turns the old screen like the page of a book.
class IPageCurl {
public:
    virtual ~IPageCurl() = default;

    /// Gets the coming screen and what brings it. False: the caller makes the change.
    virtual Task<bool> TryTurnAsync(ScreenPtr, std::function<Task<>()>)
    {
        return Start([] { return false; });
    }
    /// Keeps the picture of the screen for the next change. False when pages don't turn.
    virtual Task<bool> HoldAsync()
    {
        return Start([] { return false; });
    }
    virtual Connection Suppress() { return {}; }
    // Cut-scenes
    virtual void TurnOnNextCutsceneFrame() {}
    virtual void CutsceneFrameShown() {}
    virtual bool TakeFadeIn() { return false; } // true: the turn takes the place of this fade
};

} // namespace Quillmere
