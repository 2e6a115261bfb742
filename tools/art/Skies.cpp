/*
 * Makes the sky's pictures from noise: two cloud textures that can be tiled and three moons.
 * Clouds samples a density function over the unit square and keeps only the order of the values,
 * so Heap and Veil may return numbers in any range. Disc scatters craters with a seeded generator,
 * then works out the light of each pixel and mixes two colours by it. All of it depends only on
 * the sizes, seeds and colours given in the code, and changing a seed gives another picture.
 */
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "sample/art/Tone.hpp"
#include "tools/art/Pictures.hpp"

#include <numeric>

namespace Quillmere::Tools::Art {

using Sample::Smooth;

namespace {

/// Puts the density of clouds into red. Each density covers as much of the picture as any other: so a third of the sky
/// is clouded when the threshold is a third. The picture can be tiled.
template <class Density>
Image Clouds(int size, Density density)
{
    std::vector<double> dense;
    // Places run from 0 up to, but not including, 1, so the last column meets the first one of the
    // next tile without a doubled seam.
    for (int i = 0; i < size * size; i++)
        dense.push_back(density(i % size / double(size), i / size / double(size)));
    std::vector<int> order(dense.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::sort(order, {}, [&](int i) { return dense[i]; });
    Image image{size, size, std::vector<Pixel>(dense.size())};
    for (std::size_t rank = 0; rank < order.size(); rank++) {
        // With 512 by 512 pixels there are 262144 ranks, so each of the 256 values goes to exactly
        // 1024 pixels. The highest rank gives 255 and can't overflow the byte.
        const auto byte = static_cast<std::uint8_t>(rank * 256 / order.size());
        image.pixels[order[rank]] = {byte, byte, byte, 255};
    }
    return image;
}

/// Clouds with round heads and flat bases.
double Heap(double x, double y)
{
    constexpr int across = 6;
    const double u = x * across, v = y * across;
    // The bends have the same period as the noise they distort, so the result can still be tiled.
    // They shift a place by at most 0.45 units.
    const double bendX = Hills(u, v, across, across, 3, 3) - 0.5, bendY = Hills(u, v, across, across, 7, 3) - 0.5;
    const double heap = Hills(u + bendX * 0.9, v + bendY * 0.9, across, across, 11, 3);
    // Nothing is taken away where this noise crosses its middle, and up to 0.14 at its extremes,
    // which gives the heap its rounded lumps.
    const double heads = std::abs(Hills(u * 4 + bendX * 2, v * 4 + bendY * 2, across * 4, across * 4, 13, 4) - 0.5);
    return heap - heads * 0.28;
}

/// Clouds like long combed threads.
double Veil(double x, double y)
{
    // Three units across the width but ten down the height stretch the noise sideways into
    // threads.
    constexpr int along = 3, across = 10;
    const double bend = Hills(x * 4, y * 4, 4, 4, 17, 2) - 0.5;
    const double threads = Hills(x * along + bend, y * across + bend * 3, along, across, 19, 5);
    return threads + (Hills(x * 3, y * 3, 3, 3, 23, 2) - 0.5) * 0.9;
}

struct Moon {
    int size, seed, craters;
    // Both are 0xrrggbb. The light of a pixel, from 0 to 1, mixes from the first to the second.
    std::uint32_t dark, light;
};

/// A full moon with dark plains and craters.
Image Disc(const Moon& moon)
{
    struct Crater {
        double x, y, radius;
    };
    std::vector<Crater> craters;
    Random random(static_cast<std::uint64_t>(moon.seed));
    const auto next = [&] { return random.NextReal(); };
    for (int i = 0; i < moon.craters; i++) {
        // The cube makes small craters common: 0.5 gives a radius of 0.0475, while the largest is
        // 0.17. The root spreads the centres evenly over the disc instead of crowding them in the
        // middle. The order of the draws matters, since another order gives other craters.
        const double radius = 0.03 + 0.14 * std::pow(next(), 3), far = std::sqrt(next()) * 0.92, turn = next() * 6.2832;
        craters.push_back({std::cos(turn) * far, std::sin(turn) * far, radius});
    }
    Image image{moon.size, moon.size, {}};
    // The whole square is filled and opaque, corners included; no round edge is cut here.
    for (int i = 0; i < moon.size * moon.size; i++) {
        const double x = (i % moon.size + 0.5) / moon.size * 2 - 1, y = (i / moon.size + 0.5) / moon.size * 2 - 1;
        const double plains = Smooth(0.5, 0.62, Hills(x * 1.7 + 9, y * 1.7 + 9, 99, 99, moon.seed, 5));
        double light = 0.86 - plains * 0.42 + (Hills(x * 9 + 20, y * 9 + 20, 99, 99, moon.seed + 1, 3) - 0.5) * 0.2;
        for (const Crater& crater : craters) {
            const double u = x - crater.x, v = y - crater.y, far = std::hypot(u, v) / crater.radius;
            // Distance counts in radii: the floor is up to 0.14 darker, the rim at 1 is 0.16
            // brighter and fades out at 1.3. Overlapping craters add up, so the light is clamped
            // after the loop.
            if (far < 1.3)
                light += Smooth(0.75, 1, far) * Smooth(1.3, 1, far) * 0.16 - Smooth(1, 0.7, far) * 0.14;
        }
        light = std::clamp(light, 0.0, 1.0);
        const auto channel = [&](int shift) {
            return RoundEven<std::uint8_t>(
                std::lerp(double(moon.dark >> shift & 255), double(moon.light >> shift & 255), light));
        };
        image.pixels.push_back({channel(16), channel(8), channel(0), 255});
    }
    return image;
}

} // namespace

std::vector<Picture> Skies()
{
    return {
        {"clouds_cumulus", Clouds(512, Heap)},
        {"clouds_cirrus", Clouds(512, Veil)},
        {"moon_large", Disc({.size = 256, .seed = 31, .craters = 60, .dark = 0x4a4e5c, .light = 0xf2f0e4})},
        {"moon_middle", Disc({.size = 128, .seed = 47, .craters = 26, .dark = 0x6a3c2c, .light = 0xf0c8a0})},
        {"moon_small", Disc({.size = 64, .seed = 59, .craters = 9, .dark = 0x34505c, .light = 0xcfeaec})},
    };
}

} // namespace Quillmere::Tools::Art
