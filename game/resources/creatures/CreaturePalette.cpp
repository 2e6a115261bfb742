/*
 * Paints a fixed table of 256 colours from a list of ramps. The array starts out filled with
 * magenta, then each ramp overwrites the entries in its range with a blend of its two colours. The
 * painting happens on the first request, and later requests get a reference to the same constant
 * array.
 */
#include "game/resources/creatures/CreaturePalette.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

namespace {
/// Palette entries that blend from one colour to another.
struct Ramp {
    // Both ends are inclusive and must lie within 0 to 255, because Paint uses them as array
    // indices without a check.
    int first, last;
    Color from, to;
};

constexpr Color Rgb(std::uint8_t r, std::uint8_t g, std::uint8_t b)
{
    return Color::FromRgb(r, g, b);
}

// The ranges ascend and don't overlap. If two did, the later row would win.
constexpr Ramp Ramps[] = {
    {0, 0, Rgb(0, 0, 0), Rgb(0, 0, 0)},
    {16, 17, Rgb(52, 36, 24), Rgb(74, 53, 35)}, // leather
    {39, 39, Rgb(246, 232, 194), Rgb(246, 232, 194)},
    {112, 119, Rgb(69, 134, 166), Rgb(196, 212, 214)}, // water
    {120, 123, Rgb(22, 42, 24), Rgb(56, 93, 39)},      // leaves
    {124, 127, Rgb(73, 113, 47), Rgb(142, 176, 76)},
    {128, 128, Rgb(48, 28, 80), Rgb(48, 28, 80)}, // magic
    {129, 137, Rgb(166, 98, 208), Rgb(250, 234, 252)},
    {138, 143, Rgb(190, 232, 232), Rgb(84, 152, 182)}, // crystals
    {144, 151, Rgb(212, 214, 196), Rgb(44, 50, 44)},   // mossy stone
    {152, 159, Rgb(74, 56, 50), Rgb(226, 222, 208)},   // linen
    {160, 167, Rgb(255, 156, 92), Rgb(86, 28, 16)},    // embers
    {168, 175, Rgb(28, 20, 40), Rgb(254, 250, 230)},   // bone
    {176, 183, Rgb(22, 24, 34), Rgb(176, 180, 196)},   // slate, outlines
    {184, 191, Rgb(46, 30, 20), Rgb(186, 148, 108)},   // earth
    {192, 199, Rgb(92, 66, 44), Rgb(238, 214, 168)},   // sand, skin
    {200, 207, Rgb(150, 232, 206), Rgb(20, 60, 62)},   // newts
    {208, 211, Rgb(255, 248, 170), Rgb(252, 171, 55)}, // fire
    {212, 215, Rgb(243, 140, 33), Rgb(186, 34, 14)},
    {216, 223, Rgb(150, 176, 220), Rgb(14, 18, 44)},    // night
    {224, 231, Rgb(44, 66, 32), Rgb(148, 170, 90)},     // grass
    {232, 239, Rgb(255, 255, 255), Rgb(40, 84, 214)},   // sparks
    {240, 246, Rgb(120, 126, 134), Rgb(248, 250, 252)}, // clouds
    {247, 255, Rgb(128, 150, 104), Rgb(69, 101, 97)},   // hills
};

std::array<Color, 256> Paint()
{
    std::array<Color, 256> colors;
    colors.fill(Rgb(255, 0, 255));
    for (const auto& [first, last, from, to] : Ramps) {
        for (int pen = first; pen <= last; pen++) {
            // The share runs from 0 at the first entry to 1 at the last, so both end colours are
            // met exactly. A ramp of one entry takes 0, since the division would be zero by zero.
            // Entry 113 of the ramp 112 to 119 has a share of 1/7, so its red is 69 + 127/7,
            // rounded to 87.
            const double share = first == last ? 0 : static_cast<double>(pen - first) / (last - first);
            const auto mix = [share](int a, int b) { return RoundEven<std::uint8_t>(a + (b - a) * share); };
            colors[pen] = Rgb(mix(from.R, to.R), mix(from.G, to.G), mix(from.B, to.B));
        }
    }
    return colors;
}
} // namespace

const std::array<Color, 256>& CreaturePalette::Colors()
{
    static const std::array<Color, 256> colors = Paint();
    return colors;
}

} // namespace Quillmere
