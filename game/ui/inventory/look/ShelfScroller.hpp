#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

/// How far a strip of goods is scrolled. All lengths have the same unit.
namespace ShelfScroll {

inline constexpr float PeekRows = 0.35f; // of the next row, beneath those that are in view
inline constexpr float PageShare = 0.9f; // of the view

/// Makes the rows smaller, so that the next one can peek in.
float PeekScale(int totalRows, int visibleRows);
float Clamp(float offset, float content, float view);
/// A page further, or from the end back to the top.
float Paged(float offset, float content, float view);
/// Shows what lies from top to bottom, with the least movement.
float Revealing(float offset, float top, float bottom, float view);

} // namespace ShelfScroll

/// Moves a strip of goods that is higher than its view: by wheel, by hand, by page, and to the goods that keys reach.
class ShelfScroller {
public:
    /// The view clips the strip, which is laid out as high as all its rows.
    ShelfScroller(Ui::ElementPtr view, Ui::ElementPtr strip, int totalRows, int visibleRows, float offset);
    ShelfScroller(const ShelfScroller&) = delete;
    ~ShelfScroller();

    float Offset() const { return _offset; }
    bool Contains(Vec2 panel) const { return _view->Bound().Contains(panel); }

    void Wheel(float panelUnits);
    void Page();
    void Reveal(const Ui::Element& cell);
    // By hand. Heights on the panel.
    void BeginDrag(float y);
    void DragTo(float y);
    /// The strip coasts on when it was thrown.
    void EndDrag();
    void Stop();

private:
    float ViewHeight() const { return _view->Layout().box.height; }
    float ContentHeight() const { return ViewHeight() * _rowsRatio * _scale; }
    float UnitsPerPanel() const;
    void Apply(float offset);
    void Coast();

    const Ui::ElementPtr _view, _strip;
    const float _scale, _rowsRatio;
    float _offset;
    Ui::HandlerId _resized = 0;

    float _startOffset = 0, _startY = 0, _lastY = 0;
    double _lastTime = 0;
    float _speed = 0; // a second
    Ui::TimerPtr _coast;
};

} // namespace Quillmere
