#pragma once

#include "game/world/play/movement/PartySteps.hpp"

namespace Quillmere {

/// Smooth walking and turning while a key is held. A glide is made of small steps, and triggers react to each of them.
class PartyGlide {
public:
    PartyGlide(PartyPlace& place, PartySteps& steps) : _place(place), _steps(steps) {}

    /// 1 goes forward, -1 back, 0 lets the glide end. Returns the number of steps taken.
    int Glide(int direction, double seconds, double stepsASecond);
    /// How many small steps make one of the size that the player has chosen.
    int SmallStepsAStep() const;
    void Stop();
    bool IsGliding() const { return _place.GlideShare < 1; }

    /// 1 turns left, -1 right. Even a tap turns by a whole stride, the angle that the player has chosen.
    void Turn(int direction, double seconds, double stridesASecond);
    bool IsTurning() const { return _turnToGo != 0; }

    /// To be called each frame. When a step has turned the party, this lets the camera follow bit by bit.
    void TickSwing(double seconds);

private:
    PartyPlace& _place;
    PartySteps& _steps;
    double _retryIn = 0; // seconds until the next try, after a step that failed
    long _lastFrame = -2;
    int _turnToGo = 0;
    double _turnCarry = 0;
};

} // namespace Quillmere
