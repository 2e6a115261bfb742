#include "game/world/play/movement/PartySteps.hpp"

#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/model/rules/Pits.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/rules/Steps.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

/// With the mouse look the party can have any heading, and slides along walls.
static bool HasFreeHeading()
{
    return GameOptions::IsOn(EnhancedFeature::MouseLook);
}

bool PartySteps::IsHeld() const
{
    const auto held = _held.lock();
    return held && held->IsPending();
}

PartySteps::~PartySteps()
{
    if (const auto held = _held.lock())
        held->Forget();
}

int PartySteps::DistanceOf(StepSize size) const
{
    return _place.Steps().StepDistanceFor(size) / (_place.Underground() ? 4 : 1);
}

void PartySteps::Bump()
{
    constexpr int bump = 49;
    if (!IsGliding || !std::exchange(HasBumped, true))
        _needs.Sounds->Cue(bump);
}

void PartySteps::SwingTo(std::uint16_t heading)
{
    if (!_place.SwingYaw)
        _place.SwingYaw = _place.Heading();
    _place.SetHeading(heading);
}

bool PartySteps::Enter(const PartyPlace::Spot& spot, StepSize size, std::function<void()> rollBack)
{
    const PartyPlace::Spot from = _place.Now();
    _place.MoveTo(spot);
    _rollBack = [this, spot, rollBack = std::move(rollBack)] {
        const PartyPlace::Spot now = _place.Now();
        const bool isSentElsewhere = now.X != spot.X || now.Y != spot.Y;
        if (!isSentElsewhere)
            rollBack();
    };
    _held.reset();
    _charge.ForgetDeferral();
    bool stands = false;
    try {
        stands = _needs.Triggers->ActivateAtPartyPosition(spot.X, spot.Y,
                                                          StepTaken{from.X, from.Y, _charge.Completes(size)});
    } catch (...) {
        if (const auto back = std::exchange(_rollBack, nullptr))
            back();
        throw;
    }
    const auto back = std::exchange(_rollBack, nullptr);
    if (!stands && back) // else a trigger holds the step
        _charge.Refuse(back, size);
    if (const auto held = _held.lock(); stands && held)
        held->LetStand();
    return stands;
}

std::shared_ptr<HeldStep> PartySteps::Hold()
{
    if (!_rollBack)
        return nullptr;
    auto held = std::make_shared<HeldStep>(_place, std::exchange(_rollBack, nullptr),
                                           [charge = _needs.ChargeHeld, size = _size] { charge(size); });
    _held = held;
    return held;
}

void PartySteps::DeferTime()
{
    if (_rollBack || IsHeld())
        _charge.DeferNext();
}

void PartySteps::RunRequestedPass()
{
    GameSession& game = _place.Session();
    if (game.State.HotspotPassRequested) {
        game.State.HotspotPassRequested = false;
        _needs.Triggers->ActivateAtPartyPosition(game.Place.PositionX, game.Place.PositionY);
    }
}

bool PartySteps::Step(bool forward, StepSize size)
{
    _size = size;
    if (_place.Session().Place.IsAutoTravelling)
        return RoadStep(forward, size);

    const PartyPlace::Spot from = _place.Now();
    auto heading = Wrap<std::uint16_t>(_place.Heading() + (forward ? 0 : RoadTravel::HalfTurn));
    _place.LookAround();
    const auto probe = [&](std::uint16_t way, int length) {
        return _place.Collision().ProbeWalkable(from.X, from.Y, way, length);
    };
    const int distance = DistanceOf(size);
    auto ground = probe(heading, distance);
    const bool standsInThing = !ground && !probe(heading, 0); // one that wasn't there when the game was saved
    if (standsInThing && size != StepSize::Large)
        return Step(forward, StepSize::Large);
    if (standsInThing && !ground) { // where hills meet, the nearer one counts: the way back is open as seen from there
        const auto [dx, dy] = MovementMath::StepDelta(heading, distance);
        _place.LookAround({from.X + dx, from.Y + dy});
        ground = probe(heading, distance);
        _place.LookAround(from);
    }
    const bool slides = forward && IsGliding && HasFreeHeading();
    if (!ground && slides) {
        constexpr int widestSlide = 0x2000;
        if (const auto along = OpenHeading(distance, widestSlide)) {
            heading = *along;
            ground = probe(heading, distance);
        }
    }
    if (ground) {
        const auto [dx, dy] = MovementMath::StepDelta(heading, distance);
        const auto rollBack = [this, from] {
            _place.MoveTo(from);
            _place.SyncCamera();
        };
        const PartyPlace::Spot to{from.X + dx, from.Y + dy, _place.EyesAbove(ground->Z)};
        if (!Enter(to, size, rollBack))
            return false;
        _charge.IsFree = PitDescent::Triggers(ground->Kind, _place.ZoneKind());
        OverPit.reset();
        if (_charge.IsFree)
            OverPit = {to, _place.Session().HoldParty()};
        _charge.Charge(true, size);
        _charge.IsFree = false;
        _place.SyncCamera();
        return true;
    }
    constexpr int widestPivot = 0x4000;
    const auto turned = forward && !slides ? OpenHeading(distance, widestPivot) : std::nullopt;
    if (!turned) {
        Bump();
        return false;
    }
    SwingTo(*turned);
    _charge.Charge(false, size);
    _place.SyncCamera();
    return false;
}

std::optional<std::uint16_t> PartySteps::OpenHeading(int distance, int widest) const
{
    constexpr int quarter = 0x4000, triesAQuarter = 90;
    const PartyPlace::Spot from = _place.Now();
    const auto isOpen = [&](int heading) {
        return _place.Collision().ProbeWalkable(from.X, from.Y, Wrap<std::uint16_t>(heading), distance).has_value();
    };
    for (int i = 1; i <= widest * triesAQuarter / quarter; i++) {
        const int left = _place.Heading() + i * quarter / triesAQuarter;
        const int right = _place.Heading() - i * quarter / triesAQuarter;
        const bool leftIsOpen = isOpen(left), rightIsOpen = isOpen(right);
        if (leftIsOpen && rightIsOpen)
            return {};
        if (leftIsOpen || rightIsOpen)
            return Wrap<std::uint16_t>(leftIsOpen ? left : right);
    }
    return {};
}

bool PartySteps::RoadStep(bool forward, StepSize size)
{
    const std::uint16_t before = _place.Heading();
    const std::uint16_t heading = HasFreeHeading() ? RoadTravel::SnapToStride(before, RoadTravel::CompassStep) : before;
    const auto way = Wrap<std::uint16_t>(heading + (forward ? 0 : RoadTravel::HalfTurn));
    const auto isRoad = [this](int x, int y) { return _place.IsRoadAt(x, y); };
    const PartyPlace::Spot from = _place.Now();
    _place.LookAround();
    if (RoadTravel::LeadsOn(from.X, from.Y, way, isRoad)) {
        const int toCentre = RoadTravel::ToNextCentre(way, from.X, from.Y); // the road may turn there
        const RoadTravel::Offset step = RoadTravel::AxisOffset(way, std::min(DistanceOf(size), toCentre));
        PartyPlace::Spot to{from.X + step.X, from.Y + step.Y, from.Eyes};
        if (const auto ground = _place.Collision().Scan(to.X, to.Y))
            to.Eyes = _place.EyesAbove(ground->Z);
        _place.SetHeading(heading);
        if (RoadTravel::IsOnCellCentre(to.X,
                                       to.Y)) { // before triggers act: a fight's board lies in the party's direction
            const auto next = RoadTravel::FindContinuation(to.X, to.Y, heading, !forward, isRoad);
            if (next.Sweep == RoadTravel::RoadSweep::Turn && next.Target != heading)
                SwingTo(next.Target);
        }
        const auto rollBack = [this, from, before] {
            _place.SetHeading(before);
            _place.MoveTo(from);
            _place.SyncCamera();
        };
        if (!Enter(to, size, rollBack))
            return false;
        _charge.Charge(true, size);
        _place.SyncCamera();
        return true;
    }
    const auto [open, isFork] = forward ? OpenRoadHeading(heading) : RoadHeading();
    if (open) {
        SwingTo(*open);
        _charge.Charge(false, size);
        _place.SyncCamera();
        return false;
    }
    if (!isFork && GameOptions::IsOn(EnhancedFeature::ContinuousMovement)) {
        _place.Session().Place.IsAutoTravelling = false;
        return Step(forward, size);
    }
    Bump();
    return false;
}

auto PartySteps::OpenRoadHeading(std::uint16_t heading) const -> RoadHeading
{
    constexpr int quarter = 0x4000;
    const PartyPlace::Spot at = _place.Now();
    const int stride = _place.TurnStride();
    const auto isOpen = [&](int angle) {
        return RoadTravel::LeadsOn(at.X, at.Y, Wrap<std::uint16_t>(angle),
                                   [this](int x, int y) { return _place.IsRoadAt(x, y); });
    };
    if (stride < 1)
        return {};
    const std::uint16_t aligned = RoadTravel::SnapToStride(heading, stride);
    if (aligned != heading && isOpen(aligned))
        return {aligned};
    for (int side = stride; side <= quarter; side += stride) {
        const bool left = isOpen(aligned + side), right = isOpen(aligned - side);
        if (left && right)
            return {{}, true};
        if (left || right)
            return {Wrap<std::uint16_t>(left ? aligned + side : aligned - side)};
    }
    return {};
}

bool PartySteps::StandsOnRoad() const
{
    _place.LookAround();
    const PartyPlace::Spot at = _place.Now();
    return _place.IsRoadAt(at.X, at.Y);
}

bool PartySteps::IsAlongRoad() const
{
    const PartyPlace::Spot at = _place.Now();
    const RoadTravel::Offset centre = RoadTravel::ProbeOrigin(at.X, at.Y, _place.Heading());
    return StandsOnRoad() || _place.IsRoadAt(centre.X, centre.Y);
}

std::optional<RoadTravel::Offset> PartySteps::RoadToEngage() const
{
    if (_place.Session().Place.IsAutoTravelling)
        return {};
    _place.LookAround();
    const PartyPlace::Spot at = _place.Now();
    return RoadTravel::TryEngage(at.X, at.Y, [this](int x, int y) { return _place.IsRoadAt(x, y); });
}

bool PartySteps::TryEngageRoad()
{
    const auto road = RoadToEngage();
    if (!road)
        return false;
    _place.MoveTo({road->X, road->Y, _place.Now().Eyes});
    _place.Session().Place.IsAutoTravelling = true;
    _place.SyncToGround();
    return true;
}

} // namespace Quillmere
