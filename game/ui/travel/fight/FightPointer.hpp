#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/RosterIdentity.hpp"
#include "game/ui/travel/MouseLookDriver.hpp"

namespace Quillmere {

class EnhancedCombatController;
class GameKeys;
class IArena;
class IFightInView;
class WorldViewport;
class WorldInteractionController;

namespace Ui {
class Element;
}

/// Mouse and fingers on the board of a fight in the enhanced look: they choose cells and fighters, and turn the view.
class FightPointer {
public:
    struct Needs {
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<IArena> Arena;
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<WorldViewport> Viewport;
        std::shared_ptr<WorldInteractionController> Clicks;
        std::function<bool(Vec2)> IsWorld; // whether the player sees the world at a pixel
    };
    explicit FightPointer(Needs needs);

    void Begin() { _under = {}; }
    /// Call it once a frame, while the fight shows.
    void Tick(EnhancedCombatController& controller, const Ui::Element& stage, double seconds);
    bool IsDragging() const { return _main.IsDragging() || _other.IsDragging(); }
    /// False when the caller has to handle the click, because it chooses the target of a shot or spell.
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
    float _pinch = 0;                 // the distance between two fingers
    std::vector<PointerFinger> _pair; // where the fingers were when the second one came
    bool _isPairMoving = false;       // stays true until all fingers are lifted; their taps don't count
};

} // namespace Quillmere
