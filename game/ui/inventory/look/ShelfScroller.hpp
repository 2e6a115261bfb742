#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

/// Calculates how far a strip of goods is scrolled. All lengths have the same unit.
namespace ShelfScroll {

inline constexpr float PeekRows = 0.35f; // how much of the next row shows below the visible ones
inline constexpr float PageShare = 0.9f; // how much of the view's height a page scrolls

/// The scale at which rows are drawn, so that a part of the next one shows.
float PeekScale(int totalRows, int visibleRows);
float Clamp(float offset, float content, float view);
/// The offset one page further down. After the end, it starts again at the top.
float Paged(float offset, float content, float view);
/// The nearest offset at which everything from `top` to `bottom` is in view.
float Revealing(float offset, float top, float bottom, float view);

} // namespace ShelfScroll

/// Scrolls a strip of goods that is higher than its view.
class ShelfScroller {
public:
    ShelfScroller(Ui::ElementPtr view, Ui::ElementPtr strip, int totalRows, int visibleRows);
    ShelfScroller(const ShelfScroller&) = delete;
    ~ShelfScroller();

    float Offset() const { return _offset; }
    void ScrollTo(float offset);
    bool Contains(Vec2 panel) const { return _view->Bound().Contains(panel); }

    void Wheel(float panelUnits);
    void Page();
    /// Moves the strip no further than needed to show the cell, and so much above and below it. Without these, a
    /// pointer that has pressed the cell is still on it.
    void Reveal(const Ui::Element& cell, float above, float below);
    float PeekHeight() const { return ViewHeight() * (1 - _scale); } // of the row that isn't seen whole
    // `y` is where the finger or mouse is on the panel, measured from the top
    void BeginDrag(float y);
    void DragTo(float y);
    /// After a quick drag, the strip coasts on.
    void EndDrag();
    void Stop();

private:
    float ViewHeight() const { return _view->Layout().box.height; }
    /// With room below the last row, so that the last page begins with a whole one.
    float ContentHeight() const { return ViewHeight() * _rowsRatio * _scale + PeekHeight(); }
    float UnitsPerPanel() const;
    void Coast();

    const Ui::ElementPtr _view, _strip;
    const float _scale, _rowsRatio;
    float _offset = 0;
    Ui::HandlerId _resized = 0;

    float _startOffset = 0, _startY = 0, _lastY = 0;
    double _lastTime = 0;
    float _speed = 0; // how much `_offset` changes in a second
    Ui::TimerPtr _coast;
};

} // namespace Quillmere
