#pragma once

#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/travel/fight/BoardCursor.hpp"

#include <memory>

namespace Quillmere {

class IFightInView;
class IWorldRuntime;
class WorldViewport;

namespace Ui {
class Element;
}

/// Fights in the old look, by finger: arrows beside the screen, or a tap, move a cursor over the board, and the buttons
/// there act on its cell. The cursor stays in its place while another screen covers the fight.
class OldFightTouch {
public:
    struct Needs {
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<const WorldViewport> Viewport;
        std::shared_ptr<TouchInputState> Touch;
    };
    explicit OldFightTouch(Needs needs) : _needs(std::move(needs)) {}

    /// Once a frame. `isOn`: the buttons beside the screen are there.
    void Tick(bool isOn, const Ui::Element& stage, double seconds);
    /// False when the tap isn't for the cursor.
    bool Tap(Vec3 ground);

    // The buttons
    void Strike(bool isThrust);
    void Go();

    std::optional<BoardCell> Cursor() const { return _isOn && _cursor ? std::optional(_cursor->Cell) : std::nullopt; }

private:
    std::optional<Vec2> Seen(BoardCell cell) const;
    void Move(double seconds);
    void Tell() const;

    const Needs _needs;
    bool _wasFight = false, _isOn = false;
    Rect _stage; // on the screen
    std::optional<BoardCursor> _cursor;
    int _arrow = -1; // the action of the arrow that is held
    double _nextStep = 0;
};

} // namespace Quillmere
