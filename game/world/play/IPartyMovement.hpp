#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A step that a trigger has taken over. The zone in which it was made may have gone.
class IHeldStep {
public:
    virtual ~IHeldStep() = default;

    virtual bool Arrived() const = 0;
    virtual void RollBack() = 0;
    /// Takes the step back, unless that has happened, and lets its time pass in the zone where the party is by now.
    virtual void Charge() = 0;
};
/// Moves the party through the zone. Its place and heading are the session's.
class IPartyMovement {
public:
    virtual ~IPartyMovement() = default;

    /// To be called after the session's place or heading has changed.
    virtual void SyncToCamera() = 0;
    virtual Connection SuspendCamera() = 0;
    virtual bool IsRoadAt(int x, int y) const = 0;
    virtual bool IsFalling() const = 0;
    virtual Task<> SwingAcrossAsync(bool axisIsY, int pitX, int pitY, int startAcross, int landingAcross,
                                    CancelToken left) = 0;
    // Following a road
    virtual bool IsTravelling() const = 0;
    virtual bool CanEngageTravel() const = 0;
    virtual bool TryEngageTravel() = 0;
    virtual void DisengageTravel() = 0;
    // For triggers, while they look at a step
    virtual std::shared_ptr<IHeldStep> HoldStep() = 0; // null at any other time
    virtual void DeferStepTime() = 0;                  // until a fight is over; so long the step stands
    virtual void ChargeDeferredStep() = 0;
};

} // namespace Quillmere
