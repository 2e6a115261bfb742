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
    /// Brings something that stands in it into view, with the least movement.
    void ScrollTo(const Element&);

    void Draw(DrawList&) const override;

protected:
    void ChildrenPlaced() override;

private:
    struct Bar {
        Rect groove, knob;
    };
    /// None when everything is in view.
    std::optional<Bar> FindBar() const;
    void Press(PointerDown&);
    void Drag(PointerMove&);
    bool IsLeftToOneWithin(const Element& target, float by) const;

    float _most = 0; // the largest offset

    // The pointer that drags, or may come to.
    enum class Dragging { Nothing, Maybe, Children, Knob } _dragging = Dragging::Nothing;
    int _pointer = 0;
    float _from = 0; // its last place down the view
};

} // namespace Quillmere::Ui
