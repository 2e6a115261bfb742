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

/// Mouse and fingers on the board of an enhanced fight. They point at cells and fighters, and turn the view.
class FightPointer {
public:
    struct Needs {
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<IArena> Arena;
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<WorldViewport> Viewport;
        std::shared_ptr<WorldInteractionController> Clicks;
        std::function<bool(Vec2)> IsWorld; // see LookAbout::IsWorld
    };
    explicit FightPointer(Needs needs);

    /// At the start of a fight: forgets what was under the pointer.
    void Begin() { _under = {}; }
    /// Once a frame, while an enhanced fight is seen.
    void Tick(EnhancedCombatController& controller, const Ui::Element& stage, double seconds);
    bool IsDragging() const { return _main.IsDragging() || _other.IsDragging(); }
    /// False when the click is for others: a shot or a spell waits for its target.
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
    std::vector<PointerFinger> _pair; // where the fingers were when the second one came
    bool _isPairMoving = false;       // stays true until all fingers are lifted; their taps don't count
};

} // namespace Quillmere
