#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/input/IInputLayer.hpp"

#include <deque>

namespace Quillmere {

class ICursorManager;

/// Leads the keys over the places of a screen: arrows by where they lie, Tab in their order, letters straight to one.
/// The pointer goes along, so that both are always at the same place.
class NavigableLayer final : public IInputLayer {
public:
    struct Habits {
        std::string Id;
        bool IsExclusive = true;
        std::function<void()> OnCancel; // empty: it can't be left by a key
        /// A list on the screen may take a direction first.
        std::function<bool(NavDirection)> TrySelectionNav;
        /// Letters stand for the first letter of what a place says, not for the old code of its key.
        bool LettersSelectByLabel = false;
        /// Only the place under the pointer is activated: elsewhere the key is for what lies around the places.
        bool ActivatesUnderPointer = false;
        /// For the old code of a key that no place has.
        std::function<bool(int)> OnUnmatchedScancode;
        /// While it says so, keys wait for `ReleaseHeldKeys`.
        std::function<bool()> HoldsKeys;
    };
    NavigableLayer(Habits habits, std::vector<NavWidget> widgets, std::shared_ptr<ICursorManager> cursor);
    ~NavigableLayer() override { Unregister(); }

    void SetWidgets(std::vector<NavWidget> widgets);
    /// Which place the player starts from. The pointer stays where it is. Nothing for an index without a place.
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

    /// The player may have led the pointer elsewhere since a place got the focus.
    void FollowPointer();
    int WidgetUnderCursor() const;
    void FocusWidget(int index, bool takesPointer);
    void OnWidgetFocused(int index);
    void Register();
    void Unregister();
    const NavWidget* Focused() const;
    int Count() const { return static_cast<int>(_widgets.size()); }

    const Habits _habits;
    const std::shared_ptr<ICursorManager> _cursor;
    std::vector<NavWidget> _widgets;
    std::vector<Ui::HandlerId> _handlers; // one a place
    int _focus = -1;
    bool _focusIsStale = true; // the places are new: the one under the pointer is meant
    Vec2 _pointer;             // where it was when the focus came
    bool _isActive = true;
    bool _takesPointer = false; // while a key moves the focus
    std::deque<UiIntent> _held;
};

} // namespace Quillmere
