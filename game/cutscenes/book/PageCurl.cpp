/*
 * Covers the screen with a picture of the old page while the next one appears beneath, and then
 * turns that picture away. TryTurnAsync does this for a change of screens and TurnPageAsync within
 * a screen, while HoldAsync keeps the picture until a later change or cutscene frame takes it.
 * They share one picture, and LetGo raises `_turn` whenever it is given up. Code that waits
 * compares the number it started with and stops if it differs, so it can't disturb a newer turn.
 */
#include "game/cutscenes/book/PageCurl.hpp"

#include "engine/graphics/Renderer.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "game/cutscenes/CutsceneScreen.hpp"
#include "game/cutscenes/book/BookSpreadBackdrop.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/cutscenes/book/PaintedTurn.hpp"
#include "game/log/Logger.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/templates/BackgroundImageLoader.hpp"

namespace Quillmere {

namespace {
constexpr float AboveTheBook = 12;
constexpr double TurnSeconds = 0.55;
// A step moves the page by at most 0.033 / 0.55, about 6 percent, so a turn takes at least 17
// frames.
constexpr double LongestStep = 1 / 30.0; // so that a slow frame doesn't make the page jump
// How many seconds the picture of the old page waits: for the change of screens, and then for the next page
constexpr double ForChange = 4, ForPage = 1, ForCutscene = 1.5, ForWhateverComes = 2, ForBook = 3;

/// A time limit in seconds that lasts for three frames at least.
class Patience {
public:
    explicit Patience(double seconds) : _seconds(seconds) {}

    // Takes off the time of one frame, so it must be called once per frame. The count of frames
    // keeps a single slow one from using up the whole limit.
    bool RunsOut()
    {
        _seconds -= FrameLoop::Current().Now().step;
        return ++_frames >= 3 && _seconds <= 0;
    }

private:
    double _seconds;
    int _frames = 0;
};

CancelToken Quitting()
{
    return FrameLoop::Current().Quitting();
}

Log LogOf()
{
    return Logger::For<PageCurl>();
}
} // namespace

// The cover is opened through `_needs`, because the parameter has been moved from by then.
// `_needs` must therefore be declared before `_cover`.
PageCurl::PageCurl(Needs needs) : _needs(std::move(needs)), _cover(_needs.Panel->Open("OrvPageCurl", AboveTheBook))
{
    _cover->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    _cover->OnPaint([this](Ui::Painter& painter) { Paint(painter); });
}

PageCurl::~PageCurl()
{
    // The cover's paint function refers to this object, so it must not stay on the panel.
    _cover->Remove();
}

Connection PageCurl::Suppress()
{
    return _suppressed.Begin();
}

// Takes the picture of the open book, or returns false if there is no book with a facing page. The
// book is copied first, since it can change before the frame ends. LetGo raises `_turn`, so
// callers must read the number after this call.
Task<bool> PageCurl::CaptureAsync()
{
    const std::optional<OpenBook> open = _needs.Book->Open();
    if (!open || !open->FacingPage)
        co_return false;
    LetGo();
    const long turn = _turn;
    co_await EndOfFrame(Quitting());
    if (turn != _turn || IsBlack(open->Page))
        co_return false;
    _shot = _needs.Renderer->GrabScreen();
    _from = *open;
    _cover->Repaint();
    co_return true;
}

/// Whether a fade has already made the page black. Looks only at a few pixels.
bool PageCurl::IsBlack(const Rect& page) const
{
    constexpr int rows = 5, columns = 7, dark = 38; // the sum of red, green and blue
    const Ui::Panel& panel = *_needs.Panel;
    // Rows are counted upward from the lower edge of the page.
    const Vec2 corner = panel.ToScreen({page.x, page.Bottom()});
    const Vec2 size = Vec2{page.width, page.height} * panel.PixelsPerUnit();
    for (int row = 1; row <= rows; row++) {
        const float y = corner.y + size.y * static_cast<float>(row) / (rows + 1);
        const Image line = _needs.Renderer->ReadScreen(Rect{corner.x, std::floor(y), size.x, 1});
        for (int column = 1; column <= columns && !line.pixels.empty(); column++) {
            // In a line of 800 pixels the samples lie at 100, 200 and so on up to 700. Lines that
            // come back empty count as black.
            const Pixel spot = line.pixels[line.pixels.size() * static_cast<std::size_t>(column) / (columns + 1)];
            if (spot.r + spot.g + spot.b > dark)
                return false;
        }
    }
    return true;
}

void PageCurl::LetGo()
{
    ++_turn;
    _shot = nullptr;
    _from = {};
    // Below 0 the picture is shown whole and still; from 0 to 1 it turns.
    _part = -1;
    _isHeld = _isForCutscene = _awaitsFadeIn = false;
    _fadeIn.reset();
    _cover->Repaint();
}

// Whether the old page can turn to the one now open. A dimmed page doesn't count, and normally
// neither does the element from which the picture was taken.
bool PageCurl::Lands(bool alsoOnItself) const
{
    const std::optional<OpenBook>& open = _needs.Book->Open();
    return open && open->LiesLike(_from) && open->Light >= 1 && (alsoOnItself || open->Surface != _from.Surface);
}

auto PageCurl::NextPage() const -> std::function<Answer()>
{
    constexpr double settling = 0.2;
    return [this, patience = Patience(settling)]() mutable -> Answer {
        if (Lands())
            return true;
        const Ui::ElementPtr top = _needs.Book->Top();
        // The time runs only while another element is on top, so a screen that has just appeared
        // gets 0.2 seconds to show its page before the answer is no.
        return top && top != _from.Surface && patience.RunsOut() ? Answer(false) : std::nullopt;
    };
}

auto PageCurl::CutscenePage() -> std::function<Answer()>
{
    // A decision by TakeFadeIn comes first. Otherwise a fitting page counts only after a cutscene
    // frame has been shown since this function was made.
    return [this, frames = _cutsceneFrames, next = NextPage()]() -> Answer {
        if (_fadeIn)
            return _fadeIn;
        const Answer answer = next();
        return answer == true && frames == _cutsceneFrames ? std::nullopt : answer;
    };
}

// Asks once per frame until there is an answer. Running out of time and losing the picture to
// another turn both give false.
Task<bool> PageCurl::WaitAsync(long turn, double seconds, std::function<Answer()> answer) const
{
    for (Patience patience(seconds); !patience.RunsOut();) {
        co_await NextUpdate(Quitting());
        if (turn != _turn)
            co_return false;
        if (const Answer known = answer())
            co_return *known;
    }
    co_return false;
}

Task<> PageCurl::LandAsync(long turn, Task<> change, double seconds, std::function<Answer()> answer)
{
    const auto isChanged = [change]() -> Answer {
        return change.IsDone() ? Answer(change.Status() == TaskStatus::Succeeded) : std::nullopt;
    };
    // The wait for the page starts only after the change has succeeded.
    const bool lands = co_await WaitAsync(turn, ForChange, isChanged) && co_await WaitAsync(turn, seconds, answer);
    if (turn != _turn)
        co_return;
    _awaitsFadeIn = false; // the scene does later fades itself
    if (lands)
        co_await TurnAsync(turn);
    else
        LetGo();
}

auto PageCurl::Classify(const ScreenPtr& screen) -> Coming
{
    if (dynamic_cast<CutsceneScreen*>(screen.get()))
        return Coming::Cutscene;
    if (dynamic_cast<BookView*>(screen.get()))
        return Coming::Book;
    const auto* const component = dynamic_cast<Component*>(screen.get());
    // A null screen fails all the casts and ends up as NoPage.
    return component && component->Object().Find<BackgroundImageLoader>() ? Coming::Page : Coming::NoPage;
}

// When this returns false, `change` hasn't been started and is left to the caller. A held picture
// is used in place of a new one.
Task<bool> PageCurl::TryTurnAsync(ScreenPtr incoming, std::function<Task<>()> change)
{
    const Coming coming = Classify(incoming);
    const bool wasHeld = std::exchange(_isHeld, false);
    if (!GameOptions::IsOn(EnhancedFeature::PageTurn) || _suppressed > 0 || coming == Coming::NoPage) {
        if (wasHeld)
            LetGo();
        co_return false;
    }
    if (!wasHeld && !co_await CaptureAsync())
        co_return false;

    const long turn = _turn;
    _awaitsFadeIn = coming == Coming::Cutscene;
    // Made before the change starts, so that a cutscene frame shown during the change counts too.
    const std::function<Answer()> nextPage = coming == Coming::Cutscene ? CutscenePage() : NextPage();
    const double seconds = coming == Coming::Cutscene ? ForCutscene : coming == Coming::Book ? ForBook : ForPage;
    const Task<> changed = Start(change);
    const Task<> landing = LandAsync(turn, changed, seconds, nextPage);
    co_await changed;
    // Only for an ordinary page does the caller wait until the turn is over. Cutscenes and books
    // go on while the page still turns.
    if (coming == Coming::Page)
        co_await landing;
    else
        Forget(landing, LogOf());
    co_return true;
}

Task<bool> PageCurl::HoldAsync()
{
    if (!GameOptions::IsOn(EnhancedFeature::PageTurn))
        co_return false;
    if (_isHeld)
        co_return true;
    if (!co_await CaptureAsync())
        co_return false;
    // Set after the capture, which clears it through LetGo.
    _isHeld = true;
    Forget(LetGoUnlessTakenAsync(_turn), LogOf());
    co_return true;
}

Task<> PageCurl::LetGoUnlessTakenAsync(long turn)
{
    const bool lands = co_await WaitAsync(turn, ForWhateverComes, [this]() -> Answer {
        // The hold has been taken by someone else, so there is nothing left to wait for.
        if (!_isHeld)
            return false;
        return !_isForCutscene && Lands() ? Answer(true) : std::nullopt;
    });
    // Whoever took the hold now owns the picture, so it must not be let go here.
    if (turn != _turn || !std::exchange(_isHeld, false))
        co_return;
    if (lands)
        co_await TurnAsync(turn);
    else
        LetGo();
}

void PageCurl::TurnOnNextCutsceneFrame()
{
    // Without a held picture this has no effect. With one, the page waits for the cutscene's frame
    // and doesn't turn earlier by itself.
    _isForCutscene = _isHeld;
}

void PageCurl::CutsceneFrameShown()
{
    ++_cutsceneFrames;
    if (std::exchange(_isForCutscene, false))
        TakeUpHold();
}

bool PageCurl::TakeUpHold()
{
    if (!std::exchange(_isHeld, false))
        return false;
    // The book known so far is that of the latest frame and may still be the old one. The next
    // page may also use the same element, hence the `true` below.
    _needs.Book->LookNow();
    const bool lands = Lands(true);
    if (lands)
        Forget(TurnAsync(_turn), LogOf());
    else
        LetGo();
    return lands;
}

// Returns true if the page turns in place of the fade.
bool PageCurl::TakeFadeIn()
{
    if (_isHeld)
        return TakeUpHold();
    if (!std::exchange(_awaitsFadeIn, false))
        return false;
    _needs.Book->LookNow();
    // Stored for CutscenePage, through which the waiting LandAsync learns of it and starts the
    // turn.
    _fadeIn = Lands();
    if (!*_fadeIn)
        LetGo();
    // LetGo has emptied `_fadeIn` if the page didn't fit, which gives false here.
    return _fadeIn.value_or(false);
}

Task<> PageCurl::TurnPageAsync(std::function<void()> showNext, std::function<bool()> isHurried)
{
    const bool turns = GameOptions::IsOn(EnhancedFeature::PageTurn) && co_await CaptureAsync();
    const long turn = _turn;
    // Runs even if there is no turn, so the next page appears in either case.
    showNext();
    if (turns)
        co_await TurnAsync(turn, isHurried);
}

Task<> PageCurl::TurnAsync(long turn, std::function<bool()> isHurried)
{
    // When hurried, the turn breaks off and the next page is uncovered at once.
    for (double part = 0; part < 1 && !(isHurried && isHurried());) {
        _part = static_cast<float>(part);
        _cover->Repaint();
        co_await NextUpdate(Quitting());
        if (turn != _turn)
            co_return;
        part += std::min(FrameLoop::Current().Now().step, LongestStep) / TurnSeconds;
    }
    LetGo();
}

void PageCurl::Paint(Ui::Painter& painter) const
{
    if (!_shot)
        return;
    const Rect window = _cover->Layout().box;
    if (_part < 0)
        painter.Image({0, 0, window.width, window.height}, Ui::Picture(_shot));
    else if (const auto& open = _needs.Book->Open())
        PaintTurn(painter, {_shot, window, _from, *open, _needs.Book->Crease()}, _part);
}

} // namespace Quillmere
