#pragma once

#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"

namespace Quillmere {

class IPageCurl;

/// Hides changes of screens behind a turning page. Where no page turns, the latest fade from FadeWith hides them;
/// without one, the screens fade by themselves.
class ScreenNavigator final : public IScreenNavigator, public IDispose, public OwnsFlows {
public:
    explicit ScreenNavigator(std::shared_ptr<IPageCurl> pageCurl) : _pageCurl(std::move(pageCurl)) {}

    ScreenPtr Current() const override;
    bool IsChanging() const override { return _made != _turns; }
    Task<> Push(ScreenPtr screen) override { return Push(std::move(screen), true); }
    Task<> PushUnfaded(ScreenPtr screen) override { return Push(std::move(screen), false); }
    Task<> PushOver(ScreenPtr screen) override;
    Task<> PushAndWaitAsync(ScreenPtr screen) override;
    Task<> WhenOffStackAsync(ScreenPtr screen) override;
    Task<> Close(IScreen& screen, int beneath = 0) override { return Close(screen, beneath, true); }
    Task<> CloseUnfaded(IScreen& screen) override { return Close(screen, 0, false); }
    Task<> Replace(ScreenPtr screen) override;
    Task<> ResetTo(ScreenPtr root) override;
    Task<> Clear() override;
    Connection FadeWith(std::shared_ptr<IScreenFade> fade) override;
    /// Releases the screens, since they hold the navigator themselves.
    void Dispose() override;

private:
    struct Entry {
        ScreenPtr screen;
        long showing = 0; // another number each time the screen comes onto the stack
        bool isBase = false;
        bool liesOver = false; // the screen beneath it stays in sight
    };
    using Change = std::function<void()>; // changes `_stack`
    using Fades = std::vector<std::shared_ptr<IScreenFade>>;

    Task<> InTurn(std::function<Task<>()> run);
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
    std::vector<Entry> _stack;                                       // the last one is on top
    long _showings = 0;
    ScreenPtr _shown;
    Task<> _latest; // ends with the change that was asked for last
    // Numbers of changes: the latest asked for, the one under way, and the latest whose screen shows
    long _turns = 0, _running = 0, _made = 0;
};

} // namespace Quillmere
