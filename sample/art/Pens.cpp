#include "sample/art/Pens.hpp"

#include "engine/base/Numbers.hpp"

#include <numbers>

namespace Quillmere::Sample {

namespace {

/// The value of a channel after a file has kept six bits of it.
std::uint8_t Kept(int channel)
{
    const int level = std::clamp(channel, 0, 255) >> 2;
    return static_cast<std::uint8_t>(level << 2 | level >> 4);
}

constexpr Color Mix(Color a, Color b, double share)
{
    const auto mix = [share](int from, int to) { return static_cast<std::uint8_t>(from + (to - from) * share); };
    return Color::FromRgb(mix(a.R, b.R), mix(a.G, b.G), mix(a.B, b.B));
}

/// Neighbouring pens that run from a first colour to a last, through one in the middle.
struct Row {
    int first = 0;
    int last = 0;
    Color begin, middle, end;
};

constexpr Row Straight(int first, int last, Color begin, Color end)
{
    return {first, last, begin, Mix(begin, end, 0.5), end};
}

constexpr Color Rgb(std::uint8_t r, std::uint8_t g, std::uint8_t b)
{
    return Color::FromRgb(r, g, b);
}

constexpr Color Text[] = {
    Rgb(0, 0, 0),       Rgb(52, 32, 22),  Rgb(108, 76, 40),   Rgb(158, 120, 68), // ink, shadow, rules
    Rgb(32, 20, 16),    Rgb(140, 26, 20), Rgb(96, 66, 38),    Rgb(96, 92, 96),  // panel shadow, red ink, outline, greys
    Rgb(150, 146, 148), Rgb(60, 92, 60),  Rgb(255, 252, 247), Rgb(134, 50, 28), // green, cream, rust
    Rgb(214, 160, 44),  Rgb(70, 110, 66), Rgb(64, 96, 140),   Rgb(222, 178, 92), // gold, green, blue, brass
};

constexpr Row Rows[] = {
    Straight(16, 23, Rgb(52, 36, 24), Rgb(206, 158, 100)),               // wood, leather
    {24, 31, Rgb(18, 18, 26), Rgb(104, 112, 128), Rgb(230, 234, 240)},   // iron
    Straight(32, 39, Rgb(104, 76, 46), Rgb(246, 232, 194)),              // parchment
    {40, 47, Rgb(92, 20, 8), Rgb(236, 120, 28), Rgb(255, 250, 214)},     // flames
    {48, 55, Rgb(70, 38, 26), Rgb(176, 110, 76), Rgb(252, 214, 176)},    // skin
    {56, 63, Rgb(38, 22, 14), Rgb(120, 70, 34), Rgb(220, 184, 120)},     // hair
    Straight(64, 71, Rgb(186, 206, 232), Rgb(24, 34, 74)),               // cloth: blue,
    Straight(72, 79, Rgb(24, 44, 30), Rgb(156, 196, 112)),               // green,
    Straight(80, 87, Rgb(66, 14, 16), Rgb(232, 116, 92)),                // red,
    Straight(88, 95, Rgb(46, 26, 58), Rgb(200, 160, 208)),               // plum,
    Straight(96, 103, Rgb(110, 74, 20), Rgb(252, 228, 132)),             // straw
    Straight(112, 119, Rgb(69, 134, 166), Rgb(196, 212, 214)),           // water, glass
    {120, 127, Rgb(22, 42, 24), Rgb(62, 102, 42), Rgb(142, 176, 76)},    // leaves
    Straight(129, 137, Rgb(166, 98, 208), Rgb(250, 234, 252)),           // magic, and harm: each can be read on grass
    Straight(138, 142, Rgb(190, 232, 232), Rgb(105, 168, 192)),          // misses, marked cells
    Straight(144, 151, Rgb(212, 214, 196), Rgb(44, 50, 44)),             // mossy stone
    Straight(152, 159, Rgb(74, 56, 50), Rgb(226, 222, 208)),             // linen
    Straight(160, 167, Rgb(255, 156, 92), Rgb(86, 28, 16)),              // embers
    Straight(176, 183, Rgb(22, 24, 34), Rgb(176, 180, 196)),             // slate
    Straight(184, 191, Rgb(46, 30, 20), Rgb(186, 148, 108)),             // earth
    Straight(192, 199, Rgb(92, 66, 44), Rgb(238, 214, 168)),             // sand
    Straight(200, 207, Rgb(150, 232, 206), Rgb(20, 60, 62)),             // newts
    {208, 215, Rgb(255, 248, 170), Rgb(252, 158, 36), Rgb(186, 34, 14)}, // walls of fire
    Straight(216, 223, Rgb(150, 176, 220), Rgb(14, 18, 44)),             // sky
    Straight(224, 231, Rgb(44, 66, 32), Rgb(148, 170, 90)),              // far grass
    Straight(232, 239, Rgb(255, 255, 255), Rgb(40, 84, 214)),            // sparks
    Straight(240, 246, Rgb(120, 126, 134), Rgb(248, 250, 252)),          // clouds
    Straight(247, 255, Rgb(128, 150, 104), Rgb(69, 101, 97)),            // far hills
};

constexpr std::pair<int, Color> Single[] = {
    {128, Rgb(48, 28, 80)},  // the shadows of magic
    {143, Rgb(52, 60, 108)}, // behind letters that tell of a change
    {105, Rgb(226, 58, 34)},  {106, Rgb(0, 0, 0)},       {107, Rgb(176, 34, 24)},   {108, Rgb(212, 76, 34)},
    {109, Rgb(238, 124, 44)}, {110, Rgb(252, 176, 76)},  {111, Rgb(232, 255, 130)}, // warnings, pulses, marks
    {168, Rgb(28, 20, 40)},   {169, Rgb(86, 78, 74)},    {170, Rgb(46, 40, 40)},    {171, Rgb(128, 118, 106)},
    {172, Rgb(104, 94, 88)},  {173, Rgb(160, 148, 130)}, {174, Rgb(234, 218, 178)}, {175, Rgb(254, 250, 230)}, // panels
};

// Ground, road, path, pale water, deep water, dirt, two falls, two horizons.
constexpr Color Valley[] = {
    Rgb(84, 112, 52), Rgb(168, 140, 96),  Rgb(140, 112, 76),  Rgb(132, 188, 220), Rgb(48, 96, 140),
    Rgb(108, 80, 56), Rgb(190, 220, 232), Rgb(150, 196, 216), Rgb(112, 140, 140), Rgb(96, 124, 110),
};
constexpr Color Mine[] = {
    Rgb(84, 86, 98), Rgb(132, 130, 136), Rgb(112, 108, 112), Rgb(128, 172, 180), Rgb(40, 72, 84),
    Rgb(74, 68, 70), Rgb(172, 204, 208), Rgb(136, 176, 184), Rgb(60, 62, 74),    Rgb(48, 50, 62),
};

void Put(Palette& palette, int pen, Color color)
{
    palette[pen] = Color::FromRgb(Kept(color.R), Kept(color.G), Kept(color.B));
}

} // namespace

Palette MakePalette(Color signature)
{
    Palette palette;
    for (int pen = 0; pen < 16; pen++)
        Put(palette, pen, Text[pen]);
    for (const auto& row : Rows) {
        for (int pen = row.first; pen <= row.last; pen++) {
            const double share = 2.0 * (pen - row.first) / (row.last - row.first);
            Put(palette, pen, share < 1 ? Mix(row.begin, row.middle, share) : Mix(row.middle, row.end, share - 1));
        }
    }
    for (const auto& [pen, color] : Single)
        Put(palette, pen, color);
    Put(palette, Pens::Signature, signature);
    return palette;
}

Palette MakeZonePalette(Color signature, ZoneGround ground)
{
    Palette palette = MakePalette(signature);
    const std::span<const Color> colors = ground == ZoneGround::Valley ? std::span(Valley) : std::span(Mine);
    for (std::size_t pen = 0; pen < colors.size(); pen++)
        Put(palette, static_cast<int>(pen), colors[pen]);
    if (ground == ZoneGround::Valley)
        Put(palette, Pens::ValleySky, Rgb(101, 138, 186));
    return palette;
}

Palette MakeLivingPalette(Color signature)
{
    Palette palette = MakePalette(signature);
    const int count = Pens::Flicker.Steps() + 1;
    for (int step = 0; step < count; step++) // from bright to dim and back, so that no step is seen when they turn
        Put(palette, Pens::Flicker.At(step),
            Mix(Rgb(255, 242, 172), Rgb(252, 200, 96), 0.5 + 0.5 * std::cos(2 * std::numbers::pi * step / count)));
    return palette;
}

Pen NearestPen(const Palette& palette, Color wanted, int first)
{
    int nearest = first;
    int least = std::numeric_limits<int>::max();
    for (int pen = first; pen < 256; pen++) {
        const Color& color = palette[pen];
        const int red = color.R - wanted.R, green = color.G - wanted.G, blue = color.B - wanted.B;
        const int distance = 2 * red * red + 4 * green * green + 3 * blue * blue; // weighted as eyes see colours
        if (distance < least) {
            least = distance;
            nearest = pen;
        }
    }
    return static_cast<Pen>(nearest);
}

} // namespace Quillmere::Sample
