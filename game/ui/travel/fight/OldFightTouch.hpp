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

/// Touch controls of fights in the old look. Arrows and taps move a cursor over the board, and buttons act on its cell.
class OldFightTouch {
public:
    struct Needs {
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<const WorldViewport> Viewport;
        std::shared_ptr<TouchInputState> Touch;
    };
    explicit OldFightTouch(Needs needs) : _needs(std::move(needs)) {}

    /// Call it once a frame. `isOn` tells whether the touch buttons show.
    void Tick(bool isOn, const Ui::Element& stage, double seconds);
    /// Moves the cursor to a place on the ground. False when no cursor shows.
    bool Tap(Vec3 ground);

    // Called when the player presses a button
    void Strike(bool isThrust);
    void Go();

    std::optional<BoardCell> Cursor() const { return _isOn && _cursor ? std::optional(_cursor->Cell) : std::nullopt; }

private:
    std::optional<Vec2> Seen(BoardCell cell) const;
    void Move(double seconds);
    void Tell() const;

    const Needs _needs;
    bool _wasFight = false, _isOn = false;
    Rect _stage;
    std::optional<BoardCursor> _cursor;
    int _arrow = -1; // the action id of the held arrow; -1 for none
    double _nextStep = 0;
};

} // namespace Quillmere
