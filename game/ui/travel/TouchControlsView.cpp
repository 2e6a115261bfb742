/*
 * Puts touch buttons into the free space beside or below the old screen: arrows for walking, and
 * attack, move and grid buttons for fights. Refresh gathers the circumstances into one Situation,
 * and only a change leads to a new Layout, which decides whether there is room and places
 * everything. Held arrows and the grid button report to the shared TouchInputState, whereas
 * attacks and moves are raised as events. The view also follows the latest finger anywhere in the
 * window. Its handlers sit on elements that may outlive it, so the destructor has to take them
 * back.
 */
#include "game/ui/travel/TouchControlsView.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/travel/ClassicMovementDriver.hpp"

namespace Quillmere {

namespace {

constexpr int Forward = ClassicMovementDriver::Forward, Backward = ClassicMovementDriver::Backward,
              Left = ClassicMovementDriver::Left, Right = ClassicMovementDriver::Right;
constexpr std::string_view NeedsOldArrows = "needs-old-arrows"; // the enhanced look hides them otherwise

std::string Melee(std::string_view attack)
{
    return UiStrings::Get(fmt::format("base:uistring:combat.weapon_table_{}", attack));
}

/// The direction in which an arrow points. y points down.
Vec2 WayOf(int action)
{
    // The default covers both turns; only Left points to the negative side.
    switch (action) {
    case Forward:
        return {0, -1};
    case Backward:
        return {0, 1};
    default:
        return {action == Left ? -1.f : 1.f, 0};
    }
}

void DrawArrow(Ui::Painter& painter, const Ui::Element& pad, int action, float size)
{
    const Rect place = pad.Content();
    // Half the arrow's length, along its direction. In a pad of 60 by 60 with size 0.5, an upward
    // arrow has way = (0, -15) and across = (-15, 0). The tip is then 15 above the centre, and the
    // other corners are 15 below it and 15 to either side.
    const Vec2 centre = place.Centre(), way = WayOf(action) * (std::min(place.width, place.height) * size / 2);
    const Vec2 across{way.y, -way.x};
    painter.Begin();
    painter.Move(centre + way);
    painter.Line(centre - way - across);
    painter.Line(centre - way + across);
    painter.Close();
    painter.Fill(pad.Resolved().color);
}

void Place(Ui::Element& element, const Rect& place, bool isShown)
{
    PlaceAt(element, place).Display(isShown ? Ui::Display::Flex : Ui::Display::None);
}

/// With smaller letters if the text is too long for the button.
void Write(Ui::Button& button, std::string text, float width, float letters)
{
    constexpr float edges = 12;
    // Width measures with the button's present letters, so the result is scaled to the wanted
    // size. If a text is 60 wide at size 10, it needs 120 at size 20. A button of 112 has room for
    // 100, so the letters shrink to 20 * 100 / 120, about 16.7. The measuring must come before the
    // text is moved away.
    const float room = width - edges, wanted = letters * button.Width(text) / button.Resolved().fontSize.value;
    button.SetText(std::move(text));
    button.Style().FontSize(Ui::Px(wanted > room ? letters * room / wanted : letters));
}

Ui::ElementPtr MakeBar(std::string name)
{
    const auto bar = Ui::Inert(std::move(name));
    bar->Style().Position(Ui::Position::Absolute);
    return bar;
}

} // namespace

TouchControlsView::TouchControlsView(Needs needs, Ui::ElementPtr documentRoot, Ui::ElementPtr stage)
    : _needs(std::move(needs)), _root(std::move(documentRoot)), _stage(std::move(stage)), _left(MakeBar("touch-left")),
      _right(MakeBar("touch-right"))
{
    for (const int action : {Forward, Backward, Left, Right})
        _arrows[action] = MakeArrow(action);
    _grid = MakeButton("touch-grid", [this] { _needs.Touch->RequestGridToggle(); });
    _grid->SetText("#");
    _thrust = MakeButton("touch-thrust", [this] { MeleeRequested.Raise(true); });
    _swing = MakeButton("touch-swing", [this] { MeleeRequested.Raise(false); });
    _move = MakeButton("touch-move", [this] { MoveRequested.Raise(); });
    _root->Add(_left);
    _root->Add(_right);
    for (const auto& [action, arrow] : _arrows) {
        // The old arrow buttons get the same hold handling, marked as old. A document without one
        // of them is fine.
        if (const Ui::ElementPtr old = _root->Find(fmt::format("imagebutton_{}", action)))
            Hold(old, action, true);
    }
    FollowPresses();
    // Gives the first Layout a valid state before any Refresh has come.
    _situation = Now({});
    Listen<Ui::GeometryChanged>(_root, [this](Ui::GeometryChanged&) { Layout(); });
    Layout();
}

TouchControlsView::~TouchControlsView()
{
    // The handlers go first, so that removing the bars cannot call into a view that is being
    // destroyed. After that no CaptureLost handler is left to end a press, so the holds are
    // released by hand.
    _handlers.clear();
    for (const auto& [action, arrow] : _arrows)
        _needs.Touch->ReleaseHold(action);
    _left->Remove();
    _right->Remove();
    // The root belongs to the document and stays, so the class must not remain on it.
    _root->SetClass(NeedsOldArrows, false);
}

bool TouchControlsView::IsTouch() const
{
    return _needs.Pointer->Now().IsTouch();
}

/// Adds a handler to an element that may outlive this view.
template <class E>
void TouchControlsView::Listen(const Ui::ElementPtr& element, Handler<E&> run, Ui::Phase phase)
{
    // Keeps only a weak pointer: the handler does not prolong the element's life, and if the
    // element is already gone there is nothing to take off.
    _handlers.push_back(GiveBack([weak = std::weak_ptr(element), id = element->On<E>(std::move(run), phase)] {
        if (const auto element = weak.lock())
            element->Off(id);
    }));
}

void TouchControlsView::Hold(const Ui::ElementPtr& element, int action, bool isOldArrow)
{
    Listen<Ui::PointerDown>(
        element,
        [=, this, arrow = element.get()](Ui::PointerDown& event) {
            // Mouse presses are left to the button's other handlers.
            if (event.kind != Ui::PointerKind::Touch)
                return;
            _needs.Touch->PressHold(action, isOldArrow);
            arrow->Capture(event.pointer); // buttons don't while Ctrl or Alt is held
        },
        Ui::Phase::Down);
    // However a press ends, the element loses the pointer.
    Listen<Ui::CaptureLost>(element, [=, this](Ui::CaptureLost&) { _needs.Touch->ReleaseHold(action); });
}

void TouchControlsView::FollowPresses()
{
    // The root of the whole host, so that touches outside this view's own elements count too.
    const Ui::ElementPtr all = _root->Host()->Root().shared_from_this();
    Listen<Ui::PointerDown>(
        all,
        [this](Ui::PointerDown& event) {
            if (event.kind != Ui::PointerKind::Touch)
                return;
            // The newest finger takes over. Moving or lifting an earlier one no longer changes
            // _press, because its pointer differs.
            _finger = event.pointer;
            // The serial grows with each press, so a reader can tell a new press from one that
            // goes on, even at the same spot.
            _press = {_press.Serial + 1, true, event.position};
            _pressTarget = event.target->shared_from_this();
        },
        Ui::Phase::Down);
    Listen<Ui::PointerMove>(
        all,
        [this](Ui::PointerMove& event) {
            if (event.pointer == _finger)
                _press.Position = event.position;
        },
        Ui::Phase::Down);
    // Position and serial stay as they were, so the last press can still be read after it ends.
    const auto end = [this](const Ui::PointerEvent& event) {
        if (event.pointer == _finger)
            _press.IsDown = false;
    };
    Listen<Ui::PointerUp>(all, end, Ui::Phase::Down);
    Listen<Ui::PointerCancel>(all, end, Ui::Phase::Down);
}

Ui::ElementPtr TouchControlsView::MakeArrow(int action)
{
    // The click does nothing, because an arrow works through Hold for as long as it is pressed.
    const Ui::ElementPtr pad = MakeButton(fmt::format("touchpad_{}", action), [] {});
    // The pad owns this painter, so a shared pointer to the pad would keep it alive for ever.
    pad->OnPaint([self = pad.get(), action, size = _layout.PadGlyphSize](Ui::Painter& painter) {
        DrawArrow(painter, *self, action, size);
    });
    Hold(pad, action, false);
    return pad;
}

std::shared_ptr<Ui::Button> TouchControlsView::MakeButton(std::string name, std::function<void()> press)
{
    const auto button = std::make_shared<Ui::Button>(std::move(name));
    button->SetClass("touch-button");
    // A tap must not take the keyboard focus from the game.
    button->SetFocusable(false);
    button->OnClick([press = std::move(press)](Ui::Click&) { press(); });
    return button;
}

auto TouchControlsView::Now(const Around& around) const -> Situation
{
    const TouchInputState& touch = *_needs.Touch;
    // IsHidden depends on its own last value. While FollowsTalk is true, a BandTop once seen keeps
    // the controls hidden even after it is gone; they return when FollowsTalk ends, unless a
    // dialogue page hides them.
    return {.There = around,
            .Context = touch.CursorContext,
            .ArmedAction = touch.ArmedAction,
            .IsAccepted = touch.IsAccepted,
            .HasFingers = IsTouch(),
            .IsHidden =
                _needs.Dialogs->PageOverTheWorld() || (around.FollowsTalk && (_situation.IsHidden || around.BandTop))};
}

void TouchControlsView::Refresh(Around around)
{
    // Has to come before the exchange, since Now still reads the previous situation.
    Situation now = Now(around);
    if (std::exchange(_situation, now) != now)
        Layout();
}

void TouchControlsView::Layout()
{
    // The bars fill what the stage leaves free on both sides, in the root's coordinates. With a
    // root from 0 to 1000 and a stage from 150 to 850, each bar is 150 wide and the right one
    // starts at 850.
    const Rect all = _root->Bound(), stage = _stage->Bound();
    Rect left{0, 0, stage.x - all.x, all.height},
        right{stage.Right() - all.x, 0, all.Right() - stage.Right(), all.height};
    const float least = _situation.There.BandTop ? _layout.MinBarWidthOverLand : _layout.MinBarWidth;
    bool hasRoom = left.width >= least && right.width >= least; // false before layout
    // Without room at the sides, the bars become two halves next to each other. With a band they
    // span the full height, because BandTop is a share of the bar's height.
    if (const float below = all.Bottom() - stage.Bottom(); !hasRoom && below >= 3 * _layout.MinBarWidth) {
        const float top = _situation.There.BandTop ? 0 : all.height - below, half = all.width / 2;
        left = {0, top, half, all.height - top};
        right = {half, top, half, all.height - top};
        hasRoom = true; // below the old screen, in an upright window
    }
    const bool isShown = hasRoom && _situation.HasFingers && !_situation.IsHidden;
    _showsArrows = isShown && !_situation.There.IsEnhancedFight;
    // Touch players get the old arrows back whenever this view shows none of its own, for lack of
    // room as well as in an enhanced fight.
    _root->SetClass(NeedsOldArrows, _situation.HasFingers && !_showsArrows);
    for (const Ui::ElementPtr& bar : {_left, _right})
        bar->Style().Display(isShown ? Ui::Display::Flex : Ui::Display::None);
    if (!isShown)
        return;
    Place(*_left, left, true);
    Place(*_right, right, true);
    PlaceArrows(left.width, right.width, left.height);
    PlaceFightButtons(right.width, right.height);
}

void TouchControlsView::PlaceArrows(float left, float right, float height)
{
    const bool isFight = _situation.There.InFight;
    const auto band = isFight ? std::nullopt : _situation.There.BandTop;
    for (const auto& [action, arrow] : _arrows) {
        const Vec2 way = WayOf(action);
        // Over land without a band, the turns sit in the left bar and forward and backward in the
        // right one. In a fight or with a band, all four are on the left.
        const bool isTurn = way.x != 0, isRight = !band && !isFight && !isTurn;
        const float width = isRight ? right : left;
        float size = std::min(width * _layout.PadSize, height) / 3;
        // A cross is three arrows wide and high, so its centre stays at least one and a half
        // arrows above the lower edge. With width 150 and PadSize 0.8 the size is 40, and in a bar
        // 400 high the centre is at most at 340.
        Vec2 centre{width / 2, std::min(height * _layout.PadCentreY, height - 1.5f * size)};
        if (band) { // forward above, the others in a row below it
            // Half the height of the band. With height 400 and a band from 0.7, that is 60, and
            // the band's middle is at 340. At size 40 the forward arrow is centred at 320 and the
            // other three at 360.
            const float half = height * (1 - *band) / 2;
            size = std::min(width / 3, half) * _layout.PadSize;
            centre = {width / 2 + way.x * size, height * *band + half + (isTurn ? 1 : way.y) * size / 2};
        } else { // a cross
            centre += way * size;
        }
        const Ui::ElementPtr& bar = isRight ? _right : _left;
        // Forward and backward change bars when a fight or a band comes or goes.
        if (arrow->Parent() != bar.get())
            bar->Add(arrow);
        Place(*arrow, {centre.x - size / 2, centre.y - size / 2, size, size}, _showsArrows);
    }
}

void TouchControlsView::PlaceFightButtons(float width, float height)
{
    using enum TouchInputState::Context;
    // The names are bound by position, so they must follow the order of Situation's members.
    const auto& [around, context, armed, isAccepted, hasFingers, isHidden] = _situation;
    // With no action armed, the buttons offer the plain weapon strokes.
    const bool isOldFight = around.InFight && !around.IsEnhancedFight, strikes = armed.empty();
    const float buttonWidth = width * _layout.ButtonWidth, buttonHeight = height * _layout.ButtonHeight;
    const auto place = [&](const std::shared_ptr<Ui::Button>& button, std::string text, float y, bool isShown) {
        if (!button->Parent())
            _right->Add(button);
        Place(*button, {(width - buttonWidth) / 2, height * y, buttonWidth, buttonHeight}, isShown);
        Write(*button, std::move(text), buttonWidth, buttonHeight * _layout.LetterSize);
    };
    const bool hasTarget = isOldFight && context == Target, hasGround = isOldFight && context == Ground;
    // One button for two uses: the thrust, or the armed action under its own name. The armed
    // action also needs an accepted target, and the swing then disappears.
    place(_thrust, strikes ? Melee("thrust") : armed, _layout.ThrustY, hasTarget && (strikes || isAccepted));
    place(_swing, Melee("swing"), _layout.SwingY, hasTarget && strikes);
    // May share the thrust's place, since the context is never Target and Ground at once.
    place(_move, strikes ? UiTemplates::Format(UiTemplates::TouchMove) : armed, _layout.ThrustY,
          hasGround && isAccepted);

    // Both sizes depend on the width alone, so the button is square and equally far from the top
    // and right edges. It shows throughout an old-style fight, whatever the cursor is on.
    const float grid = width * _layout.GridButtonSize, margin = width * _layout.GridButtonMargin;
    if (!_grid->Parent())
        _right->Add(_grid);
    Place(*_grid, {width - grid - margin, margin, grid, grid}, isOldFight);
    _grid->Style().FontSize(Ui::Px(grid * _layout.PadGlyphSize));
}

} // namespace Quillmere
