#pragma once

#include "game/ui/travel/EnhancedHudLayout.hpp"
#include "game/ui/travel/TouchControlsView.hpp"

namespace Quillmere {

class IWorldRuntime;

/// What travel screen and map have beside their old templates: controls for fingers, and the land over the whole window
/// if the player wants it. Lives as long as the screen shows.
class TravelDisplay {
public:
    struct Needs {
        EnhancedHudLayout::Needs Layout;
        TouchControlsView::Needs Fingers;
        std::shared_ptr<IWorldRuntime> World;
    };
    /// `world` shows the land.
    TravelDisplay(const Needs& needs, const EnhancedHudLayout::Elements& elements, Ui::ElementPtr documentRoot,
                  Ui::ElementPtr world);

    struct Moment {
        bool HasKeys = false;      // nothing covers the screen
        bool InFight = false;      // in either look
        bool IsNewFight = false;   // in the enhanced look
        bool ArenaIsShown = false; // also for a while after the fight
    };
    /// At once, and once a frame.
    void Refresh(const Moment& moment);

    /// The place of the template on which a finger has been held just now. Given once; the finger's tap then does
    /// nothing.
    std::optional<int> TakeHeldPlace();
    void ForgetHold() { _hold.Reset(); }

    TouchControlsView& Fingers() { return _fingers; }

private:
    void ShowLayout(const Moment& moment);

    const Needs _needs;
    const EnhancedHudLayout::Elements& _elements;
    const Ui::ElementPtr _root, _world;
    TouchControlsView _fingers;
    EnhancedTouchHold _hold{0.5, 1}; // a slip of 1 is PointerState::FingerSlack
    std::unique_ptr<EnhancedHudLayout> _layout;
    bool _keepsOld = false; // the template lacks something
    Vec2 _sight;            // for which the camera's lens is set
};

} // namespace Quillmere
