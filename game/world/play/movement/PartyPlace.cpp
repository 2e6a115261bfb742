/*
 * Joins the party's place in the session with the zone's ground and the camera. Position and
 * heading live in the session alone; what is kept here is only how the camera departs from them.
 * MoveTo and SetHeading merely write, so a caller has to finish with SyncCamera, or with
 * SyncToGround if the height may be wrong.
 */
#include "game/world/play/movement/PartyPlace.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/RoadTravel.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

constexpr float UnitsADegree = 65536.f / 360;

ProximityWorld& PartyPlace::Collision() const
{
    return *_needs.Zone->Collision;
}

bool PartyPlace::Underground() const
{
    return _needs.Zone->Underground();
}

int PartyPlace::ZoneKind() const
{
    return _needs.Zone->Definition->ZoneLocation;
}

int PartyPlace::ZonePitch() const
{
    return static_cast<std::int16_t>(_needs.Zone->Definition->DefaultCameraPitch);
}

int PartyPlace::EyesAbove(int groundZ) const
{
    return groundZ + static_cast<int>(_needs.Zone->Definition->DefaultCameraZ);
}

auto PartyPlace::Now() const -> Spot
{
    const GameSession& game = *_needs.Session;
    return {game.Place.PositionX, game.Place.PositionY, game.Place.PositionZ};
}

void PartyPlace::MoveTo(const Spot& spot)
{
    GameSession& game = *_needs.Session;
    game.Place.PositionX = spot.X;
    game.Place.PositionY = spot.Y;
    game.Place.PositionZ = spot.Eyes;
}

std::uint16_t PartyPlace::Heading() const
{
    return static_cast<std::uint16_t>(_needs.Session->Place.Rotation);
}

void PartyPlace::SetHeading(std::uint16_t heading)
{
    // The session keeps the angle signed: 49152 is stored as -16384, and the cast in Heading
    // brings it back.
    _needs.Session->Place.Rotation = static_cast<std::int16_t>(heading);
}

std::shared_ptr<const ProximityWorld::View> PartyPlace::GroundFrom(const Spot& from) const
{
    return Collision().From(from.X, from.Y, Chosen().DetailLevel);
}

bool PartyPlace::IsRoadAt(int x, int y) const
{
    const auto ground = Ground()->Scan(x, y);
    return ground && RoadTravel::IsRoadKind(static_cast<int>(ground->Kind));
}

void PartyPlace::SyncCamera()
{
    // Raised before the camera is looked at, so listeners hear of the move even when there is no
    // camera or it is suspended.
    Relocated.Raise();
    WorldCamera* const camera = Camera();
    if (!camera || _suspended > 0)
        return;
    const auto placeOf = [](const Spot& spot) {
        return OrvCoordinateConverter::ConvertPosition(spot.X, spot.Y, spot.Eyes);
    };
    Quillmere::Camera lens = camera->Lens();
    lens.position = placeOf(Now());
    if (GlideFrom && GlideShare < 1) {
        const Vec3 from = placeOf(*GlideFrom);
        // Goes in a straight line from GlideFrom to the party: a share of 0.25 puts the camera a
        // quarter of the way along.
        lens.position = from + (lens.position - from) * std::clamp(GlideShare, 0.f, 1.f);
    }
    // NearTilt is in degrees, the rest in units of 65536 a turn: 10 degrees take 1820 off the
    // pitch. The sum may leave the 16 bits, hence the wrap below.
    const int pitch = LookPitch + _needs.Zone->Definition->DefaultCameraPitch - RoundEven(NearTilt * UnitsADegree);
    lens.rotation =
        OrvCoordinateConverter::ConvertRotation(Wrap<std::uint16_t>(pitch), 0, SwingYaw.value_or(Heading()));
    camera->SetLens(lens);
}

void PartyPlace::SyncToGround()
{
    Spot now = Now();
    // Where the scan finds no ground, the party keeps its height, and only the camera is synced.
    if (const auto ground = Ground()->Scan(now.X, now.Y)) {
        now.Eyes = EyesAbove(ground->Z);
        MoveTo(now);
    }
    SyncCamera();
}

Connection PartyPlace::SuspendCamera()
{
    return _suspended.Begin();
}

} // namespace Quillmere
