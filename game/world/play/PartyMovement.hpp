#pragma once

#include "game/world/play/movement/PartyGlide.hpp"
#include "game/world/play/movement/PitPassage.hpp"

namespace Quillmere {

/// Moves the party through one zone. The session keeps the party's place and heading.
class PartyMovement {
public:
    struct Needs {
        PartyPlace::Needs Place;
        PartySteps::Needs Steps;
        std::shared_ptr<IDialogManager> Dialogs;
        /// How far the view should tilt down to show things at the party's feet, in degrees. May be empty.
        std::function<float()> NearTiltTarget;
    };
    explicit PartyMovement(Needs needs);

    // Steps have the size that the player has chosen. True when the party has moved, and no trigger has stopped it
    bool MoveForward() { return Step(true); }
    bool MoveBackward() { return Step(false); }
    void TurnLeft() { TurnBy(_place->TurnStride()); }
    void TurnRight() { TurnBy(-_place->TurnStride()); }

    // To be called each frame while a key is held. 1 is forward or left; 0 lets the movement end smoothly. Glide
    // returns the number of steps taken
    int Glide(int direction, double seconds, double stepsASecond);
    void GlideTurn(int direction, double seconds, double stridesASecond);
    void StopGlide() { _glide.Stop(); }
    bool IsGliding() const { return _glide.IsGliding(); }
    bool IsTurnGliding() const { return _glide.IsTurning(); }
    int GlideStepsPerStep() const { return _glide.SmallStepsAStep(); }

    // Looking about with the mouse
    void LookTo(std::uint16_t heading);
    /// Turns the view by `yaw` degrees to the right and `pitch` degrees up. It tilts more slowly the closer it comes
    /// to `steepest`, the most that it can tilt up or down.
    void ApplyLook(double yaw, double pitch, double steepest);
    void LevelLook();
    /// Levels the look, and turns the party to the nearest heading that turns by keys can reach.
    void StraightenLook();

    /// To be called each frame. True when the party has begun to fall into a pit, which never happens in a fight.
    bool Tick(double seconds, bool inFight = false);
    bool StandsOnRoad() const { return _steps.StandsOnRoad(); }
    /// Lets the triggers at the party's place act, if a dialogue has asked for it.
    void RunRequestedHotspotPass() { _steps.RunRequestedPass(); }
    PartyPlace& Place() { return *_place; }
    PartySteps& Steps() { return _steps; }
    Signal<int>& Stepped() { return _charge.Stepped; }

    /// To be called after the session's place or heading has changed.
    void SyncToCamera();
    /// The camera doesn't follow the party while the connection is kept.
    Connection SuspendCamera();
    bool IsRoadAt(int x, int y) const { return _place->IsRoadAt(x, y); }
    bool IsFalling() const { return _pits->IsFalling(); }
    /// Takes the party across a pit on a rope, along Y if `axisIsY`, or else along X. `startAcross` and `landingAcross`
    /// are places on that axis. False when something before the pit has stopped the party.
    Task<bool> SwingAcrossAsync(bool axisIsY, int pitX, int pitY, int startAcross, int landingAcross, CancelToken left);

    // Following a road
    bool IsTravelling() const;
    bool CanEngageTravel() const { return _steps.RoadToEngage().has_value(); } // unused
    bool TryEngageTravel() { return _steps.TryEngageRoad(); }
    void DisengageTravel();

    // Called by triggers while they answer a step
    std::shared_ptr<PartyStep> HoldStep() { return _steps.Hold(); } // lets the step wait; null when there is none
    void DeferStepTime() { _steps.DeferTime(); }                    // the clock waits until the fight is over
    void ChargeDeferredStep() { _steps.ChargeDeferred(); }

private:
    bool IsBusy() const { return _pits->IsFalling() || _pits->IsCrossing(); }
    bool Step(bool forward);
    void TurnBy(int angle);
    void TickNearTilt(double seconds);

    const std::shared_ptr<PartyPlace> _place;
    StepCharge _charge;
    PartySteps _steps;
    PartyGlide _glide;
    const std::shared_ptr<PitPassage> _pits;
    const std::function<float()> _nearTiltTarget;
};

} // namespace Quillmere
