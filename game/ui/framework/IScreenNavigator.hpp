#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class IScreenFade;

/// The stack of screens, of which the top one shows. Changes run one after another. So a screen's ShowAsync must not
/// await another change: this throws, and the screen doesn't show.
class IScreenNavigator {
public:
    virtual ~IScreenNavigator() = default;

    virtual ScreenPtr Current() const = 0;
    /// True from the moment another screen is asked for until it shows. Keys and clicks reach no screen meanwhile.
    virtual bool IsChanging() const = 0;
    virtual Task<> Push(ScreenPtr screen) = 0;
    virtual Task<> PushUnfaded(ScreenPtr screen) = 0;
    /// Shows a screen above Current, which stays in sight and stays Current. The new screen goes when Current goes.
    virtual Task<> PushOver(ScreenPtr screen) = 0;
    /// Ends when the screen has left the stack again.
    virtual Task<> PushAndWaitAsync(ScreenPtr screen) = 0;
    virtual Task<> WhenOffStackAsync(ScreenPtr screen) = 0;
    /// Closes the screen and `beneath` more under it. Does nothing when the screen isn't in sight.
    virtual Task<> Close(IScreen& screen, int beneath = 0) = 0;
    virtual Task<> CloseUnfaded(IScreen& screen) = 0;
    virtual Task<> Replace(ScreenPtr screen) = 0;
    virtual Task<> ResetTo(ScreenPtr root) = 0;
    virtual Task<> Clear() = 0;
    /// Covers all changes with this fade while the connection is kept.
    virtual Connection FadeWith(std::shared_ptr<IScreenFade> fade) = 0;
};

} // namespace Quillmere
