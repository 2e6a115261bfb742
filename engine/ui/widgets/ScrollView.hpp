#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

/// Shows a part of a column of children that may be higher than itself. Wheel, finger and bar scroll it. A finger that
/// moves sideways moves a slider among the children.
///
/// The bar stands in the right padding, in `color`, when there is something to scroll.
class ScrollView : public Element {
public:
    explicit ScrollView(std::string name = {});
    std::string_view Kind() const override { return "ScrollView"; }

    /// How far the children are moved up.
    float Offset() const { return -Shift().y; }
    void SetOffset(float);
    /// Scrolls as little as needed to show an element inside, as soon as both have their places.
    void ScrollTo(const Element&);

    void Draw(DrawList&) const override;

protected:
    void ChildrenPlaced() override;

private:
    struct Bar {
        Rect groove, knob;
    };
    std::optional<Bar> FindBar() const;
    void Press(PointerDown&);
    void Drag(PointerMove&);
    void ShowNext();

    float _most = 0; // the largest offset
    std::weak_ptr<const Element> _next;

    // Maybe: pressed, but not moved far enough
    enum class Dragging { Nothing, Maybe, Children, Knob } _dragging = Dragging::Nothing;
    int _pointer = 0;
    Vec2 _from;             // the last place of `_pointer`, or where it took the knob
    float _offsetThere = 0; // the offset when the knob was taken
};

} // namespace Quillmere::Ui
