/*
 * Computes a small landscape from fixed numbers alone, so the same pixel gets the same colour each
 * time. Rows above the shore take their colour from a column and a height; rows below it look up a
 * mirrored height and darken the result. A change to the hills, moon or stars therefore shows in
 * the water too.
 */
#include "tools/dev/GalleryPicture.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere::Tools {

namespace {

constexpr int Width = 200, Height = 50, Shore = 17;
constexpr Pixel Sky[] = {{244, 162, 97, 255}, {214, 110, 92, 255}, {150, 78, 108, 255}, {92, 62, 112, 255},
                         {52, 48, 96, 255},   {28, 32, 66, 255},   {18, 22, 46, 255}}; // from the horizon up
constexpr Pixel Water{20, 28, 56, 255}, Moon{255, 240, 200, 255}, Star{230, 226, 240, 255}, Hill{16, 20, 36, 255},
    FarHill{34, 34, 66, 255};

/// A random number that depends on the place alone.
std::uint32_t Scatter(int x, int y)
{
    // Unsigned numbers wrap when the products overflow; with signed ones that would be undefined.
    std::uint32_t n = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u;
    n = (n ^ (n >> 13)) * 1274126177u;
    return n ^ (n >> 16);
}

// The two waves together stray at most 1.5 times `waves` from the middle, so the near hills end
// between 0.1 and 7.9.
bool IsBelow(int height, int x, float middle, float waves, float start, float pace)
{
    const float at = static_cast<float>(x) * pace;
    return static_cast<float>(height) <
           middle + waves * std::sin(at * 0.031f + start) + waves / 2 * std::sin(at * 0.083f + start * 2.1f);
}

/// The colour at a height above the horizon.
Pixel Above(int x, int height)
{
    if (IsBelow(height, x, 4, 2.6f, 1, 1.3f))
        return Hill;
    if (IsBelow(height, x, 8, 3.5f, 3.3f, 0.8f))
        return FarHill;
    if (std::hypot(static_cast<float>(x - 146), static_cast<float>(height - 19)) < 5.5f)
        return Moon;
    if (height > 12 && Scatter(x, height) % 61 == 0)
        return Star;
    // Two neighbouring colours mix in a pattern of four pixels.
    constexpr float pattern[2][2] = {{0.2f, 0.7f}, {0.95f, 0.45f}};
    const float band = static_cast<float>(height) * 0.21f;
    const int below = Truncate(band);
    // At height 12 the band is 2.52: even columns exceed 0.2 and take colour 3, odd ones stay
    // under 0.7 and keep colour 2.
    const bool isNext = band - static_cast<float>(below) > pattern[height % 2][x % 2];
    // Height 32 gives band 6.72, whose next colour would be 7, one past the end.
    return Sky[std::min<std::size_t>(static_cast<std::size_t>(below + isNext), std::size(Sky) - 1)];
}

/// The reflection in the water: upside down, darker, and broken by ripples.
Pixel Mirrored(int x, int depth)
{
    // The whole row shifts left, right or not at all, by 1 pixel at the shore and 3 from depth 12.
    const int ripple = (static_cast<int>(Scatter(depth, 7) % 3) - 1) * (1 + depth / 6);
    const Pixel above = Above(std::clamp(x + ripple, 0, Width - 1), depth * 19 / 10);
    const bool glints = Scatter(x / 5, depth) % 9 == 0;
    const auto mix = [&](int light, int water) {
        const int mixed = (light * 62 + water * 38) / 100;
        return static_cast<std::uint8_t>(std::min(255, glints ? mixed * 5 / 4 : mixed));
    };
    return {mix(above.r, Water.r), mix(above.g, Water.g), mix(above.b, Water.b), 255};
}

} // namespace

TexturePtr GalleryPicture()
{
    Image image{Width, Height, {}};
    for (int y = 0; y < Height; ++y) {
        for (int x = 0; x < Width; ++x)
            image.pixels.push_back(y < Shore ? Mirrored(x, Shore - 1 - y) : Above(x, y - Shore));
    }
    return std::make_shared<Texture>("gallery", std::move(image));
}

} // namespace Quillmere::Tools
