#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/people/Creatures.hpp"

// Effects that fly, flash and stand about in fights. Zones have other colours for the first pens, so none are used.

namespace Quillmere::Sample {

namespace {

using namespace Pens;

Clay Crystal(Glaze glaze)
{
    Clay crystal;
    crystal.Limb({0, 0.4f, 0}, {0, 2.3f, 0}, 0.5f, 0.06f, glaze)
        .Limb({-0.35f, 0.3f, 0.1f}, {-0.6f, 1.5f, 0.1f}, 0.32f, 0.05f, glaze)
        .Limb({0.35f, 0.3f, 0.2f}, {0.65f, 1.2f, 0.2f}, 0.3f, 0.05f, glaze);
    return crystal;
}

/// A diamond as wide as its cell. It stands on the ground, so that a click on it hits the cell.
Clay Diamond(Glaze glaze)
{
    Clay diamond;
    diamond.Limb({0, 0, 0}, {0, 1.4f, 0}, 0.6f, 0.2f, glaze);
    for (int i = 0; i < 6; i++) {
        const float angle = 1.0472f * static_cast<float>(i);
        const float x = std::cos(angle), z = std::sin(angle);
        const Glaze facet(glaze.ramp, glaze.lift + 0.1f * static_cast<float>(i % 3) - 0.1f, glaze.shine);
        diamond.Limb({0.5f * x, -0.2f, 0.4f * z}, {0.8f * x, 0.75f, 0.6f * z}, 0.26f, 0.28f, facet)
            .Limb({0.8f * x, 0.75f, 0.6f * z}, {0.1f * x, 1.75f, 0.1f * z}, 0.28f, 0.1f, facet);
    }
    return diamond;
}

Clay Burst(Glaze glaze, int points, float size)
{
    Clay burst;
    burst.Ball({0, 1.2f, 0}, 0.5f * size, glaze);
    for (int i = 0; i < points; i++) {
        const float angle = 6.2832f * static_cast<float>(i) / static_cast<float>(points);
        burst.Limb({0, 1.2f, 0}, {1.1f * size * std::cos(angle), 1.2f + 1.1f * size * std::sin(angle), 0}, 0.3f * size,
                   0.04f, glaze);
    }
    return burst;
}

/// Rings of air with gaps, through which the fighter inside can be seen.
void Whirl(Picture& to, Ramp ramp, double height)
{
    const double middle = FigureFeet.x, foot = FigureFeet.y;
    for (int y = 0; y < to.height; y++) {
        const double up = (foot - y) / height;
        const double half = 1.5 + 9 * std::pow(std::max(up, 0.0), 0.8);
        for (int x = 0; x < to.width; x++) {
            const double across = (x + 0.5 - middle - std::sin(5 * up)) / half;
            if (up < 0 || up > 1 || std::abs(across) > 1)
                continue;
            const double ring = std::sin(1.5 * (y - 2.5 * std::sqrt(1 - across * across)) + 1.2 * across);
            if (ring > -0.15)
                to.Set(x, y, Tone(ramp, 0.45 + 0.5 * ring - 0.35 * across * across, x, y));
        }
    }
}

/// The comments give each effect's number in the table of figures.
Clay Figure(int number)
{
    Clay figure;
    switch (number) {
    case 0: // 2: a bolt of magic
        return Burst(Glaze(Magic, 0.3f, 0.5f), 8, 0.95f);
    case 1: // 3: a hopping spark
        return Burst(Glaze(Spark, 0.2f), 5, 0.7f);
    case 3: // 5: a purse on its way to somebody else
        return Burst(Glaze(Spark, 0.25f), 9, 0.95f)
            .Ball({0, 1.05f, 0.7f}, {0.5f, 0.42f, 0.4f}, Earth)
            .Ball({0, 1.48f, 0.7f}, {0.28f, 0.18f, 0.2f}, Earth)
            .Ball({0, 1.38f, 0.75f}, {0.26f, 0.07f, 0.22f}, Ember);
    case 4: // 7: red crystal
        return Crystal(Glaze(Ember, 0, 0.7f));
    case 5: // 8: green crystal. A single light shard, since many people can't tell it from a red one by its colour
        return figure.Limb({-0.2f, 0.4f, 0}, {-0.25f, 1.5f, 0}, 0.32f, 0.38f, Glaze(Leaf, 0.8f, 0.7f))
            .Limb({-0.25f, 1.5f, 0}, {0, 2.6f, 0}, 0.38f, 0.04f, Glaze(Leaf, 0.8f, 0.7f))
            .Limb({0.2f, 0.4f, 0}, {0.25f, 1.5f, 0}, 0.32f, 0.38f, Glaze(Leaf, 0.25f, 0.7f))
            .Limb({0.25f, 1.5f, 0}, {0.05f, 2.5f, 0}, 0.38f, 0.04f, Glaze(Leaf, 0.25f, 0.7f));
    case 6: // 9: a heavy diamond
        return Diamond(Glaze(Slate, 0.1f, 0.7f));
    case 7: // 10: a clear diamond
        return Diamond(Glaze(Water, 0.15f, 0.8f));
    case 8: // 12: a wall that throws spells back
        for (float x = -0.8f; x <= 0.81f; x += 0.2f)
            figure.Limb({x, 0.25f, 0}, {x, 2.1f, 0}, 0.2f, 0.2f, Glaze(Spark, 0.05f, 0.3f));
        for (const float y : {0.2f, 2.2f})
            figure.Limb({-0.9f, y, 0.1f}, {0.9f, y, 0.1f}, 0.13f, 0.13f, Glaze(Magic, 0.2f));
        for (const float x : {-0.9f, 0.9f})
            figure.Limb({x, 0.2f, 0.1f}, {x, 2.2f, 0.1f}, 0.13f, 0.13f, Glaze(Magic, 0.2f));
        return figure.Limb({-0.5f, 1.1f, 0.25f}, {0.2f, 1.8f, 0.25f}, 0.07f, 0.07f, Glaze(Cloud, 0.3f))
            .Limb({0.1f, 0.7f, 0.25f}, {0.5f, 1.1f, 0.25f}, 0.07f, 0.07f, Glaze(Cloud, 0.3f));
    case 9: // 13: a cell that waits
        for (int i = 0; i < 26; i++)
            figure.Ball({1.05f * std::cos(0.2417f * static_cast<float>(i)), 0.15f,
                         1.05f * std::sin(0.2417f * static_cast<float>(i))},
                        0.12f, Glaze(Magic, 0.2f));
        return figure.Limb({-0.6f, 0.15f, 0}, {0.6f, 0.15f, 0}, 0.1f, 0.1f, Glaze(Magic, 0.3f))
            .Limb({0, 0.15f, -0.6f}, {0, 0.15f, 0.6f}, 0.1f, 0.1f, Glaze(Magic, 0.3f));
    case 10: // 20: a rock
        return figure.Ball({0, 1, 0}, {0.75f, 0.65f, 0.6f}, Moss).Ball({0.3f, 1.25f, 0.2f}, 0.4f, Moss);
    case 11: // 38: a mirror that throws back
        return figure.Ball({0, 1.2f, 0}, {0.85f, 1.05f, 0.15f}, Sand)
            .Ball({0, 1.2f, 0.1f}, {0.65f, 0.85f, 0.12f}, Glaze(Water, 0.2f, 0.7f));
    case 12: // 40: what is left of a crystal
        for (const Vec3 shard : {Vec3{-0.8f, 0.45f, -0.3f},
                                 {-0.4f, 1.0f, 0.25f},
                                 {0.05f, 0.5f, -0.2f},
                                 {0.45f, 0.75f, 0.35f},
                                 {0.85f, 0.35f, 0.1f}})
            figure.Limb({shard.x, 0.14f, 0}, {shard.x + shard.z, shard.y, 0}, 0.17f, 0.03f, Glaze(Water, 0.15f, 0.7f));
        for (const float x : {-0.6f, -0.15f, 0.25f, 0.68f})
            figure.Ball({x, 0.1f, 0.4f}, {0.12f, 0.09f, 0.1f}, Glaze(Spark, 0.1f, 0.5f));
        return figure;
    case 13: // 50: a falling star
        return Burst(Glaze(Fire, 0.35f), 5, 1)
            .Limb({0.3f, 1.5f, -0.2f}, {1.2f, 2.2f, -0.2f}, 0.25f, 0.05f, Glaze(Fire, -0.05f));
    default: // 60: a pebble from a sling
        return figure.Ball({0, 1.2f, 0}, {0.5f, 0.4f, 0.4f}, Glaze(Slate, 0.2f));
    }
}

/// Effects made of light have no dark outline.
Pen OutlineOf(int number)
{
    switch (number) {
    case 0:
        return Magic.dark;
    case 1:
    case 3:
        return Spark.dark;
    case 13:
        return Fire.dark;
    default:
        return Pens::Outline;
    }
}

PICTURES("FIGS", {16, 24, 24});
DRAW("FIGS", 0, 15)
{
    if (number == 2) // 4: a whirlwind
        return Whirl(to, Cloud, 21);
    if (number == 14) // 59: a gust
        return Whirl(to, Spark, 13);
    Figure(number).DrawOn(to, {.foot = FigureFeet, .scale = 8.6f, .outline = OutlineOf(number)});
}

// A chest with a trap in it: a flash, a ball of fire, smoke with the last of the flames
PICTURES("BOOM", {3, 60, 60});
DRAW("BOOM", 0, 2)
{
    constexpr double sizes[] = {14, 19, 18.5};
    constexpr double fires[] = {2, 0.95, 0.3}; // how large the fire is in each picture
    const double size = sizes[number];
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const double dx = (x - 29.5) / 1.2, dy = y - 31 + 2.0 * number;
            const double far = std::hypot(dx, dy) / size;
            const double ray =
                std::pow(std::abs(std::cos(3.5 * std::atan2(dy, dx) + 0.4)), 9) * (number == 0 ? 0.9 : 0.2);
            const double billow = Clouds(x / 9.0, y / 8.0, 60 + number, 3) - 0.5;
            const double body = 1 + ray + 0.9 * billow - far;
            if (body < 0)
                continue;
            const double heat = fires[number] * (1.15 - far + 0.5 * ray) + 0.8 * billow;
            const double above = Clouds((x - 1) / 9.0, (y - 2) / 8.0, 60 + number, 3) - 0.5;
            to.Set(x, y,
                   heat > 0.3
                       ? Tone(Pens::Fire, std::min(heat, 1.2 - 0.6 * far) + billow - above, x, y)
                       : Tone(Pens::Slate, 0.32 + 2.2 * (billow - above) + 0.25 * heat - (body < 0.1 ? 0.2 : 0), x, y));
        }
    }
    for (int i = 0; i < 14; i++) { // splinters
        const double angle = 0.449 * i + 0.3 * Speckle(i, 1, 8);
        const double far = size * (0.95 + 0.35 * Speckle(i, 2, 8));
        for (int step = 0; step < 3; step++)
            to.Set(static_cast<int>(30 + 1.2 * (far + step) * std::cos(angle)),
                   static_cast<int>(31 - 2.0 * number + (far + step) * std::sin(angle)), Pens::Earth.At(5 - 2 * step));
    }
}

} // namespace

} // namespace Quillmere::Sample
