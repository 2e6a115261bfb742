/*
 * Turns key intents into moves and presses on a list of widgets, keeping the key focus and the
 * mouse pointer together. An intent enters at HandleIntent, may wait in a queue, and is sent by
 * Dispatch to a move, a press or a letter search. FocusWidget passes a chosen index to the panel,
 * whose FocusIn event comes back through OnWidgetFocused. Indexes hold only for the present list,
 * so SetWidgets renews the event handlers and forgets the focus. Before arrows or Tab move on,
 * FollowPointer lets a pointer that the player has moved choose the start.
 */
#include "game/ui/framework/input/NavigableLayer.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/ui/Panel.hpp"
#include "game/text/KeyScancode.hpp"
#include "game/ui/framework/ICursorManager.hpp"

namespace Quillmere {

namespace {

constexpr int EnterScancode = 28;

// A widget without an element, or whose element is on no panel, counts as unable to take the
// focus, so arrows, Tab, Enter and letters pass it over.
bool CanFocus(const NavWidget& widget)
{
    return widget.Element && widget.Element->Host() && widget.Element->Host()->CanFocus(*widget.Element);
}

void TellPointer(const NavWidget& widget, void (Ui::Panel::*how)(const Ui::ElementPtr&))
{
    if (widget.Element && widget.Element->Host())
        (widget.Element->Host()->*how)(widget.Element);
}

int Sign(float number)
{
    return number < 0 ? -1 : number > 0 ? 1 : 0;
}

bool IsAbout(float a, float b)
{
    constexpr float rounding = 0.01f; // of places in lists that are scaled
    return std::abs(a - b) <= rounding;
}

} // namespace

NavigableLayer::NavigableLayer(Habits habits, std::vector<NavWidget> widgets, std::shared_ptr<ICursorManager> cursor)
    : _habits(std::move(habits)), _cursor(std::move(cursor)), _widgets(std::move(widgets))
{
    Register();
}

// ---- The places

void NavigableLayer::Register()
{
    for (int i = 0; i < Count(); i++) {
        const Ui::ElementPtr& element = _widgets[i].Element;
        // The handler keeps the index, not the widget, so it must go before the list changes. A 0
        // is stored where there is no element, to keep `_handlers` in step with `_widgets`.
        _handlers.push_back(element ? element->On<Ui::FocusIn>([this, i](Ui::FocusIn&) { OnWidgetFocused(i); }) : 0);
    }
}

void NavigableLayer::Unregister()
{
    for (int i = 0; i < Count(); i++) {
        if (_widgets[i].Element)
            _widgets[i].Element->Off(_handlers[i]);
    }
    _handlers.clear();
}

void NavigableLayer::SetWidgets(std::vector<NavWidget> widgets)
{
    // The handlers must come off while `_widgets` still holds the elements they were put on.
    Unregister();
    _widgets = std::move(widgets);
    Register();
    // Passing the present state uncovers nothing; it only makes the new widgets interactive or
    // not, like the old ones.
    OnActiveChanged(_isActive);
    _focus = -1;
    _focusIsStale = true;
}

void NavigableLayer::OnActiveChanged(bool isActive)
{
    const bool isUncovered = isActive && !_isActive;
    _focusIsStale |= isUncovered; // the keys of what lay above have led the pointer elsewhere
    _isActive = isActive;
    SetInteractive(_widgets, isActive);
    // If the pointer is on a widget, nothing is done here: the focus is stale, so the next arrow
    // key starts from that widget.
    if (isUncovered && Focused() && WidgetUnderCursor() < 0)
        TellPointer(*Focused(), &Ui::Panel::Focus); // what lay above has taken it from the panel
}

// ---- Keys

bool NavigableLayer::HandleIntent(const UiIntent& intent)
{
    constexpr std::size_t mostHeld = 15;
    if (!_habits.HoldsKeys || !_habits.HoldsKeys())
        return Dispatch(intent);
    // Keys beyond the fifteenth are dropped, yet still count as used, so that no other layer gets
    // them.
    if (_held.size() < mostHeld)
        _held.push_back(intent);
    return true;
}

void NavigableLayer::ReleaseHeldKeys()
{
    // `HoldsKeys` is asked again before each key, since the key just sent may have started another
    // wait. The rest then stays queued.
    while (!_held.empty() && !(_habits.HoldsKeys && _habits.HoldsKeys())) {
        const UiIntent intent = _held.front();
        _held.pop_front();
        // Cancel discards what was pressed after it: of Enter, Cancel, Enter, the last is never
        // sent.
        if (intent.kind == UiIntent::Cancel)
            _held.clear();
        Dispatch(intent);
    }
}

bool NavigableLayer::Dispatch(const UiIntent& intent)
{
    switch (intent.kind) {
    case UiIntent::MoveFocus:
        return MoveFocus(intent.direction);
    case UiIntent::Activate:
        return ActivateFocused() || (_habits.OnUnmatchedScancode && _habits.OnUnmatchedScancode(EnterScancode));
    case UiIntent::Cancel:
        if (_habits.OnCancel)
            _habits.OnCancel();
        return _habits.OnCancel != nullptr;
    case UiIntent::Accelerator:
    case UiIntent::Skip:
        if (intent.letter == 0)
            return false;
        return _habits.LettersSelectByLabel ? AccelerateByLabel(intent.letter) : AccelerateByKey(intent.letter);
    }
    return false;
}

bool NavigableLayer::MoveFocus(NavDirection direction)
{
    FollowPointer();
    if (_habits.TrySelectionNav && _habits.TrySelectionNav(direction))
        return true;
    const int target = direction == NavDirection::Next       ? Cyclic(1)
                       : direction == NavDirection::Previous ? Cyclic(-1)
                                                             : Spatial(direction);
    // With nowhere to go, the key is reported as unused.
    if (target < 0)
        return false;
    FocusWidget(target, true);
    return true;
}

/// Prefers a widget that lies more exactly in the direction to a nearer one.
int NavigableLayer::Spatial(NavDirection direction) const
{
    // Without a focus, the search starts at the pointer.
    const Vec2 from = Focused() ? Focused()->Center() : _cursor->CanonicalPosition();
    const int x = direction == NavDirection::Left ? -1 : direction == NavDirection::Right ? 1 : 0;
    const int y = direction == NavDirection::Up ? -1 : direction == NavDirection::Down ? 1 : 0;
    int best = -1;
    float bestAside = 0, bestAlong = 0;
    for (int i = 0; i < Count(); i++) {
        if (i == _focus || !CanFocus(_widgets[i]))
            continue;
        const Vec2 way = _widgets[i].Center() - from;
        // A widget exactly level with the start has sign 0 and so lies in neither direction.
        if ((x != 0 && Sign(way.x) != x) || (y != 0 && Sign(way.y) != y))
            continue;
        const float aside = std::abs(x != 0 ? way.y : way.x), along = std::abs(x != 0 ? way.x : way.y);
        // Going right from (100, 100), a centre at (300, 102) is 2 aside and beats one at (150,
        // 130), which is 30 aside though nearer. Only when both are about equally far aside does
        // the distance along decide, and on a tie the earlier widget stays.
        if (best >= 0 && (IsAbout(aside, bestAside) ? along >= bestAlong : aside > bestAside))
            continue;
        best = i;
        bestAside = aside;
        bestAlong = along;
    }
    return best;
}

int NavigableLayer::Cyclic(int step) const
{
    if (_widgets.empty())
        return -1;
    // Without a focus, Tab begins at the first widget and the reverse at the last. FloorMod wraps
    // below zero: from 0 back among five, -1 becomes 4.
    int at = _focus < 0 ? (step > 0 ? 0 : Count() - 1) : FloorMod(_focus + step, Count());
    // As many tries as widgets lead once round, so a lone focusable widget that has the focus is
    // found again.
    for (int tries = 0; tries < Count(); tries++) {
        if (CanFocus(_widgets[at]))
            return at;
        at = FloorMod(at + step, Count());
    }
    return -1;
}

void NavigableLayer::Run(int index)
{
    const auto primary = _widgets[index].Primary; // a copy, since the focus may change the widgets
    FocusWidget(index, true);
    if (primary)
        primary();
}

bool NavigableLayer::ActivateFocused()
{
    if (_cursor->IsPresent()) // else nobody knows what lies under it
        FollowPointer();
    const bool isInSight = Focused() && Focused()->CanonicalRect().width > 0; // else its list has been scrolled on
    if (!isInSight || !CanFocus(*Focused()) || (_habits.ActivatesUnderPointer && WidgetUnderCursor() != _focus))
        return false;
    // A copy, because the action may replace the list that holds it. A widget without an action
    // still uses up the key.
    if (const auto primary = Focused()->Primary)
        primary();
    return true;
}

bool NavigableLayer::AccelerateByLabel(char32_t letter)
{
    const char32_t wanted = Lower(letter);
    std::vector<int> matches;
    for (int i = 0; i < Count(); i++) {
        const std::u32string label = CodePoints(_widgets[i].Label);
        if (!label.empty() && CanFocus(_widgets[i]) && Lower(label.front()) == wanted)
            matches.push_back(i);
    }
    // With "Save" and "Sell" on the screen, S presses neither, but counts as used.
    if (matches.size() == 1)
        Run(matches.front());
    return !matches.empty();
}

bool NavigableLayer::AccelerateByKey(char32_t letter)
{
    const int key = KeyScancode::Of(letter);
    if (key < 0)
        return false;
    const auto found = std::ranges::find(_widgets, key, &NavWidget::ActionId);
    if (found == _widgets.end())
        return _habits.OnUnmatchedScancode && _habits.OnUnmatchedScancode(key);
    // A widget that can't take the focus still keeps its key from `OnUnmatchedScancode`.
    if (CanFocus(*found))
        Run(static_cast<int>(found - _widgets.begin()));
    return true;
}

// ---- The focus

const NavWidget* NavigableLayer::Focused() const
{
    return _focus >= 0 && _focus < Count() ? &_widgets[_focus] : nullptr;
}

void NavigableLayer::FocusIndex(int index)
{
    if (index >= 0 && index < Count())
        FocusWidget(index, false);
}

void NavigableLayer::FollowPointer()
{
    constexpr float still = 8; // displays move it to whole pixels
    const bool isStill = Length(_cursor->CanonicalPosition() - _pointer) <= still;
    // Only a focus that lay under the pointer can scroll away from it; one set by FocusIndex
    // elsewhere doesn't count.
    const bool hasScrolledAway = _pointsAtFocus && !PointsAtFocus();
    // The exchange stands first so that each call clears the flag, whatever the other tests say.
    if (!std::exchange(_focusIsStale, false) && isStill && !hasScrolledAway)
        return;
    // Over no widget, the old focus stays. `_pointer` isn't renewed here, so later keys go on
    // following until OnWidgetFocused notes a new place.
    if (const int pointed = WidgetUnderCursor(); pointed >= 0)
        _focus = pointed;
}

bool NavigableLayer::PointsAtFocus() const
{
    return Focused() && Focused()->CanonicalRect().Contains(_cursor->CanonicalPosition());
}

int NavigableLayer::WidgetUnderCursor() const
{
    return WidgetAt(_cursor->CanonicalPosition());
}

/// Where several overlap, the last one lies on top and takes the clicks.
int NavigableLayer::WidgetAt(Vec2 place) const
{
    for (int i = Count() - 1; i >= 0; i--) {
        if (CanFocus(_widgets[i]) && _widgets[i].CanonicalRect().Contains(place))
            return i;
    }
    return -1;
}

/// The place nearest to its centre at which nothing covers a widget.
Vec2 NavigableLayer::UncoveredPlace(int index) const
{
    const Vec2 centre = _widgets[index].Center();
    // A lower index or -1 means that no later widget covers the centre.
    if (WidgetAt(centre) <= index)
        return centre;
    constexpr int steps = 16;
    const Rect all = _widgets[index].CanonicalRect();
    Vec2 best = centre;
    float nearest = std::numeric_limits<float>::max();
    // Tries the middles of 16 by 16 cells: on a width of 160 the columns lie at 5, 15, 25 and so
    // on. If all are covered, the centre is returned.
    for (int i = 0; i < steps * steps; i++) {
        const Vec2 place{all.x + all.width * (static_cast<float>(i % steps) + 0.5f) / steps,
                         all.y + all.height * (static_cast<float>(i / steps) + 0.5f) / steps};
        if (const float away = Length(place - centre); away < nearest && WidgetAt(place) == index) {
            nearest = away;
            best = place;
        }
    }
    return best;
}

void NavigableLayer::FocusWidget(int index, bool takesPointer)
{
    // Handed over in a member because the panel's event can reach OnWidgetFocused without passing
    // through here.
    _takesPointer = takesPointer;
    if (const Ui::ElementPtr& element = _widgets[index].Element; element && element->Host()) {
        element->Host()->Focus(nullptr); // the wheel may have scrolled it away since it got the focus
        element->Host()->Focus(element);
    }
    // If the panel has already reported this widget, `_focus` equals `index` and only the notes on
    // the pointer are renewed.
    OnWidgetFocused(index); // the panel says nothing of a widget that it doesn't show
    _takesPointer = false;
}

void NavigableLayer::OnWidgetFocused(int index)
{
    _focusIsStale = false;
    if (index != _focus) {
        // The old widget must be told before `_focus` changes, since Focused reads it.
        if (Focused())
            TellPointer(*Focused(), &Ui::Panel::SendLeave);
        _focus = index;
        if (_takesPointer)
            TakePointerTo(index);
    }
    // Noted after the warp; otherwise the next key would take the layer's own move for the
    // player's.
    _pointer = _cursor->CanonicalPosition();
    _pointsAtFocus = PointsAtFocus();
}

void NavigableLayer::TakePointerTo(int index) const
{
    const NavWidget& widget = _widgets[index];
    if (widget.Element && widget.Element->Host())
        widget.Element->Host()->Update(); // a list may have scrolled to it
    _cursor->WarpTo(UncoveredPlace(index));
    TellPointer(widget, &Ui::Panel::SendEnter);
}

} // namespace Quillmere
