#pragma once

#include <cstdint>

/// Light levels of the old world. Level 64 changes no colours. The lower the level, the nearer they come to black, or
/// to the tint of a spell or a lamp.
namespace Quillmere {

namespace DaylightLevel {

inline constexpr int Night = 15;
inline constexpr int Day = 64;

/// The level at a time of the game. It never falls below `nightFloor`.
int WithFloor(std::int64_t ticks, int nightFloor);
inline int At(std::int64_t ticks)
{
    return WithFloor(ticks, Night);
}
inline bool IsFullDaylight(std::int64_t ticks) // unused
{
    return At(ticks) == Day;
}
inline bool IsFullNight(std::int64_t ticks) // unused
{
    return At(ticks) == Night;
}

} // namespace DaylightLevel

namespace LightSourceDecay {

/// What gives the party light. The values are the keys of timers of TimerType::Light.
enum class Source { Item, Wyrmlight, WickShine, Gloamveil };

/// Lights burn steadily and fade in their last minutes. Wyrmlight flickers.
int LevelFor(Source source, int minutesRemaining, int flickerBit);
/// Whether a carried light, such as a torch, has burnt down.
constexpr bool SpendsItemChargesAt(Source source, std::int64_t remaining)
{
    return source == Source::Item && remaining == 0;
}

} // namespace LightSourceDecay

namespace DynamicLighting {

/// Which palette indices darkness and lamps change: none, those from 112 on, or those from 16 on. Lower ones shine at
/// night.
enum class Mode { Off, Zone, Extended };
constexpr bool ModeLights(Mode mode) // unused
{
    return mode != Mode::Off;
}
constexpr bool FrameIsLit(bool isPalettePending, Mode mode) // unused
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
    int TintStrength = 0; // a light level: the lower, the stronger the tint; 64 means none
    int Light = 64;
    int FirstLitEntry = DynamicLighting::FirstLitEntry(Mode::Zone);

    bool AppliesTint() const { return Tint != DynamicLighting::Tint::None && TintStrength < 64; }

    bool operator==(const Lighting&) const = default;
};

struct Lights {
    int WickShine = 0;
    int Gloamveil = 0;
    int Item = 0;
};
Lighting Resolve(bool isUnderground, Mode mode, std::int64_t ticks, const Lights& lights);

/// A tint. Channels go up to 63.
struct Rgb {
    int Red = 0, Green = 0, Blue = 0;
};
inline constexpr Rgb Wyrmlight{10, 20, 23};
Rgb ColorOf(Tint tint);

} // namespace DynamicLighting

/// How a light level mixes colours with black or a tint.
namespace PaletteBlend {

constexpr int Scale = 64;

/// The share of black or the tint in the mixture, in 64ths.
constexpr int EffectOf(int level)
{
    return Scale - level;
}
/// Whether a level leaves colours as they are. Only levels from 1 to 63 change them.
constexpr bool IsPassThrough(int level)
{
    return level < 1 || level >= Scale;
}
constexpr int Channel(int source, int target, int level) // unused
{
    return IsPassThrough(level) ? source : source + (target - source) * EffectOf(level) / Scale;
}
/// The share of black or the tint in the mixture, from 0 to 1.
constexpr float ShareOf(int level)
{
    return IsPassThrough(level) ? 0 : static_cast<float>(EffectOf(level)) / Scale;
}

} // namespace PaletteBlend

} // namespace Quillmere
