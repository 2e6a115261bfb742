/*
 * Draws small pictures texel by texel and turns them into larger images. Callers set a light for
 * each place, Paint turns it into one of a material's few tones, Outline inks the edge of what is
 * painted, and Enlarged comes last and makes the image. Hills and Facing supply the light: random
 * relief, and the direction in which a surface is turned.
 */
#include "tools/art/Plate.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"

namespace Quillmere::Tools::Art {

using Sample::Among;
using Sample::Smooth;
using Sample::Speckle;

namespace {
Pixel ColorOf(std::uint32_t color)
{
    return {static_cast<std::uint8_t>(color >> 16), static_cast<std::uint8_t>(color >> 8),
            static_cast<std::uint8_t>(color), 255};
}

Pixel Mixed(Pixel a, Pixel b, double share)
{
    const auto mix = [&](int from, int to) { return RoundEven<std::uint8_t>(std::lerp(from, to, share)); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), 255};
}
} // namespace

Plate::Plate(int width, int height)
    : _width(width), _height(height), _texels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height))
{
}

Pixel Plate::At(int x, int y) const
{
    // Outside places read like texels that nobody has painted, so Outline can look past the edges.
    const bool isInside = x >= 0 && y >= 0 && x < _width && y < _height;
    return isInside ? _texels[y * _width + x] : Pixel{};
}

void Plate::Set(int x, int y, Pixel pixel)
{
    if (x >= 0 && y >= 0 && x < _width && y < _height)
        _texels[y * _width + x] = pixel;
}

void Plate::Set(int x, int y, std::uint32_t color)
{
    Set(x, y, ColorOf(color));
}

void Plate::Paint(int x, int y, const Material& material, double light)
{
    constexpr double contrast = 1.7;
    const int last = material.steps - 1;
    const double place = std::clamp(light, 0.0, 1.0) * last;
    const int below = Floor(place);
    // The contrast narrows the mixing of neighbouring tones: a fraction of place below about 0.21
    // gives Among a share under 0, one above 0.79 a share over 1. At light 1, below is already the
    // last step, hence the limit.
    const int step = std::min(below + Among((place - below - 0.5) * contrast + 0.5, x, y), last);
    // Needs a material of at least two steps, as last divides. With 7 steps, step 3 gives 1, which
    // is exactly the middle colour.
    const double share = static_cast<double>(step) / last * 2;
    Set(x, y,
        share < 1 ? Mixed(ColorOf(material.dark), ColorOf(material.middle), share)
                  : Mixed(ColorOf(material.middle), ColorOf(material.light), share - 1));
}

void Plate::Each(const std::function<void(int, int)>& paint)
{
    for (int y = 0; y < _height; y++)
        for (int x = 0; x < _width; x++)
            paint(x, y);
}

void Plate::Outline()
{
    // The copy keeps new ink from counting as painted; without it the ink would spread to the
    // right and downwards.
    const Plate before = *this;
    Each([&](int x, int y) {
        const auto isPainted = [&](int column, int row) { return before.At(column, row).a > 0; };
        if (!isPainted(x, y) &&
            (isPainted(x - 1, y) || isPainted(x + 1, y) || isPainted(x, y - 1) || isPainted(x, y + 1)))
            Set(x, y, Ink);
    });
}

Image Plate::Enlarged(int by) const
{
    Image image{_width * by, _height * by, {}};
    for (int y = image.height - 1; y >= 0; y--) { // images count from the bottom
        for (int x = 0; x < image.width; x++)
            image.pixels.push_back(At(x / by, y / by));
    }
    return image;
}

double Hills(double x, double y, int across, int down, int seed, int octaves)
{
    double sum = 0, most = 0, part = 0.5;
    for (int i = 0; i < octaves; i++, part /= 2) {
        const int column = Floor(x), row = Floor(y);
        // The grid doubles with each octave, as x and y do, so all octaves repeat together: 12
        // units across become 24 cells in the second. FloorMod lets negative places wrap too.
        const auto corner = [&](int right, int below) {
            return Speckle(FloorMod(column + right, across << i), FloorMod(row + below, down << i), seed + i);
        };
        const double u = Smooth(0, 1, x - column), v = Smooth(0, 1, y - row);
        sum += part * std::lerp(std::lerp(corner(0, 0), corner(1, 0), u), std::lerp(corner(0, 1), corner(1, 1), u), v);
        most += part;
        x *= 2;
        y *= 2;
    }
    return sum / most;
}

double Facing(double x, double y)
{
    // Expects a direction of length 1 for the full range, which is then about -0.97 to 0.97.
    // Straight up, (0, -1), gives 0.8.
    return -(x * 0.55 + y * 0.8);
}

} // namespace Quillmere::Tools::Art
