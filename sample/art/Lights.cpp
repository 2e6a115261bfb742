#include "sample/art/Lights.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"

namespace Quillmere::Sample {

namespace {

using Light = std::array<double, 3>; // red, green and blue, from 0 to 1

/// Two pens between which a colour lies, and how much of the second it takes.
struct Mixture {
    Pen pen = 0, other = 0;
    double share = 0;
};

/// Uses only pens that keep their colours, also while a portrait is shown.
Mixture Mix(Color wanted)
{
    static const Palette palette = [] {
        Palette steady = MakePalette({});
        for (int step = 0; step <= Pens::Flicker.Steps(); step++)
            steady[Pens::Flicker.At(step)] = steady[Pens::Water.dark];
        return steady;
    }();
    const Pen pen = NearestPen(palette, wanted, Pens::Water.dark);
    const Color near = palette[pen];
    const auto beyond = [](int part, int nearPart) {
        return static_cast<std::uint8_t>(std::clamp(2 * part - nearPart, 0, 255));
    };
    const Pen other = NearestPen(
        palette, Color::FromRgb(beyond(wanted.R, near.R), beyond(wanted.G, near.G), beyond(wanted.B, near.B)),
        Pens::Water.dark);
    const Color far = palette[other];
    const double red = far.R - near.R, green = far.G - near.G, blue = far.B - near.B;
    const double length = red * red + green * green + blue * blue;
    const double along = red * (wanted.R - near.R) + green * (wanted.G - near.G) + blue * (wanted.B - near.B);
    constexpr double speckled = 56; // between colours further apart one sees each pixel
    return {pen, other, length > 0 && length < speckled * speckled ? along / length : 0};
}

/// Paints an area anew: `lit` gives each pixel's light from the one that it has. What is clear stays clear.
void Relight(Picture& picture, Area area, const std::function<Light(const Light&, int x, int y)>& lit)
{
    static const Palette palette = MakePalette({});
    std::map<std::array<int, 3>, Mixture> known;
    for (int y = std::max(0, area.y); y < std::min(area.Bottom(), picture.height); y++) {
        for (int x = std::max(0, area.x); x < std::min(area.Right(), picture.width); x++) {
            const Pen pen = picture.At(x, y);
            if (pen == Pens::Clear)
                continue;
            const Color& color = palette[pen];
            const Light own{color.R / 255.0, color.G / 255.0, color.B / 255.0};
            const Light light = lit(own, x, y);
            if (light == own)
                continue;
            std::array<int, 3> parts = {};
            std::ranges::transform(light, parts.begin(),
                                   [](double part) { return 4 * RoundEven<int>(std::clamp(part, 0.0, 1.0) * 63); });
            const auto [mixture, isNew] = known.try_emplace(parts);
            if (isNew)
                mixture->second =
                    Mix(Color::FromRgb(static_cast<std::uint8_t>(parts[0]), static_cast<std::uint8_t>(parts[1]),
                                       static_cast<std::uint8_t>(parts[2])));
            picture.Set(x, y, Among(mixture->second.share, x, y) ? mixture->second.other : mixture->second.pen);
        }
    }
}

} // namespace

void Glow(Picture& picture, Area area, double x, double y, double size)
{
    Relight(picture, area, [&](const Light& light, int column, int row) -> Light {
        const double haze = 0.06 * (Speckle(column, row, 7) - 0.5); // or one would see rings
        const double near = 1 - std::min(1.0, std::hypot(column - x, (row - y) * 1.2) / size + haze);
        const double air = 0.95 * near * near * near;
        const auto lit = [&](double part, double warmth) {
            return std::lerp(std::min(1.0, part * (1 + 0.8 * warmth * warmth * near)), warmth, air);
        };
        return {lit(light[0], 1), lit(light[1], 0.84), lit(light[2], 0.5)};
    });
}

void Beam(Picture& picture, Area area, Vec2 from, Vec2 to)
{
    Relight(picture, area, [&](const Light& light, int x, int y) -> Light {
        const double along = (x - from.x) / (to.x - from.x);
        if (along < 0)
            return light;
        const double aside = std::abs(y - std::lerp(from.y, to.y, along)) / (1.5 + 12 * along);
        const double lit = 0.4 * (1 - Smooth(0.3, 1, aside)) * std::max(0.0, 1 - 0.7 * along);
        return {std::lerp(light[0], 1, lit), std::lerp(light[1], 0.92, lit), std::lerp(light[2], 0.72, lit)};
    });
}

void Flicker(Picture& picture, Area flame)
{
    static const Palette palette = MakePalette({});
    for (int y = flame.y; y < flame.Bottom(); y++) {
        for (int x = flame.x; x < flame.Right(); x++) {
            const Color& color = palette[picture.At(x, y)];
            if (color.R < 240 || color.G < 190 || color.R - color.B < 50)
                continue;
            const double far = std::hypot(x - flame.x - flame.width / 2.0, y - flame.Bottom());
            picture.Set(x, y, Pens::Flicker.At(Floor(0.7 * far + 3 * Noise(x / 3.0, y / 3.0, 8)) % 8));
        }
    }
}

void Nightfall(Picture& picture, std::span<const Beacon> lamps)
{
    Relight(picture, {0, 0, picture.width, picture.height}, [&](const Light& day, int x, int y) -> Light {
        const double grey = 0.3 * day[0] + 0.55 * day[1] + 0.15 * day[2]; // by starlight one sees few colours
        const double pale = 0.27 * grey * grey;                           // white things stand out
        Light night{0.12 * day[0] + 0.12 * grey + pale, 0.2 * day[1] + 0.2 * grey + pale,
                    0.2 * day[2] + 0.36 * grey + pale + 0.04};
        for (const Beacon& lamp : lamps) {
            const double far = std::hypot(x - lamp.x, (y - lamp.y) * 1.2) / lamp.size;
            const double near = 1 - Smooth(0, 1, far);
            night = {std::lerp(night[0], day[0], near), std::lerp(night[1], 0.88 * day[1], near),
                     std::lerp(night[2], 0.74 * day[2], near)};
        }
        return night;
    });
}

} // namespace Quillmere::Sample
