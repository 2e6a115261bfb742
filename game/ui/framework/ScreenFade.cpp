/*
 * Hides changes of the screen behind one cover element, which is either black at some opacity or
 * shows a grabbed picture of the old screen. FadeOutAsync darkens the cover and hands out a Dark,
 * which lifts it again. Cuts and wipes put the picture up, run the change beneath it and take it
 * down. _opacity is the level of the black alone, so it outlasts a picture. Each fade holds a turn
 * of _darknesses, and Show ignores those that are out of date.
 */
#include "game/ui/framework/ScreenFade.hpp"

#include "engine/graphics/Renderer.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/Canonical.hpp"
#include "game/records/cutscenes/CutsceneTiming.hpp"
#include "game/records/cutscenes/FadeRamp.hpp"

namespace Quillmere {

namespace {
CancelToken Quitting()
{
    return FrameLoop::Current().Quitting();
}

double Now()
{
    return FrameLoop::Current().Now().realSeconds;
}

/// Shows a part of the old picture, which stays in its place on the screen.
class Piece {
public:
    Piece(Ui::Element& cover, const TexturePtr& still, Vec2 window)
    {
        _window->SetPicking(Ui::Picking::Ignore);
        _window->Style().Position(Ui::Position::Absolute).Overflow(Ui::Overflow::Hidden);
        _still->SetPicking(Ui::Picking::Ignore);
        _still->Style()
            .Position(Ui::Position::Absolute)
            .Width(Ui::Px(window.x))
            .Height(Ui::Px(window.y))
            .BackgroundImage(Ui::Picture(still));
        _window->Add(_still);
        cover.Add(_window);
    }

    // The picture moves against its window, so it seems to stand still: with the window at x = 300
    // it lies at -300, and its pixel 300 is still seen at 300.
    void Place(const Rect& rect)
    {
        _window->Style().Left(Ui::Px(rect.x)).Top(Ui::Px(rect.y));
        _window->Style().Width(Ui::Px(rect.width)).Height(Ui::Px(rect.height));
        _still->Style().Left(Ui::Px(-rect.x)).Top(Ui::Px(-rect.y));
    }

private:
    Ui::ElementPtr _window = std::make_shared<Ui::Element>(), _still = std::make_shared<Ui::Element>();
};
} // namespace

class ScreenFade::Dark final : public Darkness {
public:
    // `turn` is declared before _fade and so is initialized first, while `fade` still holds its
    // pointer. In the other order it would read a pointer that has been moved from.
    Dark(std::shared_ptr<ScreenFade> fade, Seconds secondsToLift)
        : turn(fade->_darknesses.Next()), _fade(std::move(fade)), _secondsToLift(secondsToLift)
    {
    }
    // Whoever drops the darkness without lifting it, for instance because of an error, doesn't
    // leave the window black.
    ~Dark() override { Forget(LiftAsync()); }

    Task<> LiftAsync() override
    {
        // The mark is set even when the turn is out of date. A second call, such as the
        // destructor's, gets an empty task and starts no fade.
        if (std::exchange(_isLifted, true) || !turn.IsCurrent())
            return {};
        return _fade->FadeAsync(0, _secondsToLift, turn);
    }

    const Turn turn;

private:
    const std::shared_ptr<ScreenFade> _fade;
    const Seconds _secondsToLift;
    bool _isLifted = false;
};

ScreenFade::ScreenFade(std::shared_ptr<Ui::Panel> panel, std::shared_ptr<Renderer> renderer)
    : _panel(std::move(panel)), _renderer(std::move(renderer))
{
    _cover->SetPicking(Ui::Picking::Ignore);
    _cover->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0)).BackgroundColor(Black);
    SetOpacity(0);
    _panel->Open("OrvScreenFade", OverlaySortingOrder)->Add(_cover);
}

void ScreenFade::SetOpacity(float opacity)
{
    _opacity = opacity;
    _cover->Style().Opacity(opacity).Display(opacity > 0 ? Ui::Display::Flex : Ui::Display::None);
}

/// Does nothing once a newer fade has begun.
void ScreenFade::Show(float opacity, const Turn& turn)
{
    if (turn.IsCurrent())
        SetOpacity(opacity);
}

Task<DarknessPtr> ScreenFade::FadeOutAsync(Seconds seconds, Seconds secondsToLift)
{
    const auto dark = std::make_shared<Dark>(std::static_pointer_cast<ScreenFade>(shared_from_this()), secondsToLift);
    co_await FadeAsync(1, seconds, dark->turn);
    co_return dark;
}

Task<> ScreenFade::FadeAsync(float to, Seconds seconds, Turn turn)
{
    Quitting().ThrowIfCancelled();
    // Starting at the present level lets a fade take over from an unfinished one without a jump.
    const float from = _opacity;
    // Unset seconds mean a fade in steps, a positive number a smooth one, and 0 goes straight to
    // the last line. That line also sets the exact end, which the loops may not reach.
    if (!seconds && from != to)
        co_await StepAsync(from, to, turn);
    if (seconds > 0.f)
        co_await GlideAsync(from, to, *seconds, turn);
    Show(to, turn);
}

/// A step takes a frame. Where few frames are drawn, steps whose time has gone by are left out.
Task<> ScreenFade::StepAsync(float from, float to, Turn turn)
{
    constexpr int Steps = FadeRamp::WorldFadePaletteWrites, stepsASecond = 60;
    const auto now = [] { return FrameLoop::Current().Now().seconds; };
    const double start = now();
    // If 0.11 seconds have gone by after step 1, 0.11 * 60 gives 6, and steps 2 to 5 are left out.
    // The max makes sure that the loop moves on by at least one step.
    for (int step = 1; step <= Steps; step = std::max(step + 1, static_cast<int>((now() - start) * stepsASecond))) {
        Show(from + (to - from) * static_cast<float>(step) / Steps, turn);
        co_await Delay(CutsceneTiming::FadeDurationSeconds(1), Clock::Real, Quitting());
    }
}

Task<> ScreenFade::GlideAsync(float from, float to, float seconds, Turn turn)
{
    co_await NextUpdate(Quitting());
    // The clock starts after a first frame, so the time that frame took doesn't shorten the fade.
    const double start = Now();
    for (float t = 0; t < 1; t = static_cast<float>(Now() - start) / seconds) {
        Show(from + (to - from) * t, turn);
        co_await NextUpdate(Quitting());
    }
}

Task<> ScreenFade::CutAsync(Change change)
{
    co_await EndOfFrame(Quitting());
    ShowStill(_renderer->GrabScreen());
    co_await Finally(std::move(change), [this] { TakeStillDown(); });
}

Task<> ScreenFade::StripeWipeAsync(Change change, std::function<Rect()> area, Seconds seconds)
{
    co_await EndOfFrame(Quitting());
    const TexturePtr still = _renderer->GrabScreen();
    ShowStill(still);
    const auto open = [=, this]() -> Task<> {
        co_await change();
        co_await NextUpdate(2, Quitting()); // the new screen is laid out by then
        // The area is asked for only now, when the new screen is there to be measured.
        co_await OpenAsync(still, area(), seconds.value_or(StripeWipeSeconds));
    };
    co_await Finally(open, [this] { TakeStillDown(); });
}

void ScreenFade::Uncover()
{
    // The new turn puts all earlier fades out of date, so neither a running fade nor a later
    // LiftAsync can darken the cover again. _opacity must be 0 before TakeStillDown, which applies
    // it.
    _darknesses.Next();
    _opacity = 0;
    TakeStillDown();
}

void ScreenFade::ShowStill(const TexturePtr& still)
{
    _hasStill = true;
    // This sets the opacity of the element but not _opacity, to which TakeStillDown returns.
    _cover->Style().BackgroundImage(Ui::Picture(still)).Opacity(1).Display(Ui::Display::Flex);
}

void ScreenFade::TakeStillDown()
{
    _hasStill = false;
    _cover->Clear();
    _cover->Style().BackgroundImage(Ui::Unset).BackgroundColor(Black);
    SetOpacity(_opacity);
}

Task<> ScreenFade::OpenAsync(TexturePtr still, Rect area, double seconds)
{
    const Rect window = _panel->Root().Layout().box;
    // The canonical picture is scaled to fit and centred. With 1600 x 1200 in a window of 1920 x
    // 1200, the scale is min(1.2, 1) = 1, and x moves by (1920 - 1600) / 2 = 160.
    const float scale = std::min(window.width / Canonical::Width, window.height / Canonical::Height);
    const Rect rect{area.x * scale + (window.width - Canonical::Width * scale) / 2,
                    area.y * scale + (window.height - Canonical::Height * scale) / 2, area.width * scale,
                    area.height * scale};
    // From here on the old picture covers only the area, in two pieces, so Hides no longer counts
    // it. No frame passes before place(0), so the area doesn't flash open.
    _hasStill = false;
    _cover->Style().BackgroundImage(Ui::Unset).BackgroundColor(Ui::Transparent);
    Piece left(*_cover, still, {window.width, window.height}), right(*_cover, still, {window.width, window.height});
    const auto place = [&](float t) {
        const auto [atLeft, atRight] = StripeWipePieces(rect, t);
        left.Place(atLeft);
        right.Place(atRight);
    };

    place(0);
    co_await NextUpdate(Quitting());
    const double start = Now();
    for (float t = 0; t < 1;) {
        co_await NextUpdate(Quitting());
        t = static_cast<float>((Now() - start) / seconds);
        place(t);
    }
}

std::array<Rect, 2> ScreenFade::StripeWipePieces(const Rect& rect, float t)
{
    // For x = 100, width = 800 and t = 0.25, half is 400 and opened 100. The left piece spans 100
    // to 400, the right one 600 to 900, and the gap grows from the middle. The clamp is needed
    // because the last t of a wipe can exceed 1, which would make widths negative.
    const float half = rect.width / 2, opened = half * std::clamp(t, 0.f, 1.f);
    return {Rect{rect.x, rect.y, half - opened, rect.height},
            Rect{rect.x + half + opened, rect.y, half - opened, rect.height}};
}

} // namespace Quillmere
