#pragma once

#include "engine/base/Geometry.hpp"

/// Flights between the twelve temples, which count from 1.
namespace Quillmere::TeleportMenu {

inline constexpr int TempleCount = 12;
inline constexpr int CancelActionId = 1;
inline constexpr int PinActionIdBase = 129; // the first temple's pin

/// The temple whose pin was clicked; 0 for any other place.
constexpr int TempleForAction(int actionId)
{
    const int temple = actionId - PinActionIdBase + 1;
    return temple >= 1 && temple <= TempleCount ? temple : 0;
}
constexpr int ActionIdForTemple(int temple)
{
    return PinActionIdBase + temple - 1;
}
constexpr int VisitedFlagFor(int temple)
{
    return 6480 + temple;
}

inline constexpr int ChapelOfOredun = 12;       // this temple is closed in chapter 6
inline constexpr int ChapelReopenedFlag = 7892; // a flag of the story that opens it again
constexpr bool ChapelIsClosed(int chapter, bool reopened)
{
    constexpr int closed = 6;
    return chapter == closed && !reopened;
}

// The spark that flies from pin to pin; lengths are in pixels of 1600 x 1200
int FlightSteps(float dx, float dy);
/// How far the spark strays from the straight line at a step.
Vec2 FlightBow(int step, int steps, bool acrossIsLonger);

} // namespace Quillmere::TeleportMenu
