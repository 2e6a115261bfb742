/*
 * Shows dialogue pages as a stack and carries each through its life: built, opened, waited for,
 * then removed or left standing. ShowAsync runs these steps, and the way of waiting is passed in
 * as a method: reading, answering or accepting. The list of pages is shared by all calls, with the
 * newest last. IsDone marks a page that no call is waiting on, so a new page may clear it away; a
 * page beneath an unfinished one holds back its input until that one is done. Since a page can be
 * removed during any wait, the code tests IsShown after waiting.
 */
#include "game/dialogue/overlay/DialogOverlay.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/overlay/DialogOpenWipe.hpp"
#include "game/dialogue/rules/DialogTextSpeed.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/letters/GameTextBlock.hpp"
#include "game/ui/framework/templates/TouchGestures.hpp"

namespace Quillmere {

using enum DialogEntryFlags;

// Also the result when nothing was asked or the page went away before an answer.
static constexpr int NoPick = -1;

Task<int> DialogOverlay::ShowEntryCore(DialogPage page, CancelToken token)
{
    // Without a way to wait, ShowAsync returns as soon as the page has opened, and leaves it
    // standing.
    if (!page.WaitForInput)
        return ShowAsync(std::move(page), nullptr, token);
    const auto wait = page.Choices.empty() ? &DialogOverlay::ReadAsync : &DialogOverlay::AnswerAsync;
    return ShowAsync(std::move(page), wait, token);
}

Task<bool> DialogOverlay::AcceptOrCancelAsync(DialogPage page, CancelToken token)
{
    // AcceptAsync listens for a plain yes or no, so buttons on the page would have no one to serve
    // them.
    page.Choices.clear();
    co_return co_await ShowAsync(std::move(page), &DialogOverlay::AcceptAsync, token) == 1;
}

Task<> DialogOverlay::PutAwayLastPageAsync(CancelToken token)
{
    const auto stays = [](const PagePtr& page) { return page->IsDone && page->StaysAfterwards; };
    const auto last = std::ranges::find_if(_pages.rbegin(), _pages.rend(), stays); // others may lie above it
    if (last == _pages.rend())
        co_return;
    const PagePtr page = *last;
    co_await Finally(
        [&]() -> Task<> {
            // The player has turned this page already, so only the cleanup below is left to do.
            if (page->IsRead)
                co_return;
            page->IsDone = false; // or the next dialogue that opens above it would take it away
            page->TakeClicks();
            co_await TurnAsync(page, "dialog-narrative", DeadlineOf(*page), token);
            // Reached only if the turn ends normally. When it throws, IsRead stays false and the
            // cleanup removes the page even if it is meant to stay drawn.
            page->IsDone = page->IsRead = true;
        },
        [&] {
            if (page->IsRead && page->What.StaysDrawn) {
                page->LetClicksThrough();
                return;
            }
            page->Remove();
            std::erase(_pages, page);
        });
}

void DialogOverlay::ClearDialog()
{
    // The list is emptied before the first page is removed, so code that runs during a removal
    // doesn't find half of it.
    for (const PagePtr& page : std::exchange(_pages, {}))
        page->Remove();
}

bool DialogOverlay::ShowsPage() const
{
    return !_pages.empty() && _pages.back()->HidesAll;
}

void DialogOverlay::LetClicksThroughPanel()
{
    if (!_pages.empty())
        _pages.back()->LetClicksThrough();
}

Task<bool> DialogOverlay::ReadOnAsync(CancelToken token)
{
    // A copy of the pointer, which keeps the page alive across the waits below even if it leaves
    // the list.
    const PagePtr page = _pages.empty() ? nullptr : _pages.back();
    if (!page || page->Words->LinesRemaining() == 0)
        co_return false;
    page->TakeClicks();
    for (bool isLast = false; !isLast && page->IsShown(); page->Words->AdvancePage()) {
        isLast = page->Words->LinesRemaining() == 0;
        co_await TurnAsync(page, "dialog-narrative", DeadlineOf(*page), token);
    }
    page->LetClicksThrough();
    co_return true;
}

Task<int> DialogOverlay::ShowAsync(DialogPage what, WaitForPlayer wait, CancelToken token)
{
    const std::optional<std::uint32_t> id = what.Entry->Id;
    PagePtr page;
    co_return co_await Finally(
        [&]() -> Task<int> {
            try {
                // Declared before the connection, so that it outlives the layer whose handler
                // writes to it.
                bool isAccepted = false; // before the page has opened
                Connection beneath;      // keeps keys from the screen beneath meanwhile
                if (wait)
                    beneath = _needs.Keys->Push({
                        .Id = "dialog-opening",
                        .OnActivate = [&, isKnown = what.IsKnownByHeart] { isAccepted = isKnown; },
                        .MustBeSeen = what.IsKnownByHeart,
                        .IsKnownByHeart = what.IsKnownByHeart,
                    });
                // Comes after the push, so keys are already held back while the page is built and
                // opens.
                page = PutUp(what);
                co_await OpenAsync(page, token);
                const bool isAsked = wait && page->IsShown();
                // On a page known by heart, a key pressed during the opening counts as a yes and
                // the wait is skipped. The 1 is what AcceptAsync returns for yes.
                const int answer = !isAsked ? NoPick : isAccepted ? 1 : co_await (this->*wait)(page, token);
                // A cancelled page isn't done, so the cleanup takes it down even if it was to
                // stay.
                page->IsDone = !token.IsCancelled();
                co_return answer;
            } catch (const Errors::Cancelled&) {
                throw;
            } catch (...) {
                _logger.LogError(std::current_exception(), "DialogManager: entry {EntryId} threw while rendering.", id);
                throw;
            }
        },
        [&] {
            // PutUp threw, so there is no page to take down.
            if (!page)
                return;
            // A finished page stays if nobody waited for it, if it is to stay drawn, or if its
            // last page is to be put away later by PutAwayLastPageAsync. Staying pages let clicks
            // through to what lies beneath.
            if (page->IsDone && (!wait || page->What.StaysDrawn || page->StaysAfterwards)) {
                page->LetClicksThrough();
                return;
            }
            page->Remove();
            std::erase(_pages, page);
        });
}

auto DialogOverlay::PutUp(DialogPage what) -> PagePtr
{
    // Built before the old pages are touched: if this throws, they are still in the list.
    const PagePtr page = _builder->Build(std::move(what));
    // Unfinished pages stay listed, as their calls still wait on them. Finished ones go, unless
    // the new page opens over the whole screen: then they remain visible beneath it until
    // OpenAsync has played the wipe.
    for (const PagePtr& before : std::exchange(_pages, {})) {
        if (!before->IsDone)
            _pages.push_back(before);
        else if (DialogOpenWipe::OpensWhole(*page->What.Entry))
            page->Beneath.push_back(before);
        else
            before->Remove();
    }
    _pages.push_back(page);
    _builder->TurnCamera(*page); // only now: the page before has turned it back
    return page;
}

Task<> DialogOverlay::OpenAsync(PagePtr page, CancelToken token)
{
    const DialogEntry& entry = *page->What.Entry;
    const bool opens = DialogOpenWipe::ShouldPlay(entry), isWhole = DialogOpenWipe::WipesWholeScreen(entry);
    Ui::Element& closed = isWhole ? *page->Whole->Frame() : *page->Front->Frame();
    // Hidden while its size is being found, or the whole panel would flash up before the wipe
    // begins.
    if (opens)
        closed.Style().Visibility(Ui::Visibility::Hidden);
    constexpr int mostFrames = 5; // until the panel has its place
    // Written as a negation so that a width of NaN also counts as not laid out yet.
    for (int i = 0; i < mostFrames && page->IsShown() && !(page->Panel->Layout().box.width > 0); i++)
        co_await NextUpdate();
    // The panel grows to hold its text, but not past the lower edge. At y = 900 on a page 1200
    // high, a panel of 200 that lacks 150 would need 350 and gets 300, so the text is split into
    // pages.
    if (const float missing = page->Words->Overflow(); missing > 0) {
        const Rect panel = page->Panel->Layout().box;
        const float height = panel.height + missing, most = page->Size().y - panel.y;
        page->Panel->Style().MinHeight(Ui::Px(std::min(height, most)));
        if (height > most)
            page->Words->SetPaginate(true); // begins with the first words, not in their middle
        co_await NextUpdate();
    }
    if (!opens)
        co_return;
    closed.Style().Visibility(Ui::Unset);
    // Lets the wipe stop early when the page is removed or the call cancelled; the lines after it
    // still set the final state.
    const auto isWanted = [&] { return page->IsShown() && !token.IsCancelled(); };
    StageWindow& window = isWhole ? *page->Whole : *page->Front;
    if (page->Origin) { // the panel itself grows; its text comes when there is room
        constexpr std::string_view opening = "dialog-panel--opening";
        page->Panel->SetClass(opening);
        co_await DialogOpenWipe::PlayAsync(
            page->Panel->Layout().box, page->Origin, [&](const Rect& seen) { PlaceAt(*page->Panel, seen); }, isWanted);
        page->Panel->SetClass(opening, false);
        // The wipe has overwritten the panel's place, so its own layout has to be put back.
        LayoutApplier::Apply(*page->Panel, page->Area);
    } else {
        const Rect all = isWhole ? Rect{0, 0, page->Size().x, page->Size().y} : page->Panel->Layout().box;
        co_await DialogOpenWipe::PlayAsync(all, {}, [&](const Rect& seen) { window.Show(seen); }, isWanted);
        // The last step of the wipe falls short of the full size.
        window.ShowAll();
        // The world may go only when the page covers it, or the wipe would open over nothing.
        if (isWhole && page->HidesAll && page->IsShown())
            _builder->HideWorld(*page);
    }
    // The early return above skips this without harm: pages are put in Beneath only for an entry
    // whose opening plays.
    page->RemoveBeneath();
}

/// A page that lies beneath another one has to wait for the keys.
Task<> DialogOverlay::BeOnTopAsync(PagePtr page, CancelToken token) const
{
    // Finished pages higher up don't count. With A and B unfinished and a finished C on top, A
    // waits for B, and B may go on at once.
    const auto isAbove = [&](const PagePtr& other) { return other == page || !other->IsDone; };
    co_await Until([&] {
        const auto top = std::ranges::find_if(_pages.rbegin(), _pages.rend(), isAbove);
        // Removal and cancelling end the wait too, so callers can't take its return to mean that
        // the page is on top.
        return top == _pages.rend() || *top == page || !page->IsShown() || token.IsCancelled();
    });
}

Task<int> DialogOverlay::AnswerAsync(PagePtr page, CancelToken token)
{
    while (page->Words->LinesRemaining() > 0) {
        // No deadline: a page that leads to a question waits for the player however long he takes.
        co_await TurnAsync(page, "dialog-page", {}, token);
        if (!page->IsShown())
            co_return NoPick;
        page->Words->AdvancePage();
    }
    DialogAnswers& answers = *page->Answers;
    // Shown only with the last part of the text, so nobody can answer before the question is
    // complete.
    answers.SetVisible(true);
    co_await BeOnTopAsync(page, token);
    const Connection keys = answers.Listen(page->Stage());
    // The token is tested here and not given to Until, so that cancelling yields NoPick instead of
    // an exception.
    co_await Until([&] { return answers.Picked() || !page->IsShown() || token.IsCancelled(); });
    co_return answers.Picked().value_or(NoPick);
}

Task<int> DialogOverlay::ReadAsync(PagePtr page, CancelToken token)
{
    GameTextBlock& words = *page->Words;
    const DialogEntry& entry = *page->What.Entry;
    const bool staysAfterwards = entry.Has(SkipWait); // its last page stays while the story goes on
    // Set before the first wait, since the cleanup in ShowAsync and PutAwayLastPageAsync go by it.
    page->StaysAfterwards = staysAfterwards;
    for (;; words.AdvancePage()) {
        const bool isLast = words.LinesRemaining() == 0;
        if (!isLast && staysAfterwards && !UiTemplates::IsEnglish(*UiStrings::Catalog()))
            TextOverflowReport::Report(
                TextOverflowReport::UnreadPage, entry.Text,
                fmt::format("record {} pages, and SkipWait does not wait for its last page", entry.Id.value_or(0)));
        // Returns with IsRead still false, which makes PutAwayLastPageAsync wait for the player
        // before it removes the page. If the last page also repeats earlier text, it is waited for
        // here instead.
        if (isLast && staysAfterwards && !words.LastPageCarriesEarlierText())
            break;
        co_await TurnAsync(page, "dialog-narrative", DeadlineOf(*page), token);
        if (isLast || !page->IsShown()) {
            page->IsRead = true;
            break;
        }
    }
    co_return NoPick;
}

std::optional<double> DialogOverlay::DeadlineOf(const OverlayPage& page) const
{
    const GameTextBlock& words = *page.Words;
    // An empty result means no deadline; TurnAsync then waits for the player alone.
    return DialogTextSpeed::PageDeadlineSeconds(
        DialogTextSpeed::DrawnCharacters(words.PageText()), _needs.Preferences->Current().TextSpeed,
        page.What.Entry->Flags, _needs.Session->Progress.Chapter, words.LinesRemaining() == 0, words.FirstLine() > 0);
}

Task<> DialogOverlay::TurnAsync(PagePtr page, std::string layerId, std::optional<double> seconds, CancelToken token)
{
    co_await BeOnTopAsync(page, token);
    const auto now = [] { return FrameLoop::Current().Now().realSeconds; };
    // The clock starts once the page is on top, so time spent beneath another page doesn't use up
    // its deadline.
    const double begun = now(), end = begun + seconds.value_or(std::numeric_limits<double>::infinity());
    // A player who turns a page faster than this, in seconds, may turn the next one before he has seen it.
    constexpr double readsOn = 1;
    // The handlers share ownership of these flags, so a late call still writes to living memory.
    const auto isTurned = std::make_shared<bool>(false), isClicked = std::make_shared<bool>(false);
    // Taps on a walking key turn no page until the player has paused.
    const auto turn = [now, isTurned, input = _needs.Input, last = std::make_shared<double>(begun)] {
        // Each tap on a walking key restarts the pause. Taps 0.3 and 0.7 seconds after the page
        // began do nothing; one at 1.4 comes 0.7 after the last and turns it.
        constexpr double pause = 0.6;
        *isTurned |= !input->Walks() || now() - std::exchange(*last, now()) > pause;
    };
    const auto press = [isPressed = page->IsPressed](Ui::PointerDown&) { *isPressed = true; };
    // A click counts only if IsPressed has been set by a press, so letting go of a button alone
    // isn't enough.
    const auto click = [isPressed = page->IsPressed, isClicked](Ui::Click&) { *isClicked = *isPressed; };
    const Ui::ElementPtr ground = page->Document();
    const Ui::HandlerId clicks[] = {ground->On<Ui::PointerDown>(press), ground->OnClick(click),
                                    ground->OnClick(click, PointerButton::Secondary)};
    // If the page before began at second 10, MustBeSeen is false for a page that begins at 10.6
    // and true for one that begins at 12.
    Connection keys = _needs.Keys->Push({.Id = std::move(layerId),
                                         .OnActivate = turn,
                                         .OnCancel = turn,
                                         .OnMove = [](NavDirection) {},
                                         .AnyIntentActivates = true,
                                         .SkipActivates = true,
                                         .MustBeSeen = begun > _turnedFrom + readsOn});
    // The cleanup has to run after a cancelled wait as well, or this page's handlers would stay on
    // the ground and answer for the next one.
    co_await Finally(
        [&]() -> Task<> {
            co_await Until([&] { return *isTurned || *isClicked || !page->IsShown() || now() >= end; }, token);
        },
        [&] {
            _turnedFrom = begun;
            keys.End();
            for (const Ui::HandlerId handler : clicks)
                ground->Off(handler);
            // If a key has turned the page meanwhile, letting the mouse button go doesn't turn the next one.
            *page->IsPressed &= *isClicked;
        });
}

Task<int> DialogOverlay::AcceptAsync(PagePtr page, CancelToken token)
{
    co_await BeOnTopAsync(page, token);
    page->TakeClicks();
    // Empty until the player decides. A yes followed by a no before the wait ends gives no, and so
    // does a no followed by a yes.
    const auto answer = std::make_shared<std::optional<bool>>();
    // A no is final: the finger that has said it by a long press is still to be lifted, which counts as a click.
    const auto say = [answer](bool isAccepted) { return [=] { *answer = isAccepted && answer->value_or(true); }; };
    const Ui::ElementPtr ground = page->Document();
    ground->On<Ui::PointerDown>([no = say(false)](Ui::PointerDown& press) {
        if (press.button == PointerButton::Secondary)
            no();
    });
    TouchGestures::RegisterTouchLongPress(*ground, [] { return true; }, say(false)); // a finger has no other button
    const Connection keys = _needs.Keys->Push({.Id = "dialog-accept-cancel",
                                               .OnActivate = say(true),
                                               .OnCancel = say(false),
                                               .SkipActivates = true,
                                               .MustBeSeen = true,
                                               .IsKnownByHeart = page->What.IsKnownByHeart});
    co_await Until([&] { return *answer || !page->IsShown() || token.IsCancelled(); });
    // A page that went away unanswered counts as a no.
    co_return answer->value_or(false) ? 1 : 0;
}

} // namespace Quillmere
