#pragma once

#include "game/ui/travel/EnhancedHudLayout.hpp"
#include "game/ui/travel/TouchControlsView.hpp"

namespace Quillmere {

class IWorldRuntime;

/// What a screen of the road has beside its old template: controls for fingers, and the land over the whole window for
/// as long as the player wants it. It is made and dropped with the screen's showing.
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
        bool InFight = false;      // somebody fights
        bool IsNewFight = false;   // with a display of its own
        bool ArenaIsShown = false; // also for a while after it
    };
    /// At once, and once a frame.
    void Refresh(const Moment& moment);

    /// The place of the template on which a finger has been held just now. It is told once, and the finger's tap then
    /// does nothing.
    std::optional<int> TakeHeldPlace();
    void ForgetHold() { _hold.Reset(); }

    TouchControlsView& Fingers() { return _fingers; }

private:
    void ShowLayout(const Moment& moment);

    const Needs _needs;
    const EnhancedHudLayout::Elements& _elements;
    const Ui::ElementPtr _root, _world;
    TouchControlsView _fingers;
    EnhancedTouchHold _hold{0.5, 1}; // slips are counted in those of a finger
    std::unique_ptr<EnhancedHudLayout> _layout;
    bool _keepsOld = false; // the template lacks something
    Vec2 _sight;            // that the camera's lens is made for
};

} // namespace Quillmere
