#pragma once

#include "engine/base/Signal.hpp"
#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class IPageCurl;
class IScreenFade;

/// The stack of screens, of which the top one shows. Changes wait their turn, so a screen that awaits one in its show
/// hook doesn't show: ask, and go on. A change is covered by a page that turns, else by the fade that was asked for,
/// else by the screens' own.
class ScreenNavigator final : public IDispose, public OwnsFlows {
public:
    explicit ScreenNavigator(std::shared_ptr<IPageCurl> pageCurl) : _pageCurl(std::move(pageCurl)) {}

    ScreenPtr Current() const;
    /// True from the moment another screen is asked for until it is there. The screen that still shows takes no orders
    /// meanwhile.
    bool IsChanging() const { return _made != _turns; }
    Task<> Push(ScreenPtr screen) { return Push(std::move(screen), true); }
    Task<> PushUnfaded(ScreenPtr screen) { return Push(std::move(screen), false); }
    /// Shows a screen over the current one, which stays in sight and stays the current one. The new screen goes with it
    /// at the latest.
    Task<> PushOver(ScreenPtr screen);
    /// Ends when the screen has left the stack again.
    Task<> PushAndWaitAsync(ScreenPtr screen);
    Task<> WhenOffStackAsync(ScreenPtr screen);
    /// The way out of a screen, and of so many beneath it. Only the current one closes, or what lies over it, and once
    /// a showing.
    Task<> Close(IScreen& screen, int beneath = 0) { return Close(screen, beneath, true); }
    Task<> CloseUnfaded(IScreen& screen) { return Close(screen, 0, false); }
    /// Shows a screen in the place of the current one.
    Task<> Replace(ScreenPtr screen);
    Task<> ResetTo(ScreenPtr root);
    Task<> Clear();
    /// Covers its changes with this fade while the connection is kept.
    Connection FadeWith(std::shared_ptr<IScreenFade> fade);
    /// Lets go of the screens, which hold the navigator themselves.
    void Dispose() override;

private:
    struct Entry {
        ScreenPtr screen;
        long showing = 0; // a screen that comes back has another number
        bool isBase = false;
        bool liesOver = false; // the one before, which shows, too
    };
    using Change = std::function<void()>; // of the stack
    using Fades = std::vector<std::shared_ptr<IScreenFade>>;

    /// Runs once all that was asked for before has ended.
    Task<> InTurn(std::function<Task<>()> run);
    Task<> RunInTurn(std::function<Task<>()> run, long number);
    Task<> Push(ScreenPtr screen, bool fade);
    Task<> Close(IScreen& screen, int beneath, bool fade);
    Task<> Transition(bool fade, ScreenPtr incoming, Change change);
    Task<> ChangeStack(bool fade, Change change);
    /// A screen that doesn't show leaves the stack, and what lies beneath it shows.
    Task<> ShowTop(bool fade);
    void AddTop(const ScreenPtr& screen);
    void Remove(std::size_t count);
    bool IsOnStack(const ScreenPtr& screen) const;

    const std::shared_ptr<IPageCurl> _pageCurl;
    const std::shared_ptr<Fades> _fades = std::make_shared<Fades>(); // the last one counts
    std::vector<Entry> _stack;                                       // the last one is on top
    long _showings = 0;
    ScreenPtr _shown;
    Task<> _latest;                           // turn
    long _turns = 0, _running = 0, _made = 0; // the last one asked for, the one under way, and whose screen is there
};

} // namespace Quillmere
