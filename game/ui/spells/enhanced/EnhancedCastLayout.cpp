/*
 * Rebuilds the casting screen from marble boxes, into which it takes the school buttons, portraits
 * and exit of the existing document. TryShow checks that the visit can be shown, and the
 * constructor then builds the boxes and hides the old stage. From then on Show applies each new
 * state, while changes of size lead to FitAll, which scales the sheets and has the frame drawn
 * later. Show leaves the school, the lights and the presence of the tablets in fields, because
 * painting, fitting and Stops need them between two states. Presses leave as signals, and the
 * destructor restores the school buttons and the stage.
 */
#include "game/ui/spells/enhanced/EnhancedCastLayout.hpp"

#include "engine/ui/drawing/Painter.hpp"
#include "game/rules/spells/CastMenuSelection.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/stone/EnhancedSheet.hpp"
#include "game/ui/framework/stone/StoneButton.hpp"
#include "game/ui/spells/CastRingLayout.hpp"
#include "game/ui/spells/CastRingSigil.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"

namespace Quillmere {

namespace {

// The order matters: the index of a name is the number of the school or the member's place in the
// party.
constexpr std::string_view Exit = "imagebutton_1", Schools[] = {"imagebutton_2", "imagebutton_3", "imagebutton_4",
                                                                "imagebutton_5", "imagebutton_6", "imagebutton_7"},
                           Heads[] = {"hotspot_128", "hotspot_129", "hotspot_130"};
constexpr Rect PageRegion{635, 156, 900, 474}; // the part of the sheet that the page fills

/// The circle on which the places of the ring lie.
std::pair<Vec2, float> CircleOf(const CastRing& ring)
{
    // The centre is the mean of the places and the radius their mean distance from it. Corners at
    // (0, 0), (10, 0), (10, 10) and (0, 10) give the centre (5, 5) and a radius of about 7.07. The
    // ring must have at least one place, or this divides by zero; TryShow sees to that.
    Vec2 sum;
    for (const RingPosition& place : ring.Positions)
        sum += Vec2{static_cast<float>(place.X), static_cast<float>(place.Y)};
    const auto count = static_cast<float>(ring.Positions.size());
    const Vec2 centre = sum / count;
    float distances = 0;
    for (const RingPosition& place : ring.Positions)
        distances += Length(Vec2{static_cast<float>(place.X), static_cast<float>(place.Y)} - centre);
    return {centre, distances / count};
}

/// Draws a school's figure on its button. The figure of the chosen school glows.
void DrawFigure(Ui::Painter& painter, const Rect& disc, int school, bool isShown)
{
    constexpr float share = 0.56f, lineShare = 0.045f; // of the disc
    const CastRingSigil::Figure& figure = CastRingSigil::FigureOf(school);
    std::vector<Vec2> points;
    Rect box;
    // The box grows point by point. The first point sets it alone, because an empty box at the
    // origin would otherwise draw the origin into the figure's bounds.
    for (std::size_t i = 0; i < CastRingSigil::VertexCount; i++) {
        points.push_back(CastRingSigil::ToCanonical(figure.X[i], figure.Y[i]));
        const Vec2 least{i ? std::min(box.x, points[i].x) : points[i].x,
                         i ? std::min(box.y, points[i].y) : points[i].y},
            most{i ? std::max(box.Right(), points[i].x) : points[i].x,
                 i ? std::max(box.Bottom(), points[i].y) : points[i].y};
        box = {least.x, least.y, most.x - least.x, most.y - least.y};
    }
    // The smaller ratio keeps the figure's proportions and fits it both ways. A figure of 200 x
    // 100 on a disc of 100 x 100 gets the scale 0.5 * 0.56 = 0.28 and so becomes 56 x 28.
    const float scale = std::min(disc.width / box.width, disc.height / box.height) * share;
    const float width = disc.width * lineShare;
    const auto stroke = [&](Rgba color, float lineWidth, float down) {
        painter.Begin();
        // Brings the middle of the box onto the middle of the disc, wherever the figure's own
        // coordinates lie, and then moves it by `down`.
        const Vec2 offset = disc.Centre() - box.Centre() * scale + Vec2{0, down};
        painter.Move(points[0] * scale + offset);
        for (std::size_t i = 1; i < points.size(); i++)
            painter.Line(points[i] * scale + offset);
        painter.Close();
        painter.Stroke(color, lineWidth, Ui::Cap::Round);
    };
    // The order of the strokes counts, as the second lies over the first. The chosen figure gets a
    // wide, faint glow under a bright line; the others get a pale line slightly lower under a dark
    // one, which makes them look carved.
    if (isShown) {
        stroke({0.94f, 0.55f, 0.32f, 0.35f}, width * 3.2f, 0);
        stroke({0.94f, 0.64f, 0.42f, 1}, width, 0);
    } else {
        stroke({0.96f, 0.88f, 0.72f, 0.45f}, width, width * 0.35f);
        stroke({0.11f, 0.08f, 0.04f, 0.92f}, width, 0);
    }
}

} // namespace

// Returns null when the ring has no places, for which CircleOf has no answer, or when a control is
// missing from the document. The checks come first because the constructor takes the controls and
// hides the stage.
auto EnhancedCastLayout::TryShow(const Needs& needs, const Ui::ElementPtr& documentRoot, const Visit& visit)
    -> std::shared_ptr<EnhancedCastLayout>
{
    std::vector<std::string_view> all{Exit};
    all.insert(all.end(), std::begin(Schools), std::end(Schools));
    all.insert(all.end(), std::begin(Heads), std::end(Heads));
    if (!visit.Ring || visit.Ring->Positions.empty() || !MovedElements::HasAll("EnhancedCast", *documentRoot, all))
        return nullptr;
    return std::make_shared<EnhancedCastLayout>(needs, documentRoot, visit);
}

EnhancedCastLayout::EnhancedCastLayout(const Needs& needs, const Ui::ElementPtr& documentRoot, const Visit& visit)
    : EnhancedScreen(needs.Art, documentRoot, "enhanced-cast"), _needs(needs), _closed(visit.Closed),
      _isFight(visit.IsFight), _stage(CanonicalStage::GetOrCreate(documentRoot))
{
    _left = AddBox(*Marble(), "left");
    _wellFrame = AddBox(*_left, "frame");
    _well = AddBox(*_wellFrame, "well", "marble");
    _ringSheet = AddSheet(*_well, "enhanced-cast-ring");
    _readout = AddBox(*_well, "readout");
    _power = AddText(*_readout, "readout-power");
    _powerOf = AddText(*_readout, "readout-of");
    const Ui::ElementPtr schools = AddBox(*_left, "schools"), right = AddBox(*Marble(), "right"),
                         top = AddBox(*right, "top");
    _bar = AddBox(*right, "bar");
    _pageFrame = AddBox(*top, "frame");
    _strip = AddBox(*_pageFrame, "strip");
    _stripSheet = AddSheet(*_strip, "enhanced-cast-spells");
    _page = AddBox(*_pageFrame, "parch", "parchment");
    _pageSheet = AddSheet(*_page, "enhanced-cast-info");
    const Ui::ElementPtr portraits = AddBox(*top, "portraits");

    // Schools are taken in the order of their numbers, since TakeSchool appends to _schools and
    // the rest of the class uses the school as the index.
    for (int school = 0; school < std::ssize(Schools); school++)
        TakeSchool(school, schools);
    std::vector<Ui::ElementPtr> heads;
    for (const std::string_view name : Heads) {
        _heads.push_back(TakeHead(name, *portraits, "stats"));
        heads.push_back(_heads.back().Head);
    }
    _hint = AddText(*_bar, "hint");
    _back = AddTablet(UiTemplates::EnhancedCastBack, BackPressed);
    _cast = AddTablet(UiTemplates::EnhancedCastCast, CastPressed, "tablet--cast");
    _exit = Take(Exit, _bar, "exit");
    // The old stage stays in the document and is only hidden, so the destructor can bring it back
    // by unsetting the style.
    _stage->Style().Visibility(Ui::Visibility::Hidden);

    const auto [centre, radius] = CircleOf(*visit.Ring);
    _bench = std::make_unique<CastBench>(Art(), centre, radius);
    _bench->Lay(*_ringSheet);
    for (auto* frame : {&_frame, &_lowerFrame})
        *frame = std::make_unique<StoneFrame>(_needs.Art, Marble());
    // A change in any of these boxes can alter the scale of a sheet or the course of the frame, so
    // they all lead to the same complete fitting.
    for (const Ui::ElementPtr& box : {_well, _page, _strip, _bar, Marble()})
        box->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { FitAll(); });
    _faces = _needs.Pieces->ShowHeads(documentRoot, CastMenuSelection::FirstPartySlotActionId);
    _rings = _needs.Pieces->ShowRings(heads);
    _strips = _needs.Pieces->ShowSpellStrip(_stripSheet);
}

EnhancedCastLayout::~EnhancedCastLayout()
{
    // The buttons belong to the document, so what was put on them is taken off again. The handlers
    // of closed schools hold `this` and must not outlast it. For an open school the stored handler
    // is 0, as none was added.
    for (std::size_t i = 0; i < _schools.size(); i++) {
        _schools[i]->Off(_closedHandlers[i]);
        _schools[i]->SetClass(ClassOf("school--shown"), false);
        StoneButton::Undress(*_schools[i]);
    }
    _rings.End();
    _stage->Style().Visibility(Ui::Unset);
}

void EnhancedCastLayout::TakeSchool(int school, const Ui::ElementPtr& into)
{
    const Ui::ElementPtr button = Take(Schools[school], into, "school");
    const Ui::ElementPtr disc = StoneButton::Dress(*button, Art());
    // The painter reads _school when it runs, so Show only has to ask for a repaint after a
    // change. It holds a plain pointer to the disc, because a shared one inside the disc's own
    // handler would keep the disc alive for good.
    disc->OnPaint([this, school, disc = disc.get()](Ui::Painter& painter) {
        DrawFigure(painter, disc->Content(), school, school == _school);
    });
    _schools.push_back(button);
    // Open schools get an entry too, so that both lists keep the same indices for the destructor.
    _closedHandlers.push_back(0);
    if (!IsClosed(school))
        return;
    _closedHandlers.back() = button->On<Ui::PointerUp>(
        [this, school, button = button.get()](Ui::PointerUp& event) {
            // The box is in the button's own coordinates, hence the origin at 0, 0. A release
            // outside it, as after dragging away, doesn't count as a press.
            const Rect box{0, 0, button->Layout().box.width, button->Layout().box.height};
            if (event.button == PointerButton::Primary && box.Contains(event.Local(*button)))
                ClosedSchoolPressed.Raise(school);
        },
        Ui::Phase::Down);
}

Ui::ElementPtr EnhancedCastLayout::AddTablet(std::string_view word, Signal<>& pressed, std::string_view part)
{
    const Ui::ElementPtr tablet = AddBox(*_bar, "tablet", "parchment");
    if (!part.empty())
        tablet->SetClass(ClassOf(part));
    tablet->SetPicking(Ui::Picking::Position);
    tablet->SetFocusable(true);
    // Tablets start hidden; Show reveals them once the state has a range of powers.
    tablet->Style().Display(Ui::Display::None);
    AddText(*tablet, "tablet-word")->SetText(UiTemplates::Format(word));
    // The handler refers to the caller's signal itself, so that signal must live as long as the
    // tablet can be clicked.
    tablet->OnClick([&pressed](Ui::Click&) { pressed.Raise(); });
    return tablet;
}

bool EnhancedCastLayout::IsControl(const Ui::Element* pressed) const
{
    // Climbs from the pressed element through its parents, so that a press on a part of a control,
    // such as the word on a tablet, counts as well. Null, or an element outside the controls,
    // gives false.
    for (; pressed; pressed = pressed->Parent()) {
        const auto is = [&](const Ui::ElementPtr& control) { return control.get() == pressed; };
        if (is(_cast) || is(_back) || is(_exit) || std::ranges::any_of(_schools, is) ||
            std::ranges::any_of(_heads, is, &Socket::Head))
            return true;
    }
    return false;
}

void EnhancedCastLayout::PaintGem(Ui::Element& place, const RingPosition& position, int index, int icon) const
{
    using namespace CastRingLayout;
    constexpr Rgba chosen{1, 0.3f, 0.2f, 1};
    // The first match wins. Chosen and hovered places share a picture, and only the tint below
    // tells them apart. A resting place and one with the plain slider icon for its index each have
    // a variant for anchors; any other icon gives the lit gem.
    const char* const picture = icon == ChosenIcon || icon == SliderHoverIcon ? "gem-hover"
                                : icon == RestingIcon ? IsAnchor(index) ? "gem-anchor" : "gem-rest"
                                : icon == IconFor(SliderRingIcon, index)
                                    ? IsAnchor(index) ? "gem-anchor-dim" : "gem-dim"
                                    : "gem-lit";
    const float size = _bench->GemSize();
    place.SetClass(ClassOf("gem"));
    // Positions are centres, so half the size is taken off: with a gem of 76.8, a place at 800,
    // 600 starts at 761.6, 561.6. The tint is set in both cases, so that a place that is no longer
    // chosen loses its red.
    place.Style()
        .Left(Ui::Px(static_cast<float>(position.X) - size / 2))
        .Top(Ui::Px(static_cast<float>(position.Y) - size / 2))
        .Width(Ui::Px(size))
        .Height(Ui::Px(size))
        .BackgroundImage(Art().Find(picture))
        .BackgroundTint(icon == ChosenIcon ? std::optional(chosen) : std::nullopt);
}

void EnhancedCastLayout::Show(const State& state)
{
    // The new school is stored before the repaint is asked for, since the painters compare against
    // _school. With the same school as before, the buttons are left alone.
    if (std::exchange(_school, state.School) != state.School) {
        for (int school = 0; school < std::ssize(_schools); school++) {
            const Ui::ElementPtr& stone = _schools[school];
            stone->SetClass(ClassOf("school--shown"), school == state.School);
            stone->Find(StoneButton::DiscName)->Repaint();
        }
    }
    for (int slot = 0; slot < std::ssize(_heads); slot++) {
        const Socket& socket = _heads[slot];
        const bool isCaster = slot == state.Slot;
        socket.Box->SetClass(ClassOf("portrait--caster"), isCaster);
        socket.Text->SetText(isCaster ? state.CasterStats : "");
        // A fight shows the caster's portrait alone. On travels the places below the number of
        // members are shown: with two members, places 0 and 1.
        const bool isShown = _isFight ? isCaster : slot < state.Members;
        socket.Box->Style().Display(isShown ? Ui::Display::Flex : Ui::Display::None);
    }

    // One meant sign is enough to dim all the others. Its light has the strength 1.1 and the
    // others 0.25; when none is meant, all shine at 0.55.
    const bool isAnyMeant = std::ranges::any_of(state.Signs, &State::Sign::IsMeant);
    _lights.clear();
    for (const State::Sign& sign : state.Signs) {
        const bool isDim = isAnyMeant && !sign.IsMeant;
        sign.Element->SetClass(ClassOf("holo--lit"), sign.IsMeant);
        sign.Element->SetClass(ClassOf("holo--dim"), isDim);
        _lights.push_back({sign.Position, sign.IsMeant ? 160.f : 120.f, sign.IsMeant ? 1.1f : isDim ? 0.25f : 0.55f});
    }
    // The lights are kept in a field because FitAll must draw the marble again at a new scale
    // without a new state.
    _bench->Shine(_lights, _ringSheet->Resolved().scale.x);

    _hasTablets = state.Powers.has_value();
    for (const Ui::ElementPtr& tablet : {_back, _cast})
        tablet->Style().Display(_hasTablets ? Ui::Display::Flex : Ui::Display::None);
    _cast->SetClass(ClassOf("tablet--off"), state.Power <= 0);
    // The readout needs both a range and a chosen power. This also guarantees that state.Powers is
    // set where its maximum is read below.
    const bool hasReadout = _hasTablets && state.Power > 0;
    _readout->Style().Display(hasReadout ? Ui::Display::Flex : Ui::Display::None);
    if (hasReadout) {
        _power->SetText(std::to_string(state.Power));
        _powerOf->SetText(UiTemplates::Format(UiTemplates::EnhancedCastPowerOf, {{"max", state.Powers->Maximum}}));
    }
    _hint->SetText(UiTemplates::Format(_hasTablets     ? state.IsTouch ? UiTemplates::EnhancedCastHintPowerTouch
                                                                       : UiTemplates::EnhancedCastHintPower
                                       : state.IsTouch ? UiTemplates::EnhancedCastHintPickTouch
                                                       : UiTemplates::EnhancedCastHintPick));
    // Whether the hint has room depends on the tablets, which may just have come or gone without
    // any change in the bar's size.
    FitHint();
}

void EnhancedCastLayout::ForgetCaster()
{
    // Clears only the mark and the numbers. Which portraits are visible stays as it was until the
    // next Show.
    for (const Socket& socket : _heads) {
        socket.Box->SetClass(ClassOf("portrait--caster"), false);
        socket.Text->SetText("");
    }
}

std::vector<NavWidget> EnhancedCastLayout::Stops(std::vector<NavWidget> old)
{
    // Closed schools get stops of their own here, which raise the same signal as a pointer does.
    // The action id follows the number in the button's name: school 3 has 5, as in
    // "imagebutton_5".
    for (const int school : _closed)
        old.push_back({.Element = _schools.at(static_cast<std::size_t>(school)),
                       .Primary = [this, school] { ClosedSchoolPressed.Raise(school); },
                       .ActionId = school + 2});
    // The tablets are stops only while they are shown, so the result depends on the latest Show.
    if (_hasTablets) {
        old.push_back({.Element = _back,
                       .Label = UiTemplates::Format(UiTemplates::EnhancedCastBack),
                       .Primary = [this] { BackPressed.Raise(); }});
        old.push_back({.Element = _cast,
                       .Label = UiTemplates::Format(UiTemplates::EnhancedCastCast),
                       .Primary = [this] { CastPressed.Raise(); }});
    }
    return WhereTheyAre(std::move(old));
}

void EnhancedCastLayout::FitAll()
{
    constexpr float most = 0.5f, enough = 0.5f; // part of the whole width; a difference too small to matter
    const float height = _well->Layout().box.height;
    // Without a height there is nothing to fit to yet. Written this way, the test also stops a
    // height that is not a number.
    if (!(height > 0))
        return;
    // Aims at a square well: its height plus what the frame adds at the sides, but at most half of
    // the whole. A well 600 high with 40 of frame wants 640; if the whole is 1200 wide, it gets
    // 600.
    const float whole = Marble()->Content().width,
                wanted = std::min(height + _wellFrame->Layout().box.width - _well->Layout().box.width, whole * most);
    if (IsUpright()) // the page lies below the ring
        _left->Style().Width(Ui::Unset);
    else if (std::abs(_left->Layout().box.width - wanted) > enough)
        _left->Style().Width(Ui::Px(wanted)).FlexShrink(0);
    Fit(*_ringSheet, _bench->Region());
    _bench->Shine(_lights, _ringSheet->Resolved().scale.x);
    Fit(*_pageSheet, PageRegion);
    FitStrip();
    FitHint();
    // Several fittings in a row lead to one drawing: the first sets the flag, and later ones find
    // it set. It is cleared before DrawFrame, so a change that comes during the drawing can ask
    // for another.
    if (!std::exchange(_isFrameDue, true)) // once all lies still
        Marble()->After({}, [this] {
            _isFrameDue = false;
            DrawFrame();
        });
}

/// Shows only the signs of active spells, without the old picture behind them.
void EnhancedCastLayout::FitStrip()
{
    const Ui::ElementPtr caption = _stripSheet->Find("OrvSpellEffectCaption");
    if (!caption)
        return;
    caption->Style().BackgroundTint(Rgba{0, 0, 0, 0});
    const Rect& box = caption->Layout().box;
    // A caption that has not been laid out has no width to fit to; a later FitAll tries again.
    if (box.width > 0)
        Fit(*_stripSheet, {box.x, box.y, box.width, box.height});
}

void EnhancedCastLayout::FitHint()
{
    constexpr float roomWithTablets = 1000;
    // The hint gives way only to the tablets. In a bar 900 wide it is hidden while they are shown
    // and returns when they go.
    const bool isHidden = _hasTablets && _bar->Content().width < roomWithTablets;
    _hint->Style().Display(isHidden ? Ui::Display::None : Ui::Display::Flex);
}

void EnhancedCastLayout::DrawFrame()
{
    const auto left = PlaceOf(*_wellFrame), right = PlaceOf(*_pageFrame);
    if (!left || !right)
        return;
    // The padding of the well's frame sets the thickness of the stone. `middle` is the centre line
    // of the upright bar between the halves: with a right edge at 640 and a band of 20 it is 630.
    const float band = _wellFrame->Layout().padding.left, middle = left->Right() - band / 2;
    // With the page below the ring, each half has a closed frame of its own, and there is no bar
    // between them.
    if (IsUpright()) {
        const std::pair<StoneFrame&, Rect> frames[] = {{*_frame, *left}, {*_lowerFrame, *right}};
        for (const auto& [frame, outer] : frames) {
            std::vector<StoneFrame::Spot> spots;
            StoneFrame::AddSides(spots, outer, band, {});
            frame.Draw(outer, band);
            frame.Strap(spots, band);
        }
        return;
    }
    // Side by side, one frame encloses both halves, so the second frame, which may be left from
    // the upright layout, has to go.
    _lowerFrame->Release();
    const Rect outer = EnhancedSheet::Union(*left, *right);
    const StoneFrame::Bar bar{middle, band};
    _frame->Draw(outer, band, bar);
    std::vector<StoneFrame::Spot> spots;
    // Each half leaves out the side where they meet, because AddMiddle adds the spots along the
    // bar. Otherwise the shared edge would get spots from both halves as well.
    StoneFrame::AddSides(spots, {outer.x, outer.y, left->width, outer.height}, band, {.Right = false});
    StoneFrame::AddSides(spots, {middle, outer.y, outer.Right() - middle, outer.height}, band, {.Left = false});
    StoneFrame::AddMiddle(spots, outer, bar);
    _frame->Strap(spots, band);
}

} // namespace Quillmere
