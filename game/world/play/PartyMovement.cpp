/*
 * Turns requests to step, turn, glide and look into changes of one PartyPlace, which the steps,
 * the glide and the pits share. While the party falls into a pit or crosses one, steps, turns and
 * new glide movement are refused. Tick moves the view's swing and tilt on, then either continues a
 * fall or starts one over the pit that the steps have noted in OverPit.
 */
#include "game/world/play/PartyMovement.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/world/model/rules/Steps.hpp"

namespace Quillmere {

constexpr double UnitsADegree = 65536.0 / 360;

// Members are made in the order of their declaration in the header, and later ones are built from
// earlier ones, so that order must stay. needs.Steps is used twice and therefore isn't moved.
PartyMovement::PartyMovement(Needs needs)
    : _place(std::make_shared<PartyPlace>(std::move(needs.Place))), _charge(*_place),
      _steps(*_place, _charge, needs.Steps), _glide(*_place, _steps),
      _pits(std::make_shared<PitPassage>(_place, _steps, needs.Steps, std::move(needs.Dialogs))),
      _nearTiltTarget(std::move(needs.NearTiltTarget))
{
}

bool PartyMovement::Step(bool forward)
{
    return !IsBusy() && !_steps.IsHeld() && _steps.Step(forward, _place->Chosen().StepSize);
}

void PartyMovement::TurnBy(int angle)
{
    LookTo(Wrap<std::uint16_t>(_place->Heading() + angle));
}

int PartyMovement::Glide(int direction, double seconds, double stepsASecond)
{
    return IsBusy() ? 0 : _glide.Glide(direction, seconds, stepsASecond);
}

void PartyMovement::GlideTurn(int direction, double seconds, double stridesASecond)
{
    if (!IsBusy())
        _glide.Turn(direction, seconds, stridesASecond);
}

void PartyMovement::LookTo(std::uint16_t heading)
{
    if (IsBusy())
        return;
    _place->SwingYaw.reset();
    _place->SetHeading(heading);
    _place->SyncCamera();
}

/// The pitch after a drag. The view follows fully near level, and less and less towards the steepest pitch.
static double EasePitch(double pitch, double drag, double steepest)
{
    constexpr double almost = 0.9999;
    // atanh undoes the easing of earlier drags, so that drags simply add up. With a steepest pitch
    // of 40, a drag of 40 from level gives about 30.5, and a second one about 38.6. The clamp
    // keeps atanh finite.
    const double eased = std::atanh(std::clamp(pitch / steepest, -almost, almost)) * steepest + drag;
    return std::clamp(std::tanh(eased / steepest), -almost, almost) * steepest;
}

void PartyMovement::ApplyLook(double yaw, double pitch, double steepest)
{
    const int usual = _place->Steps().TurnAngleFor(TurnSize::Medium);
    const double scale = usual > 0 ? static_cast<double>(_place->TurnStride()) / usual : 1;
    // Headings grow to the left, so a yaw to the right is subtracted: 90 degrees at scale 1 take
    // off 16384 units.
    LookTo(Wrap<std::uint16_t>(_place->Heading() - RoundEven(scale * yaw * UnitsADegree)));
    const int zonePitch = _place->ZonePitch();
    // The zone's own pitch uses up part of the range: about 10 degrees of it leave 30 of 40. The
    // minimum of 1 keeps EasePitch from dividing by zero.
    const double most = std::max(1.0, steepest - std::abs(zonePitch) / UnitsADegree);
    _place->LookPitch = static_cast<std::int16_t>(
        RoundEven(EasePitch(_place->LookPitch / UnitsADegree, scale * pitch, most) * UnitsADegree));
    SyncToCamera();
}

void PartyMovement::LevelLook()
{
    if (std::exchange(_place->LookPitch, 0) != 0)
        SyncToCamera();
}

void PartyMovement::StraightenLook()
{
    LevelLook();
    LookTo(StepSizeChange::AlignedHeading(_place->Heading(), _place->TurnStride()));
}

bool PartyMovement::Tick(double seconds, bool inFight)
{
    _glide.TickSwing(seconds);
    TickNearTilt(seconds);
    // Returning before OverPit is taken keeps the pit for a later tick.
    if (inFight || _place->Session().Talk.DialogsPlaying > 0) // dialogues are read before the party falls
        return false;
    if (_pits->IsFalling()) {
        _pits->Tick(seconds);
        return false;
    }
    // Taking the pit out means that it is judged once, even if the party no longer stands there.
    const auto pit = std::exchange(_steps.OverPit, {});
    const PartyPlace::Spot now = _place->Now();
    if (!pit || pit->At.X != now.X || pit->At.Y != now.Y) // a trap may have led the party away
        return false;
    _glide.Stop();
    _pits->Fall();
    return true;
}

void PartyMovement::TickNearTilt(double seconds)
{
    constexpr float degreesASecond = 60;
    const float target = _nearTiltTarget ? _nearTiltTarget() : 0;
    if (_place->NearTilt == target)
        return;
    const float most = degreesASecond * static_cast<float>(seconds);
    // At 60 degrees a second, a frame of 0.05 seconds moves the tilt by 3 degrees at most. A
    // smaller remainder is covered in one go, so the tilt doesn't overshoot.
    _place->NearTilt += std::clamp(target - _place->NearTilt, -most, most);
    _place->SyncCamera();
}

Task<bool> PartyMovement::SwingAcrossAsync(bool axisIsY, int pitX, int pitY, int startAcross, int landingAcross,
                                           CancelToken left)
{
    _glide.Stop();
    return _pits->SwingAcrossAsync(axisIsY, pitX, pitY, startAcross, landingAcross, std::move(left));
}

/// A party that was moved to where its road doesn't lead on stops following it.
void PartyMovement::SyncToCamera()
{
    _place->SyncToGround();
    if (IsTravelling() && !_steps.CanFollowRoad())
        DisengageTravel();
}

/// Ends a glide at once: the camera doesn't show it any more.
Connection PartyMovement::SuspendCamera()
{
    if (_glide.IsGliding())
        _glide.Stop();
    return _place->SuspendCamera();
}

bool PartyMovement::IsTravelling() const
{
    return _place->Session().Place.IsAutoTravelling;
}

void PartyMovement::DisengageTravel()
{
    _place->Session().Place.IsAutoTravelling = false;
}

} // namespace Quillmere
