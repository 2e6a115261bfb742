#pragma once

#include "game/records/Color.hpp"

#include <cstdint>

/// How light the old world is. 64 is full light; what is less moves all colours towards another one.
namespace Quillmere {

namespace DaylightLevel {

inline constexpr int Night = 15;
inline constexpr int Day = 64;

/// At a time of the game, with the light that nights have at least.
int WithFloor(std::int64_t ticks, int nightFloor);
inline int At(std::int64_t ticks)
{
    return WithFloor(ticks, Night);
}

} // namespace DaylightLevel

namespace LightSourceDecay {

/// The keys of the clock's timers for light.
enum class Source { Item, Wyrmlight, WickShine, Gloamveil };

/// Lights burn steadily and fade in their last minutes. One of them flickers.
int LevelFor(Source source, int minutesRemaining, int flickerBit);

} // namespace LightSourceDecay

namespace DynamicLighting {

/// Darkness and the light of lamps change the palette from here on. What is drawn with pens before it shines by night.
inline constexpr int FirstLitPen = 112;

enum class Tint { None, Candle, Gloamveil, ItemLight };

struct Lighting {
    DynamicLighting::Tint Tint{};
    int TintStrength = 0; // 64: none is left
    int Light = 64;

    bool AppliesTint() const { return Tint != DynamicLighting::Tint::None && TintStrength < 64; }

    bool operator==(const Lighting&) const = default;
};

/// The levels of the lights that burn.
struct Lights {
    int WickShine = 0;
    int Gloamveil = 0;
    int Item = 0;
};
Lighting Resolve(bool isUnderground, std::int64_t ticks, const Lights& lights);

/// The colours that the levels move towards, of 63 steps a channel.
struct Rgb {
    int Red = 0, Green = 0, Blue = 0;
};
inline constexpr Rgb Wyrmlight{10, 20, 23};
Rgb ColorOf(Tint tint);

} // namespace DynamicLighting

/// How far a level moves colours, from 0 to 1.
constexpr float BlendOf(int level)
{
    return level < 1 || level > 63 ? 0 : static_cast<float>(64 - level) / 64;
}

} // namespace Quillmere
