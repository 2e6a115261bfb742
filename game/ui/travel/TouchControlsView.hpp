#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Element.hpp"
#include "game/records/screens/TouchControlsLayout.hpp"
#include "game/ui/framework/input/EnhancedTouchHold.hpp"

namespace Quillmere {

class IDialogManager;
class IPointer;

namespace Ui {
class Button;
}

/// Buttons for fingers, beside the old screen or below it: arrows to walk and, in a fight in the old look, attacks and
/// moves. They are hidden when the player has a mouse, or when there is too little room.
class TouchControlsView {
public:
    struct Needs {
        std::shared_ptr<TouchInputState> Touch;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<IDialogManager> Dialogs;
    };
    TouchControlsView(Needs needs, Ui::ElementPtr documentRoot, Ui::ElementPtr stage);
    TouchControlsView(const TouchControlsView&) = delete;
    ~TouchControlsView();

    struct Around {
        bool InFight = false;
        bool IsEnhancedFight = false; // the enhanced look has its own buttons
        std::optional<float> BandTop; // when set, the arrows stay below this height: 0 is the top, 1 the bottom
        bool FollowsTalk = false;     // what a page has hidden stays hidden, and arrows over the land go with the faces

        bool operator==(const Around&) const = default;
    };
    void Refresh(Around around);

    Signal<bool> MeleeRequested; // true for a thrust, false for a swing
    Signal<> MoveRequested;      // the player wants to walk to the chosen cell, or cast a spell there

    /// Whether the player has a touch screen and no mouse.
    bool IsTouch() const;
    bool ShowsArrows() const { return _showsArrows; }

    /// The latest press of a finger, and the element that it hit.
    const TouchPress& Press() const { return _press; }
    const Ui::ElementPtr& PressTarget() const { return _pressTarget; }

private:
    /// All that decides which buttons show, and where.
    struct Situation {
        Around There;
        TouchInputState::Context Context{};
        std::string ArmedAction;
        bool IsAccepted = false;
        bool HasFingers = false, IsHidden = false;

        bool operator==(const Situation&) const = default;
    };
    Situation Now(const Around& around) const;
    void Layout();
    void PlaceArrows(float left, float right, float height);
    void PlaceFightButtons(float width, float height);

    Ui::ElementPtr MakeArrow(int action);
    std::shared_ptr<Ui::Button> MakeButton(std::string name, std::function<void()> press);
    void Hold(const Ui::ElementPtr& element, int action, bool isOldArrow);
    void FollowPresses();
    template <class E>
    void Listen(const Ui::ElementPtr& element, Handler<E&> run, Ui::Phase phase = Ui::Phase::Up);

    const Needs _needs;
    const TouchControlsLayout _layout;
    const Ui::ElementPtr _root, _stage, _left, _right;
    std::map<int, Ui::ElementPtr> _arrows;
    std::shared_ptr<Ui::Button> _grid, _thrust, _swing, _move;
    Situation _situation;
    bool _showsArrows = false;

    TouchPress _press;
    int _finger = 0;
    Ui::ElementPtr _pressTarget;
    std::vector<Connection> _handlers;
};

} // namespace Quillmere
