/*
 * Moves a column of children up and down by one vertical shift, the negative of the offset.
 * ChildrenPlaced measures how far the column sticks out below the content box and keeps that as
 * the limit, to which SetOffset clamps wheel, finger, knob and ScrollTo alike. Press decides what
 * a pointer takes hold of, Drag follows it, and a lost capture ends it.
 */
#include "engine/ui/widgets/ScrollView.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/DrawList.hpp"

namespace Quillmere::Ui {

constexpr float WheelStep = 120; // units a notch
constexpr float ShortestKnob = 30;

ScrollView::ScrollView(std::string name) : Element(std::move(name))
{
    _scrolls = true;
    Style().Overflow(Overflow::Hidden);
    On<Wheel>([this](Wheel& e) { SetOffset(Offset() + e.dy * WheelStep); });
    // Listens on the way down: so a finger can scroll, whatever the children do with a press.
    On<PointerDown>([this](PointerDown& e) { Press(e); }, Phase::Down);
    On<PointerMove>([this](PointerMove& e) { Drag(e); }, Phase::Down);
    On<CaptureLost>([this](CaptureLost&) { _dragging = Dragging::Nothing; });
}

void ScrollView::SetOffset(float offset)
{
    // A new offset from anywhere cancels a waiting ScrollTo. Clamping would let not-a-number
    // through, so it is dropped.
    _next.reset();
    if (!std::isnan(offset))
        SetShift({0, -std::clamp(offset, 0.f, _most)});
}

void ScrollView::ScrollTo(const Element& child)
{
    _next = child.weak_from_this();
    if (IsPlaced())
        ShowNext();
    else
        ContentChanged(); // places the children anew
}

void ScrollView::ShowNext()
{
    // Taken out before use, so each request runs once. An element that is not inside this view, or
    // has no place yet, is ignored.
    const auto child = std::exchange(_next, {}).lock();
    const Element* parent = child.get();
    while (parent && parent != this)
        parent = parent->Parent();
    if (!parent || std::isnan(child->Layout().box.y))
        return;
    const Rect view = PaddingBox();
    const Rect& box = child->Layout().box;
    const Rect place = (OnPanel().Inverse() * child->OnPanel()).Bound({0, 0, box.width, box.height});
    // With a view from 0 to 100, an element from 130 to 150 adds 50 to the offset, and one from
    // -20 to 0 takes 20 off. One higher than the view gets its top aligned.
    if (place.y < view.y || place.height > view.height)
        SetOffset(Offset() + place.y - view.y);
    else if (place.Bottom() > view.Bottom())
        SetOffset(Offset() + place.Bottom() - view.Bottom());
}

void ScrollView::ChildrenPlaced()
{
    const Rect view = Content();
    // Starts at the view's own bottom, so the limit is not negative when the children are short.
    float bottom = view.Bottom();
    for (const ElementPtr& child : Children()) {
        if (child->Resolved().display == Display::Flex && child->Resolved().position == Position::Relative)
            bottom = std::max(bottom, child->Layout().box.Bottom() + child->Layout().margin.bottom);
    }
    _most = bottom - view.Bottom();
    // SetOffset would clear the waiting element before ShowNext could read it.
    SetShift({0, -std::min(Offset(), _most)});
    ShowNext();
}

void ScrollView::Press(PointerDown& e)
{
    if (_dragging == Dragging::Children || _dragging == Dragging::Knob)
        return;
    _dragging = Dragging::Nothing;
    const auto bar = FindBar();
    if (!bar)
        return;
    const Vec2 place = e.Local(*this);
    _pointer = e.pointer;
    _from = place;
    if (bar->groove.Contains(place) && e.button == PointerButton::Primary) {
        Capture(e.pointer);
        _dragging = Dragging::Knob;
        if (!bar->knob.Contains(place)) // the knob jumps to the pointer
            SetOffset(Offset() + (place.y - bar->knob.Centre().y) * _most / (bar->groove.height - bar->knob.height));
        // Read after the jump, so that Drag counts from the clamped offset.
        _offsetThere = Offset();
        e.Stop();
    } else if (e.kind == PointerKind::Touch) {
        _dragging = Dragging::Maybe;
    }
}

void ScrollView::Drag(PointerMove& e)
{
    if (_dragging == Dragging::Nothing || e.pointer != _pointer)
        return;
    const Vec2 place = e.Local(*this), way = place - _from;
    if (_dragging == Dragging::Maybe) {
        if (!e.held.Any() || std::abs(way.y) <= Host()->FingerSlack())
            return;
        if (std::abs(way.x) > std::abs(way.y)) { // moves a slider
            _dragging = Dragging::Nothing;
            return;
        }
        Capture(e.pointer); // so that the row under the finger gets no click
        _dragging = Dragging::Children;
    }
    if (_dragging == Dragging::Children) {
        // Each move counts from the one before, so turning back at the end scrolls at once.
        _from = place;
        SetOffset(Offset() - way.y);
    } else if (const auto bar = FindBar()) { // the knob stops at the end of the groove
        SetOffset(_offsetThere + way.y * _most / (bar->groove.height - bar->knob.height));
    }
}

std::optional<ScrollView::Bar> ScrollView::FindBar() const
{
    const Geometry& place = Layout();
    const Rect view = Content();
    const float width = place.padding.right;
    if (!(_most > 0))
        return std::nullopt;
    const Rect groove{view.Right(), view.y, width, view.height};
    // The knob's share of the groove is the view's share of the column: a view of 200 with 800
    // more gives 40000 / 1000 = 40, and each unit of its 160 units of way scrolls 5. It is at
    // least 30 but never above half the view, which leaves it way to move even in a low one.
    const float length =
        std::min(std::max(view.height * view.height / (view.height + _most), ShortestKnob), view.height / 2);
    return Bar{groove,
               {view.Right() + width / 4, view.y + (view.height - length) * Offset() / _most, width / 2, length}};
}

void ScrollView::Draw(DrawList& to) const
{
    if (const auto bar = FindBar(); bar && bar->knob.width > 0) {
        const Vec2 radius{bar->knob.width / 2, bar->knob.width / 2};
        to.Box(bar->knob, {radius, radius, radius, radius}, Resolved().color);
    }
}

} // namespace Quillmere::Ui
