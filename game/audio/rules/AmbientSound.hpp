#pragma once

#include <utility>

/// Drips, birds and wind that are heard by chance. The caller rolls the dice.
namespace Quillmere::AmbientSound {

inline constexpr int AbovegroundOneIn = 110;
inline constexpr int UndergroundOneIn = 180;
inline constexpr int SilentChapter = 8;
inline constexpr int SilentZone = 6;
inline constexpr int MinIntensity = 10;
inline constexpr int FullIntensity = 127; // of other sounds

// The old game's numbers, named after what the made-up copy has there.
inline constexpr int Drips = 3; // underground
inline constexpr int Crickets = 51;
inline constexpr int Birds = 52;
inline constexpr int Wind = 53;
inline constexpr int Hawk = 54;
inline constexpr int Owl = 90;
inline constexpr int Frogs = 133;
inline constexpr int ZoneWithFrogs = 2;

constexpr int OneIn(bool isUnderground)
{
    return isUnderground ? UndergroundOneIn : AbovegroundOneIn;
}

/// Whether a sound comes now. The roll is from 0 to OneIn - 1.
constexpr bool Fires(int chanceRoll)
{
    return chanceRoll == 0;
}

/// Whether no sound ever comes here. The caller then rolls no dice.
constexpr bool IsSilent(bool isUnderground, int chapter, int zone)
{
    return !isUnderground && (chapter == SilentChapter || zone == SilentZone);
}

/// Returns a sound's number. `percentRoll` is from 0 to 99, `pairRoll` 0 or 1. `rangeRoll` is itself a sound's number:
/// Birds, Wind or Hawk.
int PickAboveground(int zone, bool isDay, int percentRoll, int pairRoll, int rangeRoll);

constexpr int MaxIntensity(bool isUnderground)
{
    return isUnderground ? 59 : 63;
}

/// The lowest and the highest intensity that can be rolled for a sound: how loud it is.
constexpr std::pair<int, int> IntensityRange(bool isUnderground)
{
    return {MinIntensity, MaxIntensity(isUnderground)};
}

} // namespace Quillmere::AmbientSound
