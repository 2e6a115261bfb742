/*
 * Runs requested changes of the screen stack one at a time, in the order of the requests. InTurn
 * numbers a request and queues it behind _latest. Most then go through Transition, which hides the
 * change behind a turning page or a cover, to ChangeStack. That edits the stack, tells the screens
 * that left it, and lets ShowTop bring _shown in line with Current. Entries that lie over another
 * stand only at the end of the stack, above Current; AddTop drops them before it adds a screen.
 */
#include "game/ui/framework/ScreenNavigator.hpp"

#include "engine/base/Errors.hpp"
#include "engine/tasks/Completion.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/log/ErrorText.hpp"
#include "game/log/StackTrace.hpp"
#include "game/ui/framework/IPageCurl.hpp"
#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

ScreenPtr ScreenNavigator::Current() const
{
    const auto current = std::ranges::find(_stack.rbegin(), _stack.rend(), false, &Entry::liesOver);
    return current == _stack.rend() ? nullptr : current->screen;
}

ScreenPtr ScreenNavigator::Coming() const
{
    const ScreenPtr asked = _asked.lock();
    return !IsChanging() ? nullptr : asked ? asked : Current();
}

// Ended doesn't pass errors on, so a failed change doesn't make the next one in the queue fail.
static Task<> EndOf(Task<> change)
{
    co_await change.Ended();
}

Task<> ScreenNavigator::InTurn(std::function<Task<>()> run, const ScreenPtr& asked)
{
    _asked = asked;
    const long turn = ++_turns;
    const Task<> change = RunInTurn(std::move(run), turn);
    // If the change itself asked for another before it first waited, _latest already belongs to
    // that newer one and must stay.
    if (turn == _turns) // the next change awaits this flow: awaiting that one here throws instead of hanging
        _latest = EndOf(change);
    return change;
}

Task<> ScreenNavigator::RunInTurn(std::function<Task<>()> run, long number)
{
    Completion<> turn;
    // The exchange comes before the first wait, so changes queue in the order in which they were
    // asked for.
    const Task<> before = std::exchange(_latest, turn.AsTask());
    co_await before;
    _running = number;
    co_await Finally(std::move(run), [&] {
        // If changes 2 and 3 are asked for while 1 runs, _turns is 3. The end of 1 sets _made to
        // 1, and IsChanging stays true until 3 is made. Without Set, the queued changes would wait
        // forever.
        _made = number;
        turn.Set();
    });
}

static void CheckScreen(const ScreenPtr& screen)
{
    if (!screen)
        throw Errors::ArgumentNull("screen");
}

Task<> ScreenNavigator::Push(ScreenPtr screen, bool fade)
{
    const auto run = [=, this] {
        CheckScreen(screen);
        return Transition(fade, screen, [=, this] { AddTop(screen); });
    };
    return InTurn(run, screen);
}

/// Calls ShowAsync once the caller awaits the result: a screen that awaits a later change there throws, or it would
/// hang.
static Task<> Show(const ScreenPtr& screen, bool fade)
{
    Completion<> begin;
    const Task<> shown = Start([=, begun = begin.AsTask()]() -> Task<> {
        co_await begun;
        co_await screen->ShowAsync(fade);
    });
    begin.Set();
    return shown;
}

Task<> ScreenNavigator::PushOver(ScreenPtr screen)
{
    // `beneath` is taken when the call is made, not when its turn comes. If another screen is
    // Current by then, nothing is shown, and no error is thrown.
    return InTurn([=, this, beneath = Current()]() -> Task<> {
        CheckScreen(screen);
        if (!beneath || Current() != beneath || IsOnStack(screen))
            co_return;
        _stack.push_back({.screen = screen, .showing = ++_showings, .liesOver = true});
        const Task<> shown = Show(screen, false);
        co_await shown.Ended();
        // ShowTop doesn't handle screens that lie over others, so a failed one is taken off here.
        // It is still the last entry, for no other change runs meanwhile. The error is passed on
        // afterwards.
        if (shown.Status() != TaskStatus::Succeeded)
            co_await ChangeStack(false, [this] { _stack.pop_back(); });
        co_await shown;
    });
}

Task<> ScreenNavigator::PushAndWaitAsync(ScreenPtr screen)
{
    co_await Push(screen);
    co_await WhenOffStackAsync(screen);
}

Task<> ScreenNavigator::WhenOffStackAsync(ScreenPtr screen)
{
    // Waiting for _latest as well lets the change that removed the screen finish, with its fade,
    // before the caller goes on.
    co_await Until([=, this] { return !IsOnStack(screen) && _latest.IsDone(); });
}

Task<> ScreenNavigator::Close(IScreen& screen, int beneath, bool fade)
{
    const auto find = [this, closes = &screen] {
        return std::ranges::find(_stack, closes, [](const Entry& e) { return e.screen.get(); });
    };
    const auto asked = find();
    // The number ties the request to this stay on the stack. If the screen has left and come back
    // before the turn comes, its number differs, and it stays open.
    const long showing = asked == _stack.end() ? 0 : asked->showing; // 0: the screen is still to come
    return InTurn([=, this]() -> Task<> {
        const auto entry = find();
        if (entry == _stack.end() || (showing && entry->showing != showing) ||
            !(entry->liesOver || entry->screen == Current()))
            return {};
        // Whatever lies over the screen goes with it. With A, B, C and O over C, closing C and one
        // beneath gives above = 2 and count = 3, and next is _stack[4 - 3 - 1], which is A. If
        // count takes the whole stack, next is null.
        const auto above = static_cast<std::size_t>(_stack.end() - entry);
        const std::size_t count = std::min(_stack.size(), above + static_cast<std::size_t>(beneath));
        const ScreenPtr next = count < _stack.size() ? _stack[_stack.size() - count - 1].screen : nullptr;
        return Transition(fade && !entry->liesOver, next, [=, this] { Remove(count); });
    });
}

Task<> ScreenNavigator::Replace(ScreenPtr screen)
{
    const auto run = [=, this] {
        CheckScreen(screen);
        return Transition(true, screen, [=, this] {
            std::erase_if(_stack, std::mem_fn(&Entry::liesOver));
            // The new screen inherits the mark of the base, so Remove can still warn when the
            // stack is emptied.
            const bool wasBase = !_stack.empty() && _stack.back().isBase;
            if (!_stack.empty())
                _stack.pop_back();
            AddTop(screen);
            _stack.back().isBase = wasBase;
        });
    };
    return InTurn(run, screen);
}

Task<> ScreenNavigator::ResetTo(ScreenPtr root)
{
    const auto run = [=, this] {
        CheckScreen(root);
        return Transition(true, root, [=, this] {
            // With the stack cleared first, AddTop finds no duplicate. If root was already
            // showing, ChangeStack sees it in both stacks, and it is neither told that it left nor
            // shown again.
            _stack.clear();
            AddTop(root);
            _stack.back().isBase = true;
        });
    };
    return InTurn(run, root);
}

Task<> ScreenNavigator::Clear()
{
    return InTurn([this]() -> Task<> {
        co_await _pageCurl->HoldAsync();
        // No cover is used: the old top screen fades by its own HideAsync, and with an empty stack
        // nothing follows it.
        co_await ChangeStack(true, [this] { _stack.clear(); });
    });
}

Connection ScreenNavigator::FadeWith(std::shared_ptr<IScreenFade> fade)
{
    _fades->push_back(fade);
    // The weak pointer lets a connection outlive the navigator. Once the last fade is taken out,
    // the one added before it counts again.
    return GiveBack([fade, fades = std::weak_ptr(_fades)] {
        if (const auto all = fades.lock())
            all->erase(std::ranges::find(*all, fade));
    });
}

void ScreenNavigator::Dispose()
{
    // Neither OnLeftStack nor HideAsync is called here.
    _stack.clear();
    _shown = nullptr;
}

Task<> ScreenNavigator::Transition(bool fade, ScreenPtr incoming, Change change)
{
    const auto run = [=, this] { return ChangeStack(fade, change); };
    // When this yields true, the page has taken care of the change, and running it again below
    // would alter the stack twice.
    if (fade && co_await _pageCurl->TryTurnAsync(incoming, run))
        co_return;
    // Without a fade, a plain IScreenFade stands in, so the steps below are the same in both
    // cases.
    const auto cover = fade && !_fades->empty() ? _fades->back() : std::make_shared<IScreenFade>();
    const DarknessPtr dark = co_await cover->FadeOutAsync();
    co_await run();
    co_await dark->LiftAsync();
}

/// An error while the screen hides doesn't stop the change.
static Task<> Hide(ScreenPtr screen, bool fade)
{
    const Task<> hidden = Start([=] { return screen->HideAsync(fade); });
    co_await hidden.Ended();
}

Task<> ScreenNavigator::ChangeStack(bool fade, Change change)
{
    // The copy keeps removed screens alive until they have been told and hidden. Going through it
    // backwards, the topmost hears first. A screen that only moved within the stack is skipped.
    const std::vector<Entry> before = _stack;
    change();
    for (auto entry = before.rbegin(); entry != before.rend(); ++entry) {
        if (IsOnStack(entry->screen))
            continue;
        ReportErrors([&] { entry->screen->OnLeftStack(); });
        if (entry->liesOver)
            co_await Hide(entry->screen, false);
    }
    co_await ShowTop(fade);
    _made = _running; // a page may still turn, or a cover lift
}

Task<> ScreenNavigator::ShowTop(bool fade)
{
    Task<> failed;
    // From A to B, the first pass hides A and leaves _shown null, and the second shows B. If B
    // fails, it is popped and the loop tries the screen below, until one shows or the stack is
    // empty.
    while (Current() != _shown) {
        if (const ScreenPtr old = std::exchange(_shown, nullptr)) {
            co_await Hide(old, fade);
            continue;
        }
        const ScreenPtr top = Current();
        const Task<> shown = Show(top, fade);
        co_await shown.Ended();
        if (shown.Status() == TaskStatus::Succeeded) {
            _shown = top;
            continue;
        }
        // An empty task counts as succeeded, so only the first failure is kept. It is thrown at
        // the end, when a screen below may already be showing.
        if (failed.Status() == TaskStatus::Succeeded)
            failed = shown;
        _stack.pop_back();
        ReportErrors([&] { top->OnLeftStack(); });
    }
    co_await failed;
}

void ScreenNavigator::AddTop(const ScreenPtr& screen)
{
    std::erase_if(_stack, std::mem_fn(&Entry::liesOver));
    Entry entry{screen, ++_showings};
    if (const auto known = std::ranges::find(_stack, screen, &Entry::screen); known != _stack.end()) {
        const IScreen& again = *screen;
        Log("").Write(LogLevel::Warning,
                      fmt::format("ScreenNavigator: {} pushed while already on the stack; moving to top.",
                                  FullNameOf(typeid(again))));
        // Keeping the old number lets a Close that was asked for before the move still find its
        // screen.
        entry.showing = known->showing;
        _stack.erase(known);
    }
    _stack.push_back(std::move(entry));
}

void ScreenNavigator::Remove(std::size_t count)
{
    const auto first = _stack.end() - static_cast<std::ptrdiff_t>(count);
    // The base is looked for before the erase, which invalidates `first`. Close limits count to
    // the size of the stack, so `first` can't lie before its begin. A stack without a base may be
    // emptied without a warning.
    const bool hadBase = std::any_of(first, _stack.end(), [](const Entry& entry) { return entry.isBase; });
    _stack.erase(first, _stack.end());
    if (hadBase && _stack.empty())
        Log("").Write(LogLevel::Warning, "ScreenNavigator: Pop emptied the stack -- nothing will be shown. Whoever "
                                         "called this popped a screen it did not push.\n" +
                                             StackTrace());
}

bool ScreenNavigator::IsOnStack(const ScreenPtr& screen) const
{
    return std::ranges::find(_stack, screen, &Entry::screen) != _stack.end();
}

} // namespace Quillmere
