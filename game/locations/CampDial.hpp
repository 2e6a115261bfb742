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
// Indices in EncampData::NeedleEntries
inline constexpr int ShadowApexEntry = 0;
inline constexpr int ShadowPivotEntry = 1;
inline constexpr int ShadowArcFirstEntry = 3;

inline constexpr int ShadowPen = 0;
inline constexpr int ShadowFirstHour = 6;
inline constexpr int ShadowLastHour = 18;

constexpr int HourFor(int stone) // unused
{
    return stone;
}
/// The time of day at which a stone's hour begins, in ticks. Unused.
constexpr int TargetTicksFor(int stone)
{
    return stone * GameTime::UnitsPerHour;
}

/// The number of a stone's icon. All arguments but the first can be -1, for none.
int IconFor(int stone, int markedHour, int highlightedStone, int spanStartHour, int spanEndHour, int targetHour);
/// The span includes both ends, and may go past midnight.
bool InSpan(int stone, int spanStartHour, int spanEndHour);
/// The index in EncampData::NeedleEntries where the shadow ends; -1 at night and in the half hour from noon.
int ShadowArcPointFor(int ticksOfDay);

} // namespace EncampDial

/// Which colours the camp's picture takes in the shadow of the dial's needle.
namespace EncampShadow {

inline constexpr int RemappedEntries = 112; // the rest of the palette stays as it is
inline constexpr int Darkening = 10;
inline constexpr int VgaChannelMax = 63;

struct Rgb {
    int Red = 0;
    int Green = 0;
    int Blue = 0;
};

constexpr int DarkeningFor(int channelMax)
{
    return channelMax * Darkening / VgaChannelMax;
}
/// The palette entry that comes nearest to the darkened colour of `entry`. The first one wins a tie.
int ShadedEntry(std::span<const Rgb> palette, int entry, int darkening);
/// `ShadedEntry` for each entry of the palette.
std::array<int, 256> Table(std::span<const Rgb> palette, int darkening);

} // namespace EncampShadow

/// Notices when the button is pressed and let go on the same stone of the dial.
class EncampStoneLatch {
public:
    /// To be called when the button is pressed and when it is let go. Returns the stone that was clicked, else -1.
    int Frame(int hoverStone, bool held);
    void Clear() { _stone = -1; }

private:
    int _stone = -1;
};

} // namespace Quillmere
