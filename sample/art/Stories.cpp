#include "sample/art/Gallery.hpp"
#include "sample/art/Landscape.hpp"
#include "sample/art/Letters.hpp"
#include "sample/art/People.hpp"
#include "sample/art/Things.hpp"
#include "sample/art/Tone.hpp"

// What the stories between the chapters are told with: wide views, and those who move in them.

namespace Quillmere::Sample {

namespace {

constexpr Area Screen{0, 0, 320, 200};
constexpr int Shore = 128;

/// Skillet Hill over the lake.
void HillByNight(Picture& to, bool burning)
{
    Sky(to, {0, 0, 320, 110}, Hour::Night, 90);
    Draw(to, {0, 0, 320, Shore},
         {.crest = 104, .height = 16, .length = 80, .ramp = {223, 219}, .tone = 0.5, .seed = 91});
    for (int x = 60; x < 320; x++) {
        const double round = (x - 214) / 96.0;
        const auto crest = static_cast<int>(Shore + 2 - 52 * std::exp(-2 * round * round) + 2 * Noise(x / 11.0, 0, 92));
        for (int y = crest; y < Shore; y++) {
            const double grass = Clouds(x / 7.0, y / 4.0, 93) - 0.5;
            const double lit = burning ? 0.2 : 0;
            to.Set(x, y, Tone({224, 229}, 0.2 + lit - 0.16 * round + 0.4 * grass + (y == crest ? 0.25 : 0), x, y));
        }
    }
    if (burning)
        Glow(to, {0, 0, 320, Shore}, 214, 41, 130);
    LampTower(burning).DrawOn(to, {.foot = {214, 81}, .scale = 11, .tilt = 2});
    const Area lake{0, Shore, 320, 200 - Shore};
    Lake(to, lake, Hour::Night, 94);
    if (burning)
        Sparkle(to, lake, 214, 98);
}

DRAW("INTRO")
{
    HillByNight(to, false);
}

DRAW("TITLE")
{
    HillByNight(to, true);
    Things::Lettering("THE LARDER", Letters("PUZZLE"), Glaze(Pens::Straw, 0.05f, 0.6f))
        .DrawOn(to, {.foot = {160, 166}, .scale = 3, .tilt = 0});
}

// The lamp from close by, on the last page
DRAW("C92")
{
    Sky(to, Screen, Hour::Night, 95);
    Draw(to, Screen, {.crest = 168, .height = 20, .length = 90, .ramp = {223, 219}, .tone = 0.5, .seed = 96});
    Meadow(to, {0, 176, 320, 24}, {224, 229}, 0.35, 97);
    Glow(to, Screen, 160, 70, 190);
    LampTower(true).DrawOn(to, {.foot = {160, 190}, .scale = 33, .tilt = 2});
    Person(People::Yarrow, {.rightHand = {0.5f, 0.7f, 0.2f}}).DrawOn(to, {.foot = {66, 194}, .scale = 13, .turn = 35});
    Person(People::Borage).DrawOn(to, {.foot = {232, 194}, .scale = 13, .turn = -25});
    Person(People::Teasel, {.leftHand = {-0.5f, 0.7f, 0.2f}})
        .DrawOn(to, {.foot = {262, 196}, .scale = 13, .turn = -35});
    Person(People::Dill).DrawOn(to, {.foot = {292, 194}, .scale = 13, .turn = -40});
}

// What one sees from the lamp tower: the party speaks before it
PICTURES("VIEW", {1, 294, 101});
DRAW("VIEW", 0)
{
    constexpr int shore = 62;
    Sky(to, {0, 0, 294, 56}, Hour::Night, 191);
    Draw(to, {0, 0, 294, 101}, {.crest = 46, .height = 12, .length = 60, .ramp = {223, 219}, .tone = 0.5, .seed = 192});
    Picture lake = to;
    Lake(lake, {0, shore, 294, 101 - shore}, Hour::Night, 194);
    Meadow(to, {0, 54, 294, 47}, {224, 229}, 0.22, 193);
    for (int y = shore; y < 101; y++)
        for (int x = 0; x < 96 + 26 * std::sin(0.11 * (y - shore)) + 5 * Noise(y / 4.0, 0, 196); x++)
            to.Set(x, y, lake.At(x, y));
    for (int i = 0; i < 14; i++) { // Fennel Cross, with a light in every window
        const int x = 176 + 4 * i + static_cast<int>(3 * Speckle(i, 1, 195));
        const int y = 66 + static_cast<int>(9 * Speckle(i, 2, 195));
        Glow(to, {0, 0, 294, 101}, x, y, 7);
        to.Set(x, y, Pens::Fire.light);
    }
}

// The ferry on its waves, without and with its sail
PICTURES("BOAT", {8, 64, 56});
DRAW("BOAT", 0, 7)
{
    const float wave = std::sin(1.5708f * static_cast<float>(number % 4));
    Clay rocking;
    rocking.Add(Boat(number >= 4),
                Affine::Of({0, 0.12f * wave, 0}, Quaternion::Around({0, 0, 1}, 4 * wave), {1, 1, 1}));
    rocking.DrawOn(to, {.foot = {32, 50}, .scale = 13, .turn = 15});
}

// Everybody with a face, by the same numbers less one: as they look to the right, and to the left
PICTURES("PEOPLE", {24, 40, 60});
DRAW("PEOPLE", 0, 23)
{
    using namespace People;
    static const Look* const looks[] = {&Tansy,  &Borage,  &Sorrel, &Anise,   &Teasel,  &Dill,
                                        &Yarrow, &Caraway, &Pepper, &Chervil, &Mustard, &Juniper};
    Look look = *looks[number % 12];
    look.tool = Tool::None;
    Person(look).DrawOn(to, {.foot = {20, 56}, .scale = 11.5f, .turn = number < 12 ? 28.f : -28.f});
}

} // namespace

} // namespace Quillmere::Sample
