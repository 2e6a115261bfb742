/*
 * Rolls the credits up over a blank book page. PlayAsync loads the data, decides whether this is a
 * rare round, listens for keys that interrupt, and pushes the screen. BuildWhileHidden then
 * creates the title, the clipped window and the rows, for which it needs the loaded data.
 * ScrollAsync moves the rows frame by frame until the last one has left the window or the player
 * interrupts, and the screen is closed afterwards.
 */
#include "game/cutscenes/book/CreditsView.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/letters/FitLine.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

namespace {
// The speed in units of the layout: a way of 1420 units takes 10 seconds.
constexpr float UnitsPerSecond = 142;
constexpr Rgba Ink{0.2f, 0.15f, 0.1f, 1}, Wax{0.48f, 0.13f, 0.09f, 1};

void PaintDots(Ui::Painter& painter, const Ui::Element& strip, const CreditsLayout& layout)
{
    const Rect place = strip.Layout().box;
    const float pitch = layout.LeaderDotPitch.Value, end = place.width - layout.LeaderGapName.Value;
    // The negated comparison also catches NaN. With a pitch of 0 the loop below would stay at the
    // same dot forever.
    const bool wouldNeverEnd = !(pitch >= 1);
    if (wouldNeverEnd)
        return;
    // Stops short of the name by the gap. In a strip 100 wide with a gap of 6 and a pitch of 8,
    // dots that start at 4 end at 92, since the next one would lie beyond 94.
    for (float x = CreditsLayout::FirstDotOffset(place.x, layout.LeaderGap.Value, pitch); x <= end; x += pitch) {
        painter.Begin();
        painter.Arc({x, place.height / 2}, layout.LeaderDotRadius.Value, 0, 360);
        painter.Fill(strip.Resolved().color);
    }
}
} // namespace

Task<bool> CreditsView::PlayAsync(int round)
{
    constexpr int rounds = 30, rareRound = 8;
    _credits = _needs.Resources->Load<const CreditsData>("CRED.DAT");
    // Missing credits count as played to the end, because the player didn't stop them.
    if (!_credits) {
        _logger.LogError("Failed to load credits ({Key}).", "CRED.DAT");
        co_return true;
    }
    // True in rounds 8, 38, 68 and so on. It must be known before the screen is built, as AddRows
    // leaves out the rare lines otherwise.
    _isRare = round % rounds == rareRound;
    // The same view can play more than once, so an earlier interruption must not end this round.
    _isInterrupted = false;
    const auto interrupt = [this] { _isInterrupted = true; };
    // Stays in scope until the closing below is done.
    const Connection keys = _needs.Layers->Push({.Id = "credits",
                                                 .OnActivate = interrupt,
                                                 .OnCancel = interrupt,
                                                 .SkipActivates = true,
                                                 .EitherButtonSkips = true});
    co_return co_await Finally(
        [this]() -> Task<bool> {
            co_await _needs.Navigator->Push(Self());
            co_return co_await ScrollAsync();
        },
        [this] { return _needs.Navigator->Close(*this); });
}

void CreditsView::BuildWhileHidden()
{
    const CreditsLayout& layout = _credits->Layout;
    const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(Root(), _credits->Frame);
    // Removes what an earlier build may have left on the stage.
    stage->Clear();
    stage->Style().Color(Ink);

    const Ui::ElementPtr title = LabelOf(_credits->Title);
    title->Style().Color(Wax);
    LayoutApplier::Apply(*title, layout.Title);
    stage->Add(title);

    const auto window = std::make_shared<Ui::Element>("CreditsWindow");
    LayoutApplier::Apply(*window, layout.Window);
    window->Style().Width(Ui::Percent(100)).Overflow(Ui::Overflow::Hidden);
    stage->Add(window);
    _scroller = std::make_shared<Ui::Element>("CreditsScroller");
    // The scroller starts at the lower edge of the window, so no row is visible before it moves.
    PlaceAt(*_scroller, 0, layout.Window.Height.Value).Width(Ui::Percent(100));
    window->Add(_scroller);
    AddRows(*_scroller);
    LayPage(stage);
}

void CreditsView::LayPage(const Ui::ElementPtr& stage)
{
    // Without this picture the credits still run, but with no page behind them.
    const auto page = _needs.Resources->Load<const Sprite>("BLANK.SCX");
    if (!page)
        return;
    _needs.Backdrop->Show({.Surface = stage, .Page = page->texture});
    stage->Style()
        .BackgroundImage(_needs.Backdrop->WithTearsOpen(page->texture))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
}

void CreditsView::AddRows(Ui::Element& scroller)
{
    _rows.clear();
    _sparkling.clear();
    float top = 0;
    for (const CreditLine& line : _credits->Lines) {
        // A line that is left out takes no room, because `top` grows only for rows that are added.
        if (line.RareReveal && !_isRare)
            continue;
        _rows.push_back({RowOf(line, top), top});
        scroller.Add(_rows.back().Shown);
        top += _credits->Layout.Row.Height.Value;
    }
}

// A centered line shows its role alone. Otherwise the role stands at the start and the name at the
// end, with dots between them if both exist. Only the name and its dots can sparkle, so centered
// lines and those without a name never do.
Ui::ElementPtr CreditsView::RowOf(const CreditLine& line, float top)
{
    const LayoutHint& hint = _credits->Layout.Row;
    const auto row = std::make_shared<Ui::Element>("credits-row");
    if (line.Centered) {
        row->Style()
            .Position(Ui::Position::Absolute)
            .Left(Ui::Px(0))
            .Width(Ui::Percent(100))
            .Height(LayoutApplier::ToStyleLength(hint.Height))
            .Top(Ui::Px(top));
        const Ui::ElementPtr text = LabelOf(line.Role);
        text->Style().Width(Ui::Percent(100)).TextAnchor(Ui::TextAnchor{.across = Ui::TextAnchor::Across::Center});
        row->Add(text);
        return row;
    }
    LayoutApplier::Apply(*row, hint);
    // Set after the shared layout, so that the row's own place in the list holds.
    row->Style().Top(Ui::Px(top));
    if (!line.Role.empty())
        row->Add(LabelOf(line.Role));
    if (line.Name.empty())
        return row;
    const Ui::ElementPtr name = LabelOf(line.Name);
    if (line.Role.empty()) {
        // With no role and no dots to push it, the name needs this to reach the end of the row.
        row->Style().JustifyContent(Ui::Justify::FlexEnd);
    } else {
        const Ui::ElementPtr leader = LeaderOf();
        row->Add(leader);
        if (line.Sparkle)
            _sparkling.push_back(leader);
    }
    row->Add(name);
    if (line.Sparkle)
        _sparkling.push_back(name);
    return row;
}

Ui::ElementPtr CreditsView::LabelOf(const std::string& text) const
{
    const auto label = std::make_shared<Ui::Label>();
    label->SetText(text);
    FitLine(*label);
    // A size in design pixels is converted for the font that is drawn; one in another unit is
    // passed on as it is.
    const LayoutLength size = _credits->Layout.FontSize;
    label->Style()
        .WhiteSpace(Ui::WhiteSpace::Pre)
        .FontSize(LayoutApplier::IsDesignPx(size) ? Ui::Px(_needs.Letters->InDrawnFont(size.Value))
                                                  : LayoutApplier::ToStyleLength(size));
    return label;
}

/// The dots between a role and its name.
Ui::ElementPtr CreditsView::LeaderOf() const
{
    const CreditsLayout& layout = _credits->Layout;
    const auto leader = std::make_shared<Ui::Element>("Leader");
    // The strip takes up the room that role and name leave. It is as high as a dot, and a quarter
    // of the row's height lifts it from the bottom: 5 units in a row of 20.
    leader->Style()
        .FlexGrow(1)
        .MinWidth(Ui::Px(layout.LeaderGapName.Value))
        .AlignSelf(Ui::Align::FlexEnd)
        .MarginBottom(Ui::Px(layout.Row.Height.Value / 4))
        .Height(Ui::Px(2 * layout.LeaderDotRadius.Value));
    // The strip is captured as a plain pointer, since a shared one, held by the element's own
    // paint function, would keep the element alive. The shared credits keep the layout alive.
    leader->OnPaint([credits = _credits, strip = leader.get()](Ui::Painter& painter) {
        PaintDots(painter, *strip, credits->Layout);
    });
    return leader;
}

Task<bool> CreditsView::ScrollAsync()
{
    const CreditsLayout& layout = _credits->Layout;
    // The way until the lower edge of the last row reaches the top of the window. With a window of
    // 400 and a last row at 180 that is 20 high, it is 600. Without rows it is just the window's
    // height.
    const float end = layout.Window.Height.Value + (_rows.empty() ? 0 : _rows.back().Top + layout.Row.Height.Value);
    float scrolled = 0;
    while (scrolled < end && !_isInterrupted && Object().IsActive()) {
        scrolled += static_cast<float>(FrameLoop::Current().Now().step) * UnitsPerSecond;
        FadeRows(scrolled);
        // In other rounds the key makes the elements sparkle while it is held, but it adds no
        // lines.
        if (_isRare || _needs.Keys->IsPressed(GameAction::RevealRareCredits))
            Sparkle();
        co_await NextUpdate(FrameLoop::Current().Quitting());
    }
    // Depends on the way covered, not on the interruption: a key pressed in the very last frame
    // still counts as played to the end.
    co_return scrolled >= end;
}

void CreditsView::FadeRows(float scrolled)
{
    const CreditsLayout& layout = _credits->Layout;
    const float window = layout.Window.Height.Value;
    _scroller->Style().Translate(Ui::Px(0), Ui::Px(-scrolled));
    for (const Row& row : _rows) {
        // The top of the row, measured from the top of the window. With a window of 400 and bands
        // of 40, a row at 10 or at 390 has an opacity of 0.25. Beyond the window the value is
        // negative and is clamped to 0.
        const float y = row.Top + window - scrolled;
        const float opacity = y < layout.FadeTopBand.Value               ? y / layout.FadeTopBand.Value
                              : y > window - layout.FadeBottomBand.Value ? (window - y) / layout.FadeBottomBand.Value
                                                                         : 1;
        row.Shown->Style().Opacity(std::clamp(opacity, 0.f, 1.f));
    }
}

void CreditsView::Sparkle()
{
    const auto any = [] { return static_cast<float>(EngineRandom().NextReal()); };
    // Picks new colors on each call, so they change with every frame of the scroll.
    for (const Ui::ElementPtr& element : _sparkling)
        element->Style().Color(Rgba{any(), any(), any(), 1});
}

} // namespace Quillmere
