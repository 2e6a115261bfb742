/*
 * Changes the light in finished pictures, whose pixels are pens and not colours. Glow, Sparkle,
 * Beam and Nightfall each hand Relight a function from a pixel's old light to its new one; Relight
 * looks up the pen's colour, calls the function and has Mix find one or two pens for the result.
 * Flicker writes its pens directly, and a later Relight over them could swap them for pens that
 * stay still.
 */
#include "sample/art/Lights.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"

namespace Quillmere::Sample {

namespace {

using Light = std::array<double, 3>; // red, green and blue, from 0 to 1

Light LightOf(Color color)
{
    return {color.R / 255.0, color.G / 255.0, color.B / 255.0};
}

/// Two pens between which a colour lies, and how much of the second it takes.
struct Mixture {
    Pen pen = 0, other = 0;
    double share = 0;
};

/// How light a colour is, then its hue: from green to red and from yellow to blue. Eyes forgive wrong hues least.
Light Seen(const Light& light)
{
    const auto& [red, green, blue] = light;
    // The weights of lightness add up to 1 and the hues are differences, so a grey of 0.5 becomes
    // {0.5, 0, 0}.
    return {0.3 * red + 0.6 * green + 0.1 * blue, 1.6 * (red - green), 0.8 * (blue - (red + green) / 2)};
}

/// Finds two pens that together come near a colour and are like each other, or one would see dots.
/// Uses only pens that keep their colours, also while a portrait is shown.
Mixture Mix(const Light& wanted)
{
    struct Paint {
        Pen pen = 0;
        Light light = {};
        double distance = 0;
    };
    static const std::vector<Paint> paints = [] {
        const Palette palette = MakePalette({});
        std::vector<Paint> steady;
        // The test below takes the higher number as dark: {215, 212} shuts out pens 212 to 215,
        // while a ramp that runs upwards would shut out none.
        constexpr Ramp avoided[] = {Pens::Flicker, {143, Pens::Magic.dark}, {215, 212}}; // they change, or stand out
        for (int pen = Pens::Water.dark; pen < std::ssize(palette); pen++)
            if (std::ranges::none_of(avoided, [=](Ramp ramp) { return pen >= ramp.light && pen <= ramp.dark; }))
                steady.push_back({static_cast<Pen>(pen), Seen(LightOf(palette[pen]))});
        return steady;
    }();
    const auto product = [](const Light& a, const Light& b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]; };
    const auto between = [](const Light& a, const Light& b) { return Light{b[0] - a[0], b[1] - a[1], b[2] - a[2]}; };
    std::vector<Paint> near = paints;
    for (Paint& paint : near) {
        const Light way = between(paint.light, wanted);
        paint.distance = product(way, way);
    }
    constexpr int tried = 16;
    // Only the 16 nearest are put in order. So near[0] is the best single pen, and below, j is
    // never farther from the wanted colour than i.
    std::ranges::partial_sort(near, near.begin() + tried, {}, &Paint::distance);
    Mixture best{near[0].pen, near[0].pen};
    double least = near[0].distance;
    for (int i = 0; i < tried; i++) {
        for (int j = 0; j < i; j++) {
            const Light way = between(near[i].light, near[j].light), rest = between(near[i].light, wanted);
            const double apart = product(way, way), along = product(way, rest);
            // Beyond these bounds one of the two pens alone comes nearest. Pens of equal colour
            // give 0 for along and leave here too, before the division by apart.
            if (along <= 0 || along >= apart)
                continue;
            const double share = along / apart;
            constexpr double speckled = 0.5;
            // First the squared distance from the wanted colour to the line between the pens, then
            // a price for dots. Greys of 0.4 and 0.6 for a wanted 0.5 give 0.01 - 0.01 + 0.5 *
            // 0.25 * 0.04 = 0.005, which beats the 0.01 of either pen alone.
            const double fault = near[i].distance - share * along + speckled * share * (1 - share) * apart;
            if (fault < least) {
                least = fault;
                best = {near[i].pen, near[j].pen, share};
            }
        }
    }
    return best;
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
            const Light own = LightOf(palette[pen]);
            const Light light = lit(own, x, y);
            // An untouched pixel keeps its very pen, even one below 112, which Mix would never
            // give back. The test can be exact because std::lerp with a share of 0 returns its
            // first value unchanged.
            if (light == own)
                continue;
            std::array<int, 3> parts = {};
            std::ranges::transform(light, parts.begin(),
                                   [](double part) { return RoundEven<int>(std::clamp(part, 0.0, 1.0) * 63); });
            // Colours that round to the same 64 levels share one search. Mix gets the rounded
            // parts, so the outcome does not depend on which pixel came first.
            const auto [mixture, isNew] = known.try_emplace(parts);
            if (isNew)
                mixture->second = Mix(Seen({parts[0] / 63.0, parts[1] / 63.0, parts[2] / 63.0}));
            picture.Set(x, y, Among(mixture->second.share, x, y) ? mixture->second.other : mixture->second.pen);
        }
    }
}

} // namespace

void Glow(Picture& picture, Area area, double x, double y, double size)
{
    Relight(picture, area, [&](const Light& light, int column, int row) -> Light {
        const double haze = 0.06 * (Speckle(column, row, 7) - 0.5); // or one would see rings
        // About 1 at the centre and 0 at the rim. Rows weigh more than columns, so a size of 60
        // reaches 60 columns but only 50 rows.
        const double near = 1 - std::min(1.0, std::hypot(column - x, (row - y) * 1.2) / size + haze);
        const double air = 0.95 * near * near * near;
        const double warm = std::min(1.0, 1.25 * near); // faint light has the colour of what it falls on
        // The floor of 0.01 keeps the division below defined for black.
        const double brightest = std::max({light[0], light[1], light[2], 0.01});
        const auto lit = [&](double part, double warmth) {
            const double glow = std::lerp(part / brightest, warmth, warm);
            return std::lerp(std::min(1.0, part * (1 + 0.5 * warmth * near)), glow, air);
        };
        return {lit(light[0], 1), lit(light[1], 0.84), lit(light[2], 0.5)};
    });
}

void Sparkle(Picture& picture, Area water, int x, int seed)
{
    Relight(picture, water, [&](const Light& light, int column, int row) -> Light {
        // The column takes no part, so all pixels of a row agree on one stroke or on none.
        const auto chance = [&](int what) { return Speckle(what, row, seed); };
        const double down = row - water.y, spread = 2 + 0.15 * down;
        if (chance(1) < 0.4) // the back of a wave
            return light;
        const double middle = x + 1.4 * (chance(2) - 0.5) * spread, half = (0.5 + 1.2 * chance(3)) * spread;
        const double lit = (1 - Smooth(0.4, 1.1, std::abs(column - middle) / half)) * (1 - 0.3 * down / water.height);
        return {std::lerp(light[0], 1, lit), std::lerp(light[1], 0.77, lit), std::lerp(light[2], 0.3, lit)};
    });
}

void Beam(Picture& picture, Area area, Vec2 from, Vec2 to)
{
    Relight(picture, area, [&](const Light& light, int x, int y) -> Light {
        // Runs from 0 at from.x to 1 at to.x, which must be the greater, and on beyond it. The
        // strength below falls from 0.4 to 0.12 at the target and ends near 1.43.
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
            // Takes bright, warm colours only: cream stays, as its red exceeds its blue by just 8.
            if (color.R < 240 || color.G < 190 || color.R - color.B < 50)
                continue;
            const double far = std::hypot(x - flame.x - flame.width / 2.0, y - flame.Bottom());
            // Rings round the foot of the flame, made ragged by noise. Without noise, a distance
            // of 11 gives step 7 and 12 wraps to step 0; the living palette runs in a circle, so
            // the wrap does not show.
            picture.Set(x, y, Pens::Flicker.At(Floor(0.7 * far + 3 * Noise(x / 3.0, y / 3.0, 8)) % 8));
        }
    }
}

void Nightfall(Picture& picture, std::span<const Beacon> lamps)
{
    Relight(picture, {0, 0, picture.width, picture.height}, [&](const Light& day, int x, int y) -> Light {
        const double grey = 0.3 * day[0] + 0.55 * day[1] + 0.15 * day[2]; // by starlight one sees few colours
        // Squared, so it hardly lifts dark things: white by day ends as {0.51, 0.67, 0.87}.
        const double pale = 0.27 * grey * grey;                           // white things stand out
        Light night{0.12 * day[0] + 0.12 * grey + pale, 0.2 * day[1] + 0.2 * grey + pale,
                    0.2 * day[2] + 0.36 * grey + pale + 0.04};
        for (const Beacon& lamp : lamps) {
            const double far = std::hypot(x - lamp.x, (y - lamp.y) * 1.2) / lamp.size;
            const double near = 1 - Smooth(0, 1, far);
            // Each lamp pulls what the earlier ones left towards a warm daylight, so lamps that
            // overlap never add up to more than the day had.
            night = {std::lerp(night[0], day[0], near), std::lerp(night[1], 0.88 * day[1], near),
                     std::lerp(night[2], 0.74 * day[2], near)};
        }
        return night;
    });
}

} // namespace Quillmere::Sample
