/*
 * Maps the caller's rolls to a sound: night comes before zone, and only one zone has its own
 * choice by day.
 */
#include "game/audio/rules/AmbientSound.hpp"

namespace Quillmere {

int AmbientSound::PickAboveground(int zone, bool isDay, int percentRoll, int pairRoll, int rangeRoll)
{
    if (!isDay)
        return percentRoll < 6 ? Owl : Crickets;
    // 51 of the 100 rolls, 0 to 50.
    if (zone == ZoneWithFrogs && percentRoll <= 50)
        return Frogs;
    if (zone == ZoneWithFrogs)
        return pairRoll == 0 ? Wind : Hawk;
    return rangeRoll;
}

} // namespace Quillmere
