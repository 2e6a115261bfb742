/*
 * Turns the time that a key is held into small steps and bits of turn. The party itself jumps
 * ahead with each step, while GlideShare lets the camera catch up from GlideFrom; a share of 1
 * means that it has arrived. Turning works off a signed rest of angle, so a stride once begun is
 * finished after the key is released.
 */
#include "game/world/play/movement/PartyGlide.hpp"

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

void PartyGlide::Stop()
{
    _place.GlideShare = 1;
    _place.GlideFrom.reset();
    _place.SyncCamera();
}

int PartyGlide::SmallStepsAStep() const
{
    const MovementData& sizes = _place.Steps();
    return std::max(1, sizes.StepDistanceFor(_place.Chosen().StepSize) /
                           std::max(1, sizes.StepDistanceFor(StepSize::Small)));
}

int PartyGlide::Glide(int direction, double seconds, double stepsASecond)
{
    constexpr int mostSteps = 8; // in one frame
    constexpr double longestFrame = 0.1, almost = 0.999;
    const double rate = SmallStepsAStep() * stepsASecond;
    const double passed = std::min(seconds, longestFrame);
    if (direction != 0) {
        const long frame = FrameLoop::Current().Now().frame;
        if (frame - std::exchange(_lastFrame, frame) >= 2) { // the player begins anew
            _steps.HasBumped = false;
            _retryIn = 0;
        }
    }
    // The share counts in small steps. With 0.7 done, a rate of 20 and 0.05 seconds it becomes
    // 1.7: the old step ends, one new step is taken, and the camera shows 0.7 of it. At rest the
    // share is 1, so a key press takes its first step at once.
    double share = _place.GlideShare + passed * rate;
    _retryIn -= passed;
    const auto show = [&](double shown) {
        _place.GlideShare = static_cast<float>(shown);
        _place.SyncCamera();
    };
    if (share < 1) {
        show(share);
        return 0;
    }
    for (int taken = 0;; taken++) {
        if (direction == 0 || _steps.IsHeld() || taken == mostSteps || _retryIn > 0) {
            show(1);
            return taken;
        }
        share -= 1;
        const PartyPlace::Spot from = _place.Now();
        // Puts the camera on the party in case a trigger syncs it during the step, as GlideFrom
        // still belongs to the step before.
        _place.GlideShare = 1;
        _steps.IsGliding = true;
        const bool stands = _steps.Step(direction > 0, StepSize::Small);
        _steps.IsGliding = false;
        if (!stands && !_steps.IsHeld()) {
            // Against an obstacle the next try waits as long as one small step takes, 0.05 seconds
            // at a rate of 20.
            _retryIn = 1 / rate;
            show(1);
            return taken;
        }
        if (_steps.MeetsFight()) { // a trap may have moved the party
            show(1);
            return taken + 1;
        }
        _place.GlideFrom = from;
        if (!stands) {
            // Kept below 1 so that the glide counts as unfinished until a later frame, and
            // HeldStep::Arrived doesn't report too early.
            show(std::min(share, almost));
            return taken;
        }
        _steps.HasBumped = false;
        if (share < 1 || _steps.OverPit) {
            show(std::min(share, almost));
            return taken + 1;
        }
    }
}

void PartyGlide::Turn(int direction, double seconds, double stridesASecond)
{
    const int stride = _place.TurnStride();
    const int sign = (_turnToGo > 0) - (_turnToGo < 0);
    if (direction != 0 && direction != sign) {
        if (_turnToGo != 0)
            _turnCarry = 0;
        // A key against the turn leads back to the last stop: with a stride of 256 and 100 still
        // to go left, a tap to the right gives -156, just what has been turned so far.
        _turnToGo += direction * stride;
    }
    const double budget = stride * stridesASecond * seconds + _turnCarry;
    int left = Truncate(budget);
    // Keeps the fraction of a unit for the next frame, or slow turns would lose it each time.
    _turnCarry = budget - left;
    int turned = 0;
    while (left > 0 && _turnToGo != 0) {
        const int way = _turnToGo > 0 ? 1 : -1;
        const int now = std::min(left, std::abs(_turnToGo));
        left -= now;
        turned += way * now;
        _turnToGo -= way * now;
        if (_turnToGo == 0 && left > 0 && direction != 0)
            _turnToGo = direction * stride;
    }
    if (_turnToGo == 0)
        _turnCarry = 0;
    if (turned == 0)
        return;
    _place.SwingYaw.reset();
    _place.SetHeading(Wrap<std::uint16_t>(_place.Heading() + turned));
    _place.SyncCamera();
}

void PartyGlide::TickSwing(double seconds)
{
    constexpr double stridesASecond = 10;
    if (!_place.SwingYaw)
        return;
    const int most = std::max(1, Truncate(_place.TurnStride() * stridesASecond * seconds));
    // From 65280 to 256 the difference of -65024 wraps to 512, so the camera swings across zero
    // and not all the way back.
    const int away = Wrap<std::int16_t>(_place.Heading() - *_place.SwingYaw); // the short way round
    if (std::abs(away) <= most)
        _place.SwingYaw.reset();
    else
        _place.SwingYaw = Wrap<std::uint16_t>(*_place.SwingYaw + (away > 0 ? most : -most));
    _place.SyncCamera();
}

} // namespace Quillmere
