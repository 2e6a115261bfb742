#pragma once

#include "game/records/state/GlobalKeys.hpp"

#include <utility>

/// Drips, birds and wind: sounds that come by chance while the party travels. Rolls come from the caller, in the order
/// of these functions.
namespace Quillmere::AmbientSound {

inline constexpr int AbovegroundOneIn = 110;
inline constexpr int UndergroundOneIn = 180;
inline constexpr int SilentChapter = 8;
inline constexpr int SilentZone = 6;
inline constexpr int UndergroundSfx = 3;
inline constexpr int MinIntensity = 10;

inline constexpr int MoodFlag = GlobalKeys::IsDay; // changes what is heard above ground
inline constexpr int RarePreFlagSfx = 90;
inline constexpr int CommonPreFlagSfx = 51;
inline constexpr int PostFlagFirstSfx = 52;

inline constexpr int DistinctZone = 2; // sounds different once the flag is set
inline constexpr int DistinctZoneSfx = 133;
inline constexpr int DistinctZonePairBase = 53;

constexpr int OneIn(bool isUnderground)
{
    return isUnderground ? UndergroundOneIn : AbovegroundOneIn;
}

/// Whether a sound comes now. The roll is from 0 to OneIn - 1.
constexpr bool Fires(int chanceRoll)
{
    return chanceRoll == 0;
}

/// In a silent place nothing is rolled either.
constexpr bool IsSilent(bool isUnderground, int chapter, int zone)
{
    return !isUnderground && (chapter == SilentChapter || zone == SilentZone);
}

/// The number of a sound. The rolls are below 100, below 2, and one of three from PostFlagFirstSfx on.
int PickAboveground(int zone, bool isMoodFlagSet, int percentRoll, int pairRoll, int rangeRoll);

constexpr int MaxIntensity(bool isUnderground)
{
    return isUnderground ? 59 : 63;
}

/// How loud a sound may be: lowest and highest, both possible.
constexpr std::pair<int, int> IntensityRange(bool isUnderground)
{
    return {MinIntensity, MaxIntensity(isUnderground)};
}

} // namespace Quillmere::AmbientSound
