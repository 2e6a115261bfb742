/*
 * Turns light into pens by an ordered 4 by 4 pattern, and makes repeatable noise out of an integer
 * hash. Clouds adds up layers of Noise, and Noise blends the Speckle values of four corners with
 * weights from Smooth. No state is kept, so equal arguments give equal pictures.
 */
#include "sample/art/Tone.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere::Sample {

bool Among(double share, int x, int y)
{
    static constexpr int order[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};
    return share > (order[y & 3][x & 3] + 0.5) / 16;
}

Pen Tone(Ramp ramp, double light, int x, int y)
{
    // Close to a pen's own tone there is no pattern at all, so that surfaces stay calm.
    constexpr double contrast = 1.5;
    const double place = std::clamp(light, 0.0, 1.0) * ramp.Steps();
    const int step = Floor(place);
    // With 7 steps a light of 0.5 gives place 3.5: half of the places take pen 4, the others pen
    // 3. Up to a fraction of 0.1875 none moves up, above 0.8125 all do.
    const bool next = Among((place - step - 0.5) * contrast + 0.5, x, y);
    return ramp.At(std::min(step + next, ramp.Steps()));
}

double Speckle(int x, int y, int seed)
{
    std::uint32_t bits = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u +
                         static_cast<std::uint32_t>(seed) * 2246822519u;
    bits = (bits ^ bits >> 13) * 1274126177u;
    bits ^= bits >> 16;
    return (bits & 0xFFFF) / 65535.0;
}

double Noise(double x, double y, int seed, int wrap)
{
    const int column = Floor(x);
    const int row = Floor(y);
    const auto corner = [&](int i, int j) {
        const int across = wrap > 0 ? FloorMod(column + i, wrap) : column + i;
        return Speckle(across, row + j, seed);
    };
    const double u = Smooth(0, 1, x - column);
    const double v = Smooth(0, 1, y - row);
    return std::lerp(std::lerp(corner(0, 0), corner(1, 0), u), std::lerp(corner(0, 1), corner(1, 1), u), v);
}

double Clouds(double x, double y, int seed, int octaves, int wrap)
{
    double sum = 0;
    double most = 0;
    double part = 0.5;
    for (int i = 0; i < octaves; i++, part /= 2) {
        // The width doubles along with x, so each layer repeats at the same place; 0 stays 0, for
        // no repeat.
        sum += part * Noise(x, y, seed + i, wrap << i);
        most += part;
        x *= 2;
        y *= 2;
    }
    return sum / most;
}

double Smooth(double from, double to, double value)
{
    const double t = std::clamp((value - from) / (to - from), 0.0, 1.0);
    return t * t * (3 - 2 * t);
}

} // namespace Quillmere::Sample
