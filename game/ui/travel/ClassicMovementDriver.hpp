#pragma once

#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/GameKeys.hpp"

#include <memory>
#include <string_view>

namespace Quillmere {

class PartyMovement;
class TouchInputState;

namespace Ui {
class Panel;
}

/// Walks and turns the party, in steps or smoothly, while the player holds a key, an arrow or a touch button.
class ClassicMovementDriver {
public:
    // Action ids of the arrows on the screen, and scan codes of the arrow keys
    static constexpr int Forward = 72, Backward = 80, Left = 75, Right = 77;

    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<TouchInputState> Touch;
        std::function<bool()> IsSmooth;
    };
    explicit ClassicMovementDriver(Needs needs) : _needs(std::move(needs)) {}

    /// Call it once a frame. While `isActive` is false, the party stands still.
    void Tick(PartyMovement& party, bool isActive, double seconds);
    /// Call it instead of Tick while the player reads a dialogue. What is still held at its end does nothing until the
    /// player lets go, presses another key or points elsewhere.
    void StopToRead();
    /// Takes a step or a turn, for a click on an arrow.
    void Tap(PartyMovement& party, int action);
    /// Whether the player holds an arrow on the screen.
    bool HoldsArrow() const { return UnderPointer().action >= 0; }

private:
    struct Held {
        int action = -1; // -1 for none
        bool isScreenArrow = false;
    };
    Held Resolve() const;
    Held UnderPointer() const;
    void Stop();
    static void Apply(PartyMovement& party, int action);
    void Repeat(PartyMovement& party, const Held& held, double seconds);
    bool TurnSmoothly(PartyMovement& party, const Held& held, double seconds);
    bool WalkSmoothly(PartyMovement& party, const Held& held, double seconds);

    const Needs _needs;
    int _held = -1;
    static constexpr int WhateverIsHeld = -2;
    double _untilRepeat = 0;
    int _tapDirection = 0, _tapSteps = 0;
};

} // namespace Quillmere
