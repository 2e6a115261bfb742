#pragma once

#include "engine/base/Signal.hpp"
#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class IPageCurl;
class IScreenFade;

/// The stack of screens, of which the top one shows. Changes run one after another. So a screen's ShowAsync must not
/// await another change: this throws, and the screen doesn't show.
class ScreenNavigator final : public IDispose, public OwnsFlows {
public:
    explicit ScreenNavigator(std::shared_ptr<IPageCurl> pageCurl) : _pageCurl(std::move(pageCurl)) {}

    ScreenPtr Current() const;
    /// True from the moment another screen is asked for until it shows. Keys and clicks reach no screen meanwhile.
    bool IsChanging() const { return _made != _turns; }
    /// While screens change: the one that was asked for last, or Current if one was only closed. Else null.
    ScreenPtr Coming() const;
    Task<> Push(ScreenPtr screen) { return Push(std::move(screen), true); }
    Task<> PushUnfaded(ScreenPtr screen) { return Push(std::move(screen), false); }
    /// Shows a screen above Current, which stays in sight and stays Current. The new screen goes when Current goes.
    Task<> PushOver(ScreenPtr screen);
    /// Ends when the screen has left the stack again.
    Task<> PushAndWaitAsync(ScreenPtr screen);
    Task<> WhenOffStackAsync(ScreenPtr screen);
    /// Closes the screen and `beneath` more under it. Does nothing when the screen isn't in sight.
    Task<> Close(IScreen& screen, int beneath = 0) { return Close(screen, beneath, true); }
    Task<> CloseUnfaded(IScreen& screen) { return Close(screen, 0, false); }
    Task<> Replace(ScreenPtr screen);
    Task<> ResetTo(ScreenPtr root);
    Task<> Clear();
    /// Covers changes with this fade while the connection is kept, except where a page turns.
    Connection FadeWith(std::shared_ptr<IScreenFade> fade);
    /// Releases the screens, since they hold the navigator themselves.
    void Dispose() override;

private:
    struct Entry {
        ScreenPtr screen;
        long showing = 0; // another number each time the screen comes onto the stack
        bool isBase = false;
        bool liesOver = false; // the screen beneath it stays in sight
    };
    using Change = std::function<void()>;
    using Fades = std::vector<std::shared_ptr<IScreenFade>>;

    Task<> InTurn(std::function<Task<>()> run, const ScreenPtr& asked = nullptr);
    Task<> RunInTurn(std::function<Task<>()> run, long number);
    Task<> Push(ScreenPtr screen, bool fade);
    Task<> Close(IScreen& screen, int beneath, bool fade);
    Task<> Transition(bool fade, ScreenPtr incoming, Change change);
    Task<> ChangeStack(bool fade, Change change);
    /// Shows the top screen. If that fails, the screen leaves the stack, and the next one shows.
    Task<> ShowTop(bool fade);
    void AddTop(const ScreenPtr& screen);
    void Remove(std::size_t count);
    bool IsOnStack(const ScreenPtr& screen) const;

    const std::shared_ptr<IPageCurl> _pageCurl;
    const std::shared_ptr<Fades> _fades = std::make_shared<Fades>(); // the last one counts
    std::vector<Entry> _stack;
    long _showings = 0;
    ScreenPtr _shown;
    std::weak_ptr<IScreen> _asked;
    Task<> _latest; // ends with the change that was asked for last
    // Numbers of changes: the latest asked for, the one under way, and the latest whose screen shows
    long _turns = 0, _running = 0, _made = 0;
};

} // namespace Quillmere
