#include "sample/art/Gallery.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Things.hpp"

// The camp's screen: a dial that shows the hours, and room for a table of everybody's health.

namespace Quillmere::Sample {

namespace {

constexpr Vec2 Dial{67, 62}; // the dial's middle

DRAW("ENCAMP")
{
    Parchment(to, {0, 0, 320, 200}, 0.62, 21);
    Picture view = to;
    for (int y = LandView.y; y < LandView.Bottom(); y++) {
        for (int x = LandView.x; x < LandView.Right(); x++) {
            constexpr Ramp wool[] = {Pens::Earth, Pens::Red, Pens::Earth, Pens::Sand};
            const int fold = y + static_cast<int>(5 * Clouds(x / 40.0, y / 30.0, 60));
            const double thread = (x + y) % 3 == 0 ? -0.08 : 0;
            const double light = 0.36 + thread + 0.4 * (Clouds(x / 26.0, y / 14.0, 61) - 0.5);
            view.Set(x, y, Tone(wool[fold / 7 % 4], light, x, y));
        }
    }
    Copy(to, view, LandView);

    // A round stone with a rim for the hours, noon at the top: bright by day, so that the shadow is seen, dark by
    // night. The shadow falls only on the lower pens.
    for (int y = LandView.y; y < LandView.Bottom(); y++) {
        for (int x = LandView.x; x < 132; x++) {
            const double far = std::hypot((x - Dial.x) / 53.0, (y - Dial.y) / 46.0);
            const double light = 0.1 * ((Dial.x - x) / 53 + (Dial.y - y) / 46);
            if (far > 1)
                continue;
            if (far > 0.76)
                to.Set(x, y, Tone(Pens::Iron, far < 0.79 || far > 0.965 ? 0.15 : 0.42 + light, x, y));
            else if (y < Dial.y)
                to.Set(x, y, far > 0.73 ? Pens::Paper.At(5) : Pens::Paper.light);
            else
                to.Set(x, y, Speckle(x, y, 66) > 0.988 ? Pens::Cloud.light : Tone(Pens::Sky, 0.1 + light, x, y));
        }
    }
    for (int hour = 0; hour < 24; hour++) {
        const double angle = 6.2832 * hour / 24;
        for (double far = hour % 6 ? 0.69 : 0.65; far < 0.75; far += 0.01)
            to.Set(static_cast<int>(Dial.x + 53 * far * std::sin(angle)),
                   static_cast<int>(Dial.y + 46 * far * std::cos(angle)),
                   hour > 6 && hour < 18 ? Pens::Shadow : Pens::Sky.light);
    }
    for (int y = -7; y <= 7; y++) // a moon
        for (int x = -8; x <= 8; x++)
            if (std::hypot(x / 1.2, y) < 6.5 && std::hypot((x - 3.5) / 1.2, y + 1.5) > 5.2)
                to.Set(static_cast<int>(Dial.x) + x, static_cast<int>(Dial.y) + 20 + y,
                       Pens::Cloud.At(6 - (x + 8) / 4));

    Write(to, 34, 53, "6", Pens::Shadow);
    Write(to, 62, 31, "12", Pens::Shadow);
    Write(to, 91, 53, "18", Pens::Shadow);

    // A knob that has no direction of its own hides where the shadow begins
    Clay()
        .Ball({0, 0, 0}, {1, 1, 0.4f}, Glaze(Pens::Sand, -0.2f))
        .Ball({0, 0, 0.2f}, {0.6f, 0.6f, 0.5f}, Glaze(Pens::Sand, -0.05f, 0.5f))
        .DrawOn(to, {.foot = Dial, .scale = 7, .tilt = 0});

    // A sheet for names and numbers.
    const Area sheet{131, 15, 172, 93};
    Parchment(to, sheet, 0.74, 64);
    Outline(to, sheet, Pens::Brown);
    Outline(to, LandView.Inside(-1), Pens::DarkRule);
    Outline(to, LandView.Inside(-2), Pens::Rule);
}

// The stones of the hours: flat, plain, pointed at, marked
PICTURES("ENCAMP", {4, 7, 6});
DRAW("ENCAMP", 0, 3)
{
    const Glaze glazes[] = {Glaze(Pens::Moss, -0.2f), Glaze(Pens::Slate, 0.1f), Glaze(Pens::Linen, 0.3f, 0.5f),
                            Glaze(Pens::Fire, 0, 0.5f)};
    Clay()
        .Ball({0, 0, 0}, {1, 0.95f, 0.7f}, glazes[number])
        .DrawOn(to, {.foot = {3.5f, 3}, .scale = 2.1f, .tilt = 0, .outline = 16});
}

} // namespace

} // namespace Quillmere::Sample
