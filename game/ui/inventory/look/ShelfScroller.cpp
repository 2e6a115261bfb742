/*
 * Scrolls a strip inside a clipped view by wheel, page, drag or reveal, all of which end in
 * ScrollTo, where the offset is clamped and the strip moved. Pointer distances are first converted
 * to the view's own units. A drag runs through BeginDrag, DragTo and EndDrag, and its last
 * measured speed may start a timer that coasts on. Wheel, page and a new drag stop that timer
 * first.
 */
#include "game/ui/inventory/look/ShelfScroller.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/PlaceAt.hpp"

namespace Quillmere {

constexpr float CoastDecay = 0.9f;
constexpr float CoastStop = 30; // units a second

float ShelfScroll::PeekScale(int totalRows, int visibleRows)
{
    if (visibleRows <= 0 || visibleRows >= totalRows)
        return 1;
    // With 3 of 5 rows visible the scale is 3 / 3.35, about 0.9, which leaves room for 0.35 of a
    // fourth row.
    return static_cast<float>(visibleRows) / (static_cast<float>(visibleRows) + PeekRows);
}

float ShelfScroll::Clamp(float offset, float content, float view)
{
    return std::clamp(offset, 0.f, std::max(0.f, content - view));
}

float ShelfScroll::Paged(float offset, float content, float view)
{
    constexpr float nearly = 0.5f;
    const float end = std::max(0.f, content - view);
    // For a content of 1000 and a view of 400 the pages start at 0, 360 and 600, then at 0 again.
    return offset >= end - nearly ? 0 : std::min(offset + view * PageShare, end);
}

float ShelfScroll::Revealing(float offset, float top, float bottom, float view)
{
    if (top < offset)
        return top;
    return bottom > offset + view ? bottom - view : offset;
}

ShelfScroller::ShelfScroller(Ui::ElementPtr view, Ui::ElementPtr strip, int totalRows, int visibleRows)
    : _view(std::move(view)), _strip(std::move(strip)), _scale(ShelfScroll::PeekScale(totalRows, visibleRows)),
      _rowsRatio(static_cast<float>(totalRows) / static_cast<float>(std::max(visibleRows, 1)))
{
    _view->Style().Overflow(Ui::Overflow::Hidden);
    PlaceAt(*_strip, 0, 0)
        .Width(Ui::Percent(100))
        .Height(Ui::Percent(100 * _rowsRatio))
        .TransformOrigin(Ui::Percent(50), Ui::Px(0))
        .Scale(Vec2{_scale, _scale});
    _resized = _view->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { ScrollTo(_offset); });
}

ShelfScroller::~ShelfScroller()
{
    // The handler and the timer capture `this`, so both have to end here.
    _view->Off(_resized);
    Stop();
}

void ShelfScroller::ScrollTo(float offset)
{
    // While the view's height is 0, clamping would lose the offset. It is kept until the geometry
    // handler clamps it.
    _offset = ViewHeight() > 0 ? ShelfScroll::Clamp(offset, ContentHeight(), ViewHeight()) : std::max(offset, 0.f);
    _strip->Style().Translate(Ui::Px(0), Ui::Px(-_offset));
}

/// The view may be scaled on the panel.
float ShelfScroller::UnitsPerPanel() const
{
    const float onPanel = _view->Bound().height;
    return ViewHeight() > 0 && onPanel > 0 ? ViewHeight() / onPanel : 1;
}

void ShelfScroller::Wheel(float panelUnits)
{
    Stop();
    ScrollTo(_offset + panelUnits * UnitsPerPanel());
}

void ShelfScroller::Page()
{
    Stop();
    ScrollTo(ShelfScroll::Paged(_offset, ContentHeight(), ViewHeight()));
}

void ShelfScroller::Reveal(const Ui::Element& cell, float above, float below)
{
    if (cell.Parent() != _strip.get())
        return; // what is worn lies beside it
    // The cell's box is in the strip's unscaled units, offsets are in scaled ones.
    const Rect box = cell.Layout().box;
    ScrollTo(ShelfScroll::Revealing(_offset, box.y * _scale - above, box.Bottom() * _scale + below, ViewHeight()));
}

void ShelfScroller::BeginDrag(float y)
{
    Stop();
    _startY = _lastY = y;
    _startOffset = _offset;
    _speed = 0;
    _lastTime = FrameLoop::Current().Now().realSeconds;
}

void ShelfScroller::DragTo(float y)
{
    constexpr double shortest = 0.001;
    const double now = FrameLoop::Current().Now().realSeconds, passed = now - _lastTime;
    // Calls too close together keep the old mark, so their movement counts in the next measurement
    // and the division stays in range.
    if (passed > shortest) {
        _speed = -(y - _lastY) * UnitsPerPanel() / static_cast<float>(passed);
        _lastY = y;
        _lastTime = now;
    }
    // Measured from the drag's start, so clamped steps and rounding don't add up.
    ScrollTo(_startOffset - (y - _startY) * UnitsPerPanel());
}

void ShelfScroller::EndDrag()
{
    constexpr double rest = 0.1; // after a pause this long, the strip doesn't coast
    constexpr std::chrono::milliseconds tick(16);
    if (FrameLoop::Current().Now().realSeconds - _lastTime < rest && std::abs(_speed) > CoastStop)
        _coast = _view->Every(tick, [this] { Coast(); });
}

void ShelfScroller::Coast()
{
    constexpr float tick = 0.016f;
    const float before = _offset;
    ScrollTo(_offset + _speed * tick);
    // From 300 units a second, the speed falls below CoastStop after 22 ticks.
    _speed *= CoastDecay;
    if (std::abs(_speed) < CoastStop || _offset == before)
        Stop();
}

void ShelfScroller::Stop()
{
    if (const auto coast = std::exchange(_coast, nullptr))
        coast->Cancel();
}

} // namespace Quillmere
