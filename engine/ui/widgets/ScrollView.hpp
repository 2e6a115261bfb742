#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

/// A window onto a column of children that may be higher than itself. Wheel, a finger and the bar move them.
///
/// The bar stands in the right padding, in `color`, when there is something to scroll.
class ScrollView : public Element {
public:
    explicit ScrollView(std::string name = {});
    std::string_view Kind() const override { return "ScrollView"; }

    /// How far the children are moved up.
    float Offset() const { return -Shift().y; }
    void SetOffset(float);
    /// Brings something that stands in it into view, with the least movement, as soon as both have their places.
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
    bool IsLeftToOneWithin(const PointerMove&, Vec2 way) const;
    void ShowNext();

    float _most = 0;                    // the largest offset
    std::weak_ptr<const Element> _next; // to be brought into view

    // The pointer that drags, or may come to.
    enum class Dragging { Nothing, Maybe, Children, Knob } _dragging = Dragging::Nothing;
    int _pointer = 0;
    Vec2 _from;             // its last place, or where it took the knob
    float _offsetThere = 0; // of the knob
};

} // namespace Quillmere::Ui
