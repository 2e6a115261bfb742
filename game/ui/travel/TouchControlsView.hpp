#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Element.hpp"
#include "game/records/screens/TouchControlsLayout.hpp"
#include "game/ui/framework/input/EnhancedTouchHold.hpp"

namespace Quillmere {

class IDialogManager;
class IPointer;

/// Buttons for fingers beside the old screen, or below it in an upright window: arrows to walk by, and in a fight in
/// the old look what to do to the fighter that a finger has pointed at. With a mouse at hand, or in bars that are too
/// narrow, there are none.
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

    /// What else is on the screen.
    struct Around {
        bool InFight = false;         // in either look
        bool IsEnhancedFight = false; // has buttons of its own
        std::optional<float> BandTop; // the arrows stay together below this part of the screen's height

        bool operator==(const Around&) const = default;
    };
    /// Once a frame.
    void Refresh(Around around);

    Signal<bool> MeleeRequested; // true for a thrust, false for a swing
    Signal<> MoveRequested;      // or a spell, at the place that a finger has pointed at

    /// Whether the player has fingers only.
    bool IsTouch() const;
    bool ShowsArrows() const { return _showsArrows; }

    /// The latest press on the screen, and what it found.
    const TouchPress& Press() const { return _press; }
    const Ui::ElementPtr& PressTarget() const { return _pressTarget; }

private:
    /// What the layout depends on.
    struct Situation {
        Around There;
        TouchInputState::Context Context{};
        bool AwaitsTarget = false, CastAccepted = false, MoveAccepted = false;
        bool HasFingers = false, IsHidden = false;

        bool operator==(const Situation&) const = default;
    };
    Situation Now(const Around& around) const;
    void Layout();
    void PlaceArrows(float left, float right, float height);
    void PlaceFightButtons(float width, float height);

    Ui::ElementPtr MakeArrow(int action);
    Ui::ElementPtr MakeButton(std::string name, std::string text, std::function<void()> press);
    void Hold(const Ui::ElementPtr& element, int action, bool isOldArrow);
    void FollowPresses();
    template <class E>
    void Listen(const Ui::ElementPtr& element, Handler<E&> run, Ui::Phase phase = Ui::Phase::Up);

    const Needs _needs;
    const TouchControlsLayout _layout;
    const Ui::ElementPtr _root, _stage, _left, _right;
    std::map<int, Ui::ElementPtr> _arrows; // by action
    Ui::ElementPtr _grid, _thrust, _swing, _move;
    Situation _situation;
    bool _showsArrows = false;

    TouchPress _press;
    int _finger = 0;
    Ui::ElementPtr _pressTarget;
    std::vector<Connection> _handlers; // on elements of others
};

} // namespace Quillmere
