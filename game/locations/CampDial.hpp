#pragma once

#include "game/records/state/GameTime.hpp"

#include <array>
#include <span>
#include <string_view>

/// The sundial of camps and inns: a stone for each hour, and the shadow that the needle throws.
namespace Quillmere {

namespace EncampDial {

inline constexpr int Stones = 24;
inline constexpr int StoneHelpDialog = 240;
inline constexpr std::string_view StoneIconSet = "ENCAMP.BMX";
inline constexpr int StoneIconPlain = 1;
inline constexpr int StoneIconHovered = 2;
inline constexpr int StoneIconMarked = 3;
// Of EncampData::NeedleEntries
inline constexpr int ShadowApexEntry = 0;
inline constexpr int ShadowPivotEntry = 1;
inline constexpr int ShadowArcFirstEntry = 3;
inline constexpr int ShadowPen = 0;
inline constexpr int ShadowFirstHour = 6;
inline constexpr int ShadowLastHour = 18;

constexpr int HourFor(int stone)
{
    return stone;
}
/// The time of day at which a stone's hour begins, in ticks.
constexpr int TargetTicksFor(int stone)
{
    return stone * GameTime::UnitsPerHour;
}

/// A stone's icon while hours are marked. -1 stands for no stone and no hour.
int IconFor(int stone, int markedHour, int highlightedStone, int spanStartHour, int spanEndHour, int targetHour);
/// Whether the hour lies in the span, which may go past midnight.
bool InSpan(int stone, int spanStartHour, int spanEndHour);
/// The needle entry where the shadow ends; -1 at night and at noon.
int ShadowArcPointFor(int ticksOfDay);

} // namespace EncampDial

/// The dial's colours in its shadow.
namespace EncampShadow {

inline constexpr int RemappedEntries = 112; // the rest of the palette stays as it is
inline constexpr int Darkening = 10;
inline constexpr int VgaChannelMax = 63;

struct Rgb {
    int Red = 0;
    int Green = 0;
    int Blue = 0;
};

/// The darkening for a palette whose channels go up to `channelMax`.
constexpr int DarkeningFor(int channelMax)
{
    return channelMax * Darkening / VgaChannelMax;
}
/// The pen whose colour comes nearest to the entry's darkened one; the first of equals.
int ShadedEntry(std::span<const Rgb> palette, int entry, int darkening);
/// The pen in the shadow for every pen of the palette.
std::array<int, 256> Table(std::span<const Rgb> palette, int darkening);

} // namespace EncampShadow

/// The stone that is being pressed: the one under the pointer while the button is held.
class EncampStoneLatch {
public:
    /// To be called once a frame. Gives the stone on which the button was let go, else -1.
    int Frame(int hoverStone, bool held);
    void Clear() { _stone = -1; }

private:
    int _stone = -1;
};

} // namespace Quillmere
