#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// Changes from one screen to the next by turning a page, as in a book.
class IPageCurl {
public:
    virtual ~IPageCurl() = default;

    /// Calls the function to change to the given screen, and turns a page to it. When no page can turn, returns false
    /// without calling the function.
    virtual Task<bool> TryTurnAsync(ScreenPtr, std::function<Task<>()>)
    {
        return Start([] { return false; });
    }
    /// Keeps a picture of the present page, to turn it over when the next one shows. False when no page can turn.
    virtual Task<bool> HoldAsync()
    {
        return Start([] { return false; });
    }
    virtual Connection Suppress() { return {}; }
    // Cut-scenes
    virtual void TurnOnNextCutsceneFrame() {}
    virtual void CutsceneFrameShown() {}
    virtual bool TakeFadeIn() { return false; } // true: a page turns instead of the fade
};

} // namespace Quillmere
