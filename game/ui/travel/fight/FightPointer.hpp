#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/RosterIdentity.hpp"
#include "game/ui/travel/MouseLookDriver.hpp"

namespace Quillmere {

class EnhancedCombatController;
class GameKeys;
class IArena;
class IFightInView;
class IWorldViewport;
class WorldInteractionController;

namespace Ui {
class Element;
}

/// The mouse, or fingers, over the board of an enhanced fight: they point at cells and fighters, and turn the view.
class FightPointer {
public:
    struct Needs {
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<IArena> Arena;
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<IWorldViewport> Viewport;
        std::shared_ptr<WorldInteractionController> Clicks;
        std::function<bool(Vec2)> IsWorld; // whether one sees the world at a pixel, and nothing over it
    };
    explicit FightPointer(Needs needs);

    /// Another fight: what lies under the pointer is told anew.
    void Begin() { _under = {}; }
    /// Once a frame, while such a fight is seen.
    void Tick(EnhancedCombatController& controller, const Ui::Element& stage, double seconds);
    bool IsDragging() const { return _main.IsDragging() || _other.IsDragging(); }
    /// A click on the world. False when it is for somebody else: a shot or a spell waits for its target.
    bool Click(EnhancedCombatController& controller, const Ui::Element& stage, bool isPrimary);

private:
    struct Place {
        std::optional<BoardCell> Cell;
        std::optional<RosterIdentity> Who;

        bool operator==(const Place&) const = default;
    };
    Place Under(const Ui::Element& stage) const;
    void WatchPair(const PointerState& pointer);
    void Turn(const PointerState& pointer);
    void Zoom(const PointerState& pointer, const Ui::Element& stage);

    const Needs _needs;
    MouseLookDriver _main{MouseLookDriver::By::Primary}, _other{MouseLookDriver::By::Secondary};
    Place _under;
    float _pinch = 0;                 // how far apart two fingers are
    std::vector<PointerFinger> _pair; // as the second one came
    bool _isPairMoving = false;       // or has, until both are lifted: they click nothing
};

} // namespace Quillmere
