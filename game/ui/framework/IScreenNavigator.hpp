#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class IScreenFade;

/// The stack of screens, of which the top one shows. Changes wait their turn, so a screen that awaits one in its show
/// hook doesn't show: ask, and go on.
class IScreenNavigator {
public:
    virtual ~IScreenNavigator() = default;

    virtual ScreenPtr Current() const = 0;
    /// True from the moment another screen is asked for until it is there. The screen that still shows takes no orders
    /// meanwhile.
    virtual bool IsChanging() const = 0;
    virtual Task<> Push(ScreenPtr screen) = 0;
    virtual Task<> PushUnfaded(ScreenPtr screen) = 0;
    /// Shows a screen over the current one, which stays in sight and stays the current one. The new screen goes with it
    /// at the latest.
    virtual Task<> PushOver(ScreenPtr screen) = 0;
    /// Ends when the screen has left the stack again.
    virtual Task<> PushAndWaitAsync(ScreenPtr screen) = 0;
    virtual Task<> WhenOffStackAsync(ScreenPtr screen) = 0;
    /// The way out of a screen, and of so many beneath it. Only the current one closes, or what lies over it, and once
    /// a showing.
    virtual Task<> Close(IScreen& screen, int beneath = 0) = 0;
    virtual Task<> CloseUnfaded(IScreen& screen) = 0;
    /// Shows a screen in the place of the current one.
    virtual Task<> Replace(ScreenPtr screen) = 0;
    virtual Task<> ResetTo(ScreenPtr root) = 0;
    virtual Task<> Clear() = 0;
    /// Covers its changes with this fade while the connection is kept.
    virtual Connection FadeWith(std::shared_ptr<IScreenFade> fade) = 0;
};

} // namespace Quillmere
