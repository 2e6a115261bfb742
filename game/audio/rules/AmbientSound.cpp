#include "game/audio/rules/AmbientSound.hpp"

namespace Quillmere {

int AmbientSound::PickAboveground(int zone, bool isMoodFlagSet, int percentRoll, int pairRoll, int rangeRoll)
{
    if (!isMoodFlagSet)
        return percentRoll < 6 ? RarePreFlagSfx : CommonPreFlagSfx;
    if (zone == DistinctZone)
        return percentRoll <= 50 ? DistinctZoneSfx : DistinctZonePairBase + pairRoll;
    return rangeRoll;
}

} // namespace Quillmere
