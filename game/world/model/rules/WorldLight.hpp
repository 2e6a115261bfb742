#pragma once

#include <cstdint>

/// How light the old world is. 64 is full light; what is less moves all colours towards another one.
namespace Quillmere {

namespace DaylightLevel {

inline constexpr int Night = 15;
inline constexpr int Day = 64;

/// The level at a time of the game. Nights have at least the floor.
int WithFloor(std::int64_t ticks, int nightFloor);
inline int At(std::int64_t ticks)
{
    return WithFloor(ticks, Night);
}
inline bool IsFullDaylight(std::int64_t ticks)
{
    return At(ticks) == Day;
}
inline bool IsFullNight(std::int64_t ticks)
{
    return At(ticks) == Night;
}

} // namespace DaylightLevel

namespace LightSourceDecay {

/// The keys of the clock's timers for light.
enum class Source { Item, Wyrmlight, WickShine, Gloamveil };

/// Lights burn steadily and fade in their last minutes. Wyrmlight flickers.
int LevelFor(Source source, int minutesRemaining, int flickerBit);
/// A torch or a lamp has burnt down when its time is over.
constexpr bool SpendsItemChargesAt(Source source, std::int64_t remaining)
{
    return source == Source::Item && remaining == 0;
}

} // namespace LightSourceDecay

namespace DynamicLighting {

/// Which part of the palette darkness and lamps change: what is drawn with the pens before it shines by night.
enum class Mode { Off, Zone, Extended };
constexpr bool ModeLights(Mode mode)
{
    return mode != Mode::Off;
}
constexpr bool FrameIsLit(bool isPalettePending, Mode mode)
{
    return isPalettePending && ModeLights(mode);
}
constexpr int FirstLitEntry(Mode mode)
{
    return mode == Mode::Extended ? 16 : 112;
}

enum class Tint { None, Candle, Gloamveil, ItemLight };

struct Lighting {
    DynamicLighting::Tint Tint{};
    int TintStrength = 0; // 64: none is left
    int Light = 64;
    int FirstLitEntry = DynamicLighting::FirstLitEntry(Mode::Zone);

    bool AppliesTint() const { return Tint != DynamicLighting::Tint::None && TintStrength < 64; }

    bool operator==(const Lighting&) const = default;
};

/// The levels of the lights that burn.
struct Lights {
    int WickShine = 0;
    int Gloamveil = 0;
    int Item = 0;
};
Lighting Resolve(bool isUnderground, Mode mode, std::int64_t ticks, const Lights& lights);

/// The colours that the levels move towards, of 63 steps a channel.
struct Rgb {
    int Red = 0, Green = 0, Blue = 0;
};
inline constexpr Rgb Wyrmlight{10, 20, 23};
Rgb ColorOf(Tint tint);

} // namespace DynamicLighting

/// How a level moves colours towards another one.
namespace PaletteBlend {

constexpr int Scale = 64;

/// In 64ths.
constexpr int EffectOf(int level)
{
    return Scale - level;
}
/// Whether a level changes no colour.
constexpr bool IsPassThrough(int level)
{
    return level < 1 || level >= Scale;
}
/// A channel of the old palette.
constexpr int Channel(int source, int target, int level)
{
    return IsPassThrough(level) ? source : source + (target - source) * EffectOf(level) / Scale;
}
/// The share of the way, from 0 to 1.
constexpr float ShareOf(int level)
{
    return IsPassThrough(level) ? 0 : static_cast<float>(EffectOf(level)) / Scale;
}

} // namespace PaletteBlend

} // namespace Quillmere
