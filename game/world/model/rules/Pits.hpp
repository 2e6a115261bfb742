#pragma once

#include "game/records/world/WorldEntityType.hpp"

/// Pits underground: the party falls into them, or crosses them on a rope. Lengths are in world units, and 65536 is a
/// full turn. "Along" is the direction in which the pit runs, "across" the way over it.
namespace Quillmere {

namespace PitRopeCrossing {

inline constexpr int RopeObjectId = 82;
inline constexpr int OfferDialog = 197;
inline constexpr int ExamineDialog = 177;
inline constexpr int NoRopeDialog = 198;
inline constexpr int OutOfRopeDialog = 276;
inline constexpr int SwingSoundId = 50; // in the middle of the crossing
inline constexpr int UnitsASecond = 1000;
inline constexpr int SagRadius = 600;

enum class PitAxis { None, AlongX, AlongY };

PitAxis AxisOf(int rotationZ);
/// Whether the party stands in front of the pit's middle.
constexpr bool IsLinedUp(int alongPit, int pitAlongPit)
{
    return pitAlongPit - 300 < alongPit && alongPit < pitAlongPit + 300;
}
constexpr bool CanOffer(int ropeCount, PitAxis axis, int alongPit, int pitAlongPit)
{
    return ropeCount > 0 && axis != PitAxis::None && IsLinedUp(alongPit, pitAlongPit);
}
/// Where the party stands on the other side.
constexpr int LandingPosition(int acrossPit, int pitAcrossPit)
{
    return acrossPit > pitAcrossPit ? pitAcrossPit - 900 : pitAcrossPit + 900;
}
constexpr int CrossingHeading(bool axisIsY, int startAcross, int landingAcross)
{
    if (axisIsY)
        return landingAcross > startAcross ? 0 : 0x8000;
    return landingAcross > startAcross ? 0xC000 : 0x4000;
}
constexpr bool IsSagging(int distanceFromCentre)
{
    return distanceFromCentre > -SagRadius && distanceFromCentre < SagRadius;
}
/// The height of the party's eyes while the rope sags.
int SagHeightAt(int distanceFromCentre);

} // namespace PitRopeCrossing

namespace PitDescent {

inline constexpr int RequiredZoneKind = 2; // underground
inline constexpr int FallSoundId = 47;
inline constexpr int LandingDialogId = 277;
inline constexpr int PartyDeathStateOnFall = 2;

constexpr bool Triggers(WorldEntityType ground, int zoneKind)
{
    return ground == WorldEntityType::Pit && zoneKind == RequiredZoneKind;
}

// In the old game the party falls in steps, ten a second
constexpr int StepsFor(bool descendKeyHeld)
{
    return descendKeyHeld ? 13 : 9;
}
constexpr int DropAtStep(int step)
{
    return step * -96;
}
/// Whether the player sees the fall. `target` is where the party lands; -1: nowhere. Unused.
constexpr bool DescentIsAnimated(bool fullRedrawPending, int target)
{
    return !fullRedrawPending && target != -1;
}
inline constexpr double Seconds = StepsFor(false) / 10.0;
inline constexpr int UnitsASecond = -DropAtStep(10);

} // namespace PitDescent

} // namespace Quillmere
