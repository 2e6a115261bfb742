#include "sample/art/Gallery.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Things.hpp"
#include "sample/art/Tone.hpp"

// The camp's screen: a dial that shows the hours, and room for a table of everybody's health.

namespace Quillmere::Sample {

namespace {

constexpr Area View{13, 11, 294, 101};
constexpr Vec2 Dial{67, 62}; // the dial's middle

DRAW("ENCAMP")
{
    Parchment(to, {0, 0, 320, 200}, 0.62, 21);
    Picture view = to;
    for (int y = View.y; y < View.Bottom(); y++) {
        for (int x = View.x; x < View.Right(); x++) {
            constexpr Ramp wool[] = {Pens::Earth, Pens::Red, Pens::Earth, Pens::Sand};
            const int fold = y + static_cast<int>(5 * Clouds(x / 40.0, y / 30.0, 60));
            const double thread = (x + y) % 3 == 0 ? -0.08 : 0;
            const double light = 0.36 + thread + 0.4 * (Clouds(x / 26.0, y / 14.0, 61) - 0.5);
            view.Set(x, y, Tone(wool[fold / 7 % 4], light, x, y));
        }
    }
    Copy(to, view, View);

    // A round stone with a rim for the hours. The dial's shadow falls only on the lower pens.
    for (int y = View.y; y < View.Bottom(); y++) {
        for (int x = View.x; x < 132; x++) {
            const double far = std::hypot((x - Dial.x) / 53.0, (y - Dial.y) / 46.0);
            if (far > 1)
                continue;
            const double rim = far > 0.78 ? 0.12 : 0;
            const double groove = std::abs(far - 0.78) < 0.018 || far > 0.965 ? -0.3 : 0;
            const double light = 0.1 * ((Dial.x - x) / 53 + (Dial.y - y) / 46);
            to.Set(x, y,
                   Tone(Pens::Iron, 0.58 + rim + groove + light + (Clouds(x / 9.0, y / 7.0, 63) - 0.5) * 0.14, x, y));
        }
    }
    for (int hour = 0; hour < 24; hour++) { // noon is at the top
        const double angle = 6.2832 * hour / 24;
        for (double far = 0.7; far < (hour % 6 == 0 ? 0.77 : 0.74); far += 0.01)
            to.Set(static_cast<int>(Dial.x + 53 * far * std::sin(angle)),
                   static_cast<int>(Dial.y + 46 * far * std::cos(angle)), Pens::Shadow);
    }

    // The needle stands between noon, a sun, and midnight, a moon. The shadow changes these pens, too
    for (int y = -9; y <= 9; y++) {
        for (int x = -11; x <= 11; x++) {
            const double far = std::hypot(x / 1.2, y), angle = std::atan2(y, x / 1.2);
            const double ray = std::abs(std::remainder(angle, 0.7854)) * far; // from the nearest of eight
            const int column = static_cast<int>(Dial.x) + x, row = static_cast<int>(Dial.y) + y;
            if (far < 5 || (far > 6 && far < 9.5 && ray < 0.75))
                to.Set(column, row - 21, Tone(Pens::Straw, far < 5 ? 0.75 - 0.03 * (x + y) : 0.5, column, row));
            if (far < 6.5 && std::hypot((x - 3.5) / 1.2, y + 1.5) > 5.2)
                to.Set(column, row + 21, Tone(Pens::Iron, 0.92 - 0.02 * (x + y), column, row));
        }
    }
    Clay()
        .Limb({0, -0.25f, 0}, {0, 0.6f, 0}, 0.16f, 0.07f, Glaze(Pens::Straw, 0.05f, 0.6f))
        .Ball({0, -0.3f, 0}, {0.34f, 0.3f, 0.3f}, Glaze(Pens::Straw, -0.05f, 0.6f))
        .DrawOn(to, {.foot = Dial, .scale = 10, .tilt = 0, .outline = Pens::Shadow});

    // A sheet for names and numbers.
    const Area sheet{131, 15, 172, 93};
    Parchment(to, sheet, 0.74, 64);
    Outline(to, sheet, Pens::Brown);
    Outline(to, View.Inside(-1), Pens::DarkRule);
    Outline(to, View.Inside(-2), Pens::Rule);
}

// The stones of the hours: flat, plain, pointed at, marked
PICTURES("ENCAMP", {4, 7, 6});
DRAW("ENCAMP", 0, 3)
{
    const Glaze glazes[] = {Glaze(Pens::Moss, -0.2f), Glaze(Pens::Linen, 0.1f), Glaze(Pens::Straw, 0.2f, 0.5f),
                            Glaze(Pens::Ember, 0.05f, 0.5f)};
    Clay()
        .Ball({0, 0, 0}, {1, 0.95f, 0.7f}, glazes[number])
        .DrawOn(to, {.foot = {3.5f, 3}, .scale = 2.1f, .tilt = 0, .outline = 16});
}

} // namespace

} // namespace Quillmere::Sample
