#pragma once

#include "engine/ui/Element.hpp"

#include <map>

namespace Quillmere::Ui {

/// What the mouse and the fingers on a panel are doing: which elements lie under them, hold them, or are being clicked.
class Pointers {
public:
    explicit Pointers(Panel& panel) : _panel(panel) {}

    void Feed(const PointerInput&);

    ElementPtr Holder(int pointer) const;
    void Capture(int pointer, ElementPtr holder);

    void SendEnter(const ElementPtr&);
    void SendLeave(const ElementPtr&);

    /// To be called with elements that have left the panel, parents first.
    void Forget(const std::vector<ElementPtr>&);
    /// To be called when other elements may lie under the pointers now. The next `Update` finds them.
    void SomethingMoved() { _moved = true; }
    void Update();

private:
    using Elements = std::vector<ElementPtr>;

    struct Pointer {
        PointerEvent now;        // its place, and the buttons that are held
        bool isOver = false;     // whether the panel knows where the pointer is
        Elements hovered;        // parents first
        ElementPtr holder;       // the element that has captured the pointer
        PointerButton holding{}; // the capture ends when this button goes up
        ElementPtr pressed;      // gets a click if the button goes up inside the element
        Vec2 pressedAt;          // what `pressed->Movement()` was at the press
    };

    void Down(Pointer&);
    void Up(Pointer&);
    void Cancel(Pointer&);
    void EndCapture(Pointer&);
    void SetPressed(Pointer&, ElementPtr);
    ElementPtr Target(const Pointer&) const;
    void CountClicks(PointerEvent&);

    void Hover(Pointer&);
    void LeaveAllBut(const Elements& those, Pointer&);
    bool IsInHolder(const Pointer&) const;
    void Enter(Elements& hovered, const ElementPtr&, const PointerEvent&);
    void Leave(Elements& hovered, const ElementPtr&, const PointerEvent&);
    void LeaveIf(const std::function<bool(const Element&)>& test);
    void LeaveAll(Elements& hovered, const PointerEvent&);
    void LoseMouse();
    void TakeOver(Pointer&);

    Panel& _panel;
    std::map<int, Pointer> _pointers;
    bool _moved = false;

    Elements _hoveredByCode;
    bool _isHoverSent = false; // true from a SendEnter or SendLeave until a pointer moves

    struct {
        PointerButton button{};
        Vec2 position;
        double time = 0;
        int count = 0;
    } _lastPress;
};

} // namespace Quillmere::Ui
