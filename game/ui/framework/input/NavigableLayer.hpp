#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/input/IInputLayer.hpp"

#include <deque>

namespace Quillmere {

class ICursorManager;

/// Lets keys choose a screen's widgets: arrows by place, Tab in order, letters directly. The mouse pointer goes along.
class NavigableLayer final : public IInputLayer {
public:
    struct Habits {
        std::string Id;
        bool IsExclusive = true;
        std::function<void()> OnCancel; // empty: no key leaves the screen
        /// Asked first for each direction. True when a list on the screen has used it.
        std::function<bool(NavDirection)> TrySelectionNav;
        /// A letter chooses the widget whose label begins with it, not the one with the old hotkey.
        bool LettersSelectByLabel = false;
        /// Enter works only while the pointer is on the chosen widget. Elsewhere the screen gets the key.
        bool ActivatesUnderPointer = false;
        /// Gets the old scancode of a key that belongs to no widget.
        std::function<bool(int)> OnUnmatchedScancode;
        /// While this is true, keys wait for `ReleaseHeldKeys`.
        std::function<bool()> HoldsKeys;
    };
    NavigableLayer(Habits habits, std::vector<NavWidget> widgets, std::shared_ptr<ICursorManager> cursor);
    ~NavigableLayer() override { Unregister(); }

    void SetWidgets(std::vector<NavWidget> widgets);
    /// Sets the widget from which arrow keys start, without moving the pointer. Ignores an index without a widget.
    void FocusIndex(int index);
    void ReleaseHeldKeys();

    std::string Id() const override { return _habits.Id; }
    bool IsExclusive() const override { return _habits.IsExclusive; }
    bool TakesLettersAsTyped() const override { return _habits.LettersSelectByLabel; }
    bool HandleIntent(const UiIntent& intent) override;
    void OnActiveChanged(bool isActive) override;

private:
    bool Dispatch(const UiIntent& intent);
    bool MoveFocus(NavDirection direction);
    int Spatial(NavDirection direction) const;
    int Cyclic(int step) const;
    bool ActivateFocused();
    bool AccelerateByLabel(char32_t letter);
    bool AccelerateByKey(char32_t letter);
    void Run(int index);

    void FollowPointer();
    bool PointsAtFocus() const;
    int WidgetUnderCursor() const;
    int WidgetAt(Vec2 place) const;
    Vec2 UncoveredPlace(int index) const;
    void FocusWidget(int index, bool takesPointer);
    void OnWidgetFocused(int index);
    void TakePointerTo(int index) const;
    void Register();
    void Unregister();
    const NavWidget* Focused() const;
    int Count() const { return static_cast<int>(_widgets.size()); }

    const Habits _habits;
    const std::shared_ptr<ICursorManager> _cursor;
    std::vector<NavWidget> _widgets;
    std::vector<Ui::HandlerId> _handlers; // one for each widget
    int _focus = -1;
    bool _focusIsStale = true;
    Vec2 _pointer;               // where the pointer was when the focus last moved
    bool _pointsAtFocus = false; // whether it lay on the focused widget then; the wheel may have scrolled that away
    bool _isActive = true;
    bool _takesPointer = false;
    std::deque<UiIntent> _held;
};

} // namespace Quillmere
