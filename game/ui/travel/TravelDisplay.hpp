#pragma once

#include "game/ui/travel/EnhancedHudLayout.hpp"
#include "game/ui/travel/TouchControlsView.hpp"

namespace Quillmere {

class IWorldRuntime;

/// Touch buttons and the enhanced look, for the travel screen and the map. Lives as long as the screen is open.
class TravelDisplay {
public:
    struct Needs {
        EnhancedHudLayout::Needs Layout;
        TouchControlsView::Needs Fingers;
        std::shared_ptr<IWorldRuntime> World;
    };
    /// `world` is the element that shows the land.
    TravelDisplay(const Needs& needs, const EnhancedHudLayout::Buttons& buttons, Ui::ElementPtr documentRoot,
                  Ui::ElementPtr world);

    struct Moment {
        bool HasKeys = false; // no dialogue or other screen has them
        bool IsLed = false;   // the player can lead the party
        bool InFight = false;
        bool IsEnhancedFight = false;
        bool ArenaIsShown = false; // stays true for a moment after the fight
    };
    /// Call it when the screen opens, and in each frame after all updates: by then every page has opened that hides it.
    void Refresh(const Moment& moment);
    /// Hides what a dialogue would hide, until the player leads the party.
    void FollowTalk() { _followsTalk = true; }

    /// The action id of a button or hotspot after a long press, given once. Lifting the finger then doesn't click it.
    std::optional<int> TakeHeldPlace();
    void ForgetHold() { _hold.Reset(); }

    TouchControlsView& Fingers() { return _fingers; }

private:
    void ShowLayout(const Moment& moment);

    const Needs _needs;
    const EnhancedHudLayout::Buttons& _buttons;
    const Ui::ElementPtr _root, _world;
    TouchControlsView _fingers;
    EnhancedTouchHold _hold{0.5, 1}; // half a second; the finger may slip by PointerState::FingerSlack
    std::unique_ptr<EnhancedHudLayout> _layout;
    bool _followsTalk = false; // a dialogue is open or has just closed, and the player doesn't lead the party yet
    bool _keepsOld = false;    // the screen lacks an element of the enhanced look
    Vec2 _sight;               // the view's size for which the camera's lens is set
};

} // namespace Quillmere
