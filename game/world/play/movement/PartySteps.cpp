/*
 * Decides where a step may lead, moves the party there, and lets triggers judge the result. Step
 * looks for a way along the road or over the ground, and Take carries it out: it opens a
 * PartyStep, moves the party, and asks the triggers. While they run they may call Hold or
 * DeferTime, which leaves the step open for an answer or a fight's end. Otherwise Settle closes it
 * at once, taking it back if it doesn't stand and charging its time. The searches for a way change
 * nothing, so they can be tried one after another.
 */
#include "game/world/play/movement/PartySteps.hpp"

#include "game/audio/IMenuSoundService.hpp"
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

int PartySteps::DistanceOf(StepSize size) const
{
    // Underground a step is a quarter as long: 400 becomes 100.
    return _place.Steps().StepDistanceFor(size) / (_place.Underground() ? 4 : 1);
}

bool PartySteps::Bump()
{
    constexpr int bump = 49;
    // Outside a glide each bump is heard, and HasBumped stays as it is. PartyGlide clears it when
    // a step stands or the player begins anew.
    if (!IsGliding || !std::exchange(HasBumped, true))
        _needs.Sounds->Cue(bump);
    return false;
}

bool PartySteps::Turn(std::uint16_t heading, StepSize size)
{
    SwingTo(heading);
    _charge.Charge(false, size);
    _place.SyncCamera();
    // The party has turned but not moved, so the answer is false, although time has been charged.
    return false;
}

void PartySteps::SwingTo(std::uint16_t heading)
{
    // A swing already under way goes on from where the camera looks now; starting again from the
    // heading would make it jump.
    if (!_place.SwingYaw)
        _place.SwingYaw = _place.Heading();
    _place.SetHeading(heading);
}

bool PartySteps::Take(const Way& way, StepSize size)
{
    // The local pointer keeps the step alive if triggers load another game or otherwise clear
    // _open.
    const auto step = _open =
        std::make_shared<PartyStep>(PartyStep{_place.Now(), way.To, _place.Heading(), way.Heading, size});
    if (step->Heading != step->HeadingBefore) // before triggers act: a fight's board lies in the party's direction
        SwingTo(step->Heading);
    _place.MoveTo(step->To);
    try {
        step->Stands = _needs.Triggers->ActivateAtPartyPosition(
            step->To.X, step->To.Y, StepTaken{step->From.X, step->From.Y, _charge.Completes(size)});
    } catch (...) {
        // An error in a trigger takes the step back without charging time.
        RollBack(*step);
        throw;
    }
    if (step->Stands) {
        // Lets go of the hold for an earlier pit before a new one may begin.
        OverPit.reset();
        if (way.LeadsIntoPit)
            OverPit = {way.To, _place.Session().HoldParty()};
    }
    const bool isHeld = step->Awaits == PartyStep::Answer && !step->Stands; // a gate also asks after one that stands
    // A step into a pit stands, but is charged as free. One that stands is settled here even if a
    // gate has asked, so a later Settle for it does nothing.
    if (!isHeld && step->Awaits != PartyStep::FightsEnd)
        Settle(*step, way.LeadsIntoPit);
    if (step->Stands)
        _place.SyncCamera();
    return step->Stands;
}

std::shared_ptr<PartyStep> PartySteps::Hold()
{
    // Works only until the verdict is in. Of Hold and DeferTime, the first to be called for a step
    // wins.
    if (!Awaits(PartyStep::Verdict))
        return nullptr;
    _open->Awaits = PartyStep::Answer;
    return _open;
}

void PartySteps::DeferTime()
{
    if (Awaits(PartyStep::Verdict))
        _open->Awaits = PartyStep::FightsEnd;
}

void PartySteps::RollBack(const PartyStep& step)
{
    // Only the open step can be taken back. One that has been replaced by a later step, or belongs
    // to a game no longer loaded, is left alone.
    if (_open.get() != &step)
        return;
    _open = nullptr;
    const PartyPlace::Spot now = _place.Now();
    // Compares only X and Y, so a changed height alone doesn't count as having been sent
    // elsewhere.
    const bool isSentElsewhere = now.X != step.To.X || now.Y != step.To.Y;
    if (isSentElsewhere)
        return;
    if (step.Heading != step.HeadingBefore)
        _place.SetHeading(step.HeadingBefore);
    _place.MoveTo(step.From);
    _place.SyncCamera();
}

void PartySteps::Settle(PartyStep& step, bool isFree)
{
    // Marks the step as done before anything else, so its time can't be charged twice.
    if (std::exchange(step.Awaits, PartyStep::Nothing) == PartyStep::Nothing)
        return;
    if (step.Stands)
        _open = nullptr;
    else
        RollBack(step);
    // Time passes even if RollBack has left the party where it is.
    _charge.Charge(step.Stands, step.Size, isFree);
}

void PartySteps::ChargeDeferred()
{
    // The copy keeps the step alive, as Settle clears _open while still working on it.
    if (const auto step = _open; MeetsFight())
        Settle(*step);
}

void PartySteps::RunRequestedPass()
{
    GameSession& game = _place.Session();
    if (game.State.HotspotPassRequested) {
        // Cleared before the triggers run, so that a new request made by one of them isn't lost.
        game.State.HotspotPassRequested = false;
        _needs.Triggers->ActivateAtPartyPosition(game.Place.PositionX, game.Place.PositionY);
    }
}

bool PartySteps::Step(bool forward, StepSize size)
{
    // A reference into the session: setting it to false below really takes the party off the road.
    bool& followsRoad = _place.Session().Place.IsAutoTravelling;
    if (followsRoad) {
        // On a road the order is: follow it, turn to where it leads on, then give up. A fork
        // always ends in a bump, because the player has to choose. At a dead end, or going
        // backwards without a way, ContinuousMovement lets the party leave the road and try the
        // open ground.
        if (const auto way = AlongRoad(forward, DistanceOf(size)))
            return Take(*way, size);
        const auto [open, isFork] = forward ? OpenRoadHeading() : RoadHeading();
        if (open)
            return Turn(*open, size);
        if (isFork || !GameOptions::IsOn(EnhancedFeature::ContinuousMovement))
            return Bump();
        followsRoad = false;
    }

    const auto heading = Wrap<std::uint16_t>(_place.Heading() + (forward ? 0 : RoadTravel::HalfTurn));
    auto way = OverGround(heading, DistanceOf(size));
    // If even a distance of 0 is refused, the obstacle is at the party's own place, and no
    // ordinary step could succeed.
    const bool standsInThing = !way && !OverGround(heading, 0); // one that wasn't there when the game was saved
    if (standsInThing) {
        // Also makes Take charge the time of a long step.
        size = StepSize::Large;
        way = OutOfThing(heading);
    }
    const bool slides = forward && IsGliding && HasFreeHeading();
    if (!way && slides)
        way = AlongWall(DistanceOf(size));
    if (way)
        return Take(*way, size);
    constexpr int widestPivot = 0x4000;
    // When the party doesn't slide, a blocked step forward turns it by up to a quarter towards the
    // open side, and the next step can go there.
    const auto turned = forward && !slides ? OpenHeading(DistanceOf(size), widestPivot) : std::nullopt;
    return turned ? Turn(*turned, size) : Bump();
}

std::uint16_t PartySteps::CompassHeading() const
{
    return HasFreeHeading() ? RoadTravel::SnapToStride(_place.Heading(), RoadTravel::CompassStep) : _place.Heading();
}

auto PartySteps::AlongRoad(bool forward, int distance) const -> std::optional<Way>
{
    const auto isRoad = [this](int x, int y) { return _place.IsRoadAt(x, y); };
    const int facing = forward ? 0 : RoadTravel::HalfTurn;
    const PartyPlace::Spot from = _place.Now();
    const auto road =
        forward && HasFreeHeading()
            ? RoadTravel::FollowFreely(from.X, from.Y, _place.Heading(), distance, isRoad)
            : RoadTravel::Follow(from.X, from.Y, Wrap<std::uint16_t>(CompassHeading() + facing), distance, isRoad);
    if (!road)
        return {};
    Way way{.To = {from.X + road->Step.X, from.Y + road->Step.Y, from.Eyes},
            .Heading = Wrap<std::uint16_t>(road->Heading + facing)};
    // Without ground at the new place the height stays as it was.
    if (const auto ground = _place.Ground()->Scan(way.To.X, way.To.Y))
        way.To.Eyes = _place.EyesAbove(ground->Z);
    if (RoadTravel::IsOnCellCentre(way.To.X, way.To.Y)) {
        const auto next = RoadTravel::FindContinuation(way.To.X, way.To.Y, way.Heading, !forward, isRoad);
        // At the centre of a cell the party looks round a bend at once. With any other result it
        // keeps its heading, and the next step sorts it out.
        if (next.Sweep == RoadTravel::RoadSweep::Turn)
            way.Heading = next.Target;
    }
    return way;
}

auto PartySteps::OverGround(std::uint16_t heading, int distance) const -> std::optional<Way>
{
    return OverGround(heading, distance, _place.Now());
}

auto PartySteps::OverGround(std::uint16_t heading, int distance, const PartyPlace::Spot& seenFrom) const
    -> std::optional<Way>
{
    const PartyPlace::Spot from = _place.Now();
    // The ground is seen from seenFrom, but the step still begins where the party stands.
    const auto ground = _place.GroundFrom(seenFrom)->ProbeWalkable(from.X, from.Y, heading, distance);
    if (!ground)
        return {};
    const auto [dx, dy] = MovementMath::StepDelta(heading, distance);
    return Way{.To = {from.X + dx, from.Y + dy, _place.EyesAbove(ground->Z)},
               .Heading = _place.Heading(),
               .LeadsIntoPit = PitDescent::Triggers(ground->Kind, _place.ZoneKind())};
}

auto PartySteps::OutOfThing(std::uint16_t heading) const -> std::optional<Way>
{
    const int step = DistanceOf(StepSize::Large);
    const auto open = [&](std::uint16_t towards, int distance) {
        if (const auto way = OverGround(towards, distance))
            return way;
        const PartyPlace::Spot from = _place.Now(); // where hills meet, the nearer one counts: look from the other end
        const auto [dx, dy] = MovementMath::StepDelta(towards, distance);
        return OverGround(towards, distance, {from.X + dx, from.Y + dy});
    };
    if (const auto way = open(heading, step))
        return way;
    constexpr int fullTurn = 0x10000, smallestTurn = 0x800, farthest = 4 * RoadTravel::CellSize;
    for (int turn = smallestTurn; turn < fullTurn; turn += smallestTurn) {
        // Tries the other 31 headings, 0x800 apart. If one is open, the player can turn and walk
        // out, so there is no need to carry the party further.
        if (open(Wrap<std::uint16_t>(heading + turn), step))
            return {};
    }
    // Shut in on all sides: reaches further ahead by one long step at a time, up to four cells,
    // and passes over what lies between.
    for (int distance = 2 * step; distance <= farthest; distance += step) {
        if (const auto way = open(heading, distance))
            return way;
    }
    return {};
}

auto PartySteps::AlongWall(int distance) const -> std::optional<Way>
{
    constexpr int widest = 0x2000, degree = 0x10000 / 360;
    if (const auto along = OpenHeading(distance, widest))
        return OverGround(*along, distance);
    // Twice the distance shows on which side the corner can be passed. The party then moves only
    // one distance, at 45 to 135 degrees to that side.
    const auto past = OpenHeading(2 * distance, widest); // round a corner that reaches a little into the way
    if (!past)
        return {};
    const int side = Wrap<std::int16_t>(*past - _place.Heading()) > 0 ? 1 : -1;
    for (int aside = widest; aside <= 3 * widest; aside += degree) {
        if (const auto way = OverGround(Wrap<std::uint16_t>(_place.Heading() + side * aside), distance))
            return way;
    }
    return {};
}

std::optional<std::uint16_t> PartySteps::OpenHeading(int distance, int widest) const
{
    constexpr int quarter = 0x4000, triesAQuarter = 90;
    const auto isOpen = [&](int heading) { return OverGround(Wrap<std::uint16_t>(heading), distance).has_value(); };
    // Looks about one degree further to both sides with each try: 0x2000 gives 45 tries, 0x4000
    // gives 90. Straight ahead isn't tried.
    for (int i = 1; i <= widest * triesAQuarter / quarter; i++) {
        const int left = _place.Heading() + i * quarter / triesAQuarter;
        const int right = _place.Heading() - i * quarter / triesAQuarter;
        const bool leftIsOpen = isOpen(left), rightIsOpen = isOpen(right);
        // Both sides open at the same angle give no reason to prefer one, so there is no answer.
        if (leftIsOpen && rightIsOpen)
            return {};
        if (leftIsOpen || rightIsOpen)
            return Wrap<std::uint16_t>(leftIsOpen ? left : right);
    }
    return {};
}

auto PartySteps::OpenRoadHeading() const -> RoadHeading
{
    constexpr int quarter = 0x4000;
    const PartyPlace::Spot at = _place.Now();
    const int stride = _place.TurnStride();
    const auto isOpen = [&](int angle) {
        return RoadTravel::LeadsOn(at.X, at.Y, Wrap<std::uint16_t>(angle),
                                   [this](int x, int y) { return _place.IsRoadAt(x, y); });
    };
    // A stride of 0 would never bring the loop below to an end.
    if (stride < 1)
        return {};
    const std::uint16_t heading = CompassHeading();
    const std::uint16_t aligned = RoadTravel::SnapToStride(heading, stride);
    // First brings a heading between two strides onto the nearest one, if the road leads on there.
    if (aligned != heading && isOpen(aligned))
        return {aligned};
    // With a stride of 0x2000 this looks at 45 and then at 90 degrees. The smaller turn wins, and
    // two open sides at the same angle make a fork.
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
    const PartyPlace::Spot at = _place.Now();
    return _place.IsRoadAt(at.X, at.Y);
}

bool PartySteps::CanFollowRoad() const
{
    const PartyPlace::Spot at = _place.Now();
    const auto isRoad = [this](int x, int y) { return _place.IsRoadAt(x, y); };
    for (int heading = 0; heading < 2 * RoadTravel::HalfTurn; heading += RoadTravel::CompassStep) {
        const RoadTravel::Offset centre = RoadTravel::ProbeOrigin(at.X, at.Y, heading);
        // Both are needed: road at the origin that is probed for this heading, and a road leading
        // on from there.
        if (isRoad(centre.X, centre.Y) && RoadTravel::LeadsOn(at.X, at.Y, Wrap<std::uint16_t>(heading), isRoad))
            return true;
    }
    return false;
}

std::optional<RoadTravel::Offset> PartySteps::RoadToEngage() const
{
    if (_place.Session().Place.IsAutoTravelling)
        return {};
    const PartyPlace::Spot at = _place.Now();
    return RoadTravel::TryEngage(at.X, at.Y, [this](int x, int y) { return _place.IsRoadAt(x, y); });
}

bool PartySteps::TryEngageRoad()
{
    const auto road = RoadToEngage();
    if (!road)
        return false;
    // Keeps the old height for now; SyncToGround below corrects it. The flag is set in between, so
    // whoever hears Relocated finds the party already on the road.
    _place.MoveTo({road->X, road->Y, _place.Now().Eyes});
    _place.Session().Place.IsAutoTravelling = true;
    _place.SyncToGround();
    return true;
}

} // namespace Quillmere
