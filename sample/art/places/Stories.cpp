/*
 * Paints the wide scenes of the stories and the small figures that walk, rock or stand in them.
 * Each `DRAW` body fills the picture `to`; where it serves a run of pictures, `number` picks the
 * phase or the person. Scenes are built from back to front, so the order of calls decides what
 * covers what. Two of the night scenes keep their ground in a picture of its own, so that
 * `Nightfall` darkens it without touching the sky. Strips that exist by day and by night share one
 * helper, so their figures match.
 */
#include "engine/base/Numbers.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/people/Creatures.hpp"
#include "sample/art/people/People.hpp"
#include "sample/art/places/LampHill.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Things.hpp"

// Pictures for the stories between the chapters: wide views, and the people who move in them.

namespace Quillmere::Sample {

namespace {

constexpr Area Screen{0, 0, 320, 200};
// Hill and lake meet at this row: the hill gets rows 0 to 127, the lake 128 to 199.
constexpr int Shore = 128;

// Serves both the dark and the lit picture, so that hill, tower and lake lie at the same places in
// each. Only the lights depend on `burns`.
void HillByNight(Picture& to, bool burns)
{
    Sky(to, {0, 0, 320, 110}, Hour::Night, 90);
    Draw(to, {0, 0, 320, Shore},
         {.crest = 104, .height = 16, .length = 80, .ramp = {223, 219}, .tone = 0.5, .seed = 91});
    DrawByNight(to, {0, 0, 320, Shore}, LampHill{.x = 214, .shore = Shore, .burns = burns});
    const Area lake{0, Shore, 320, 200 - Shore};
    Lake(to, lake, Hour::Night, 94);
    if (burns) {
        // 214 is the lamp's x from above. Whoever moves the tower has to move the sparkle and the
        // first flicker with it.
        Sparkle(to, lake, 214, 98);
        Flicker(to, {208, 34, 12, 14});
        Flicker(to, lake);
    }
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
    Glow(to, Screen, 160, 70, 190);
    // The ground has its own picture because `Nightfall` below must not darken the sky and the
    // glow, which are already in `to`.
    Picture land(to.width, to.height);
    Meadow(land, {0, 176, 320, 24}, Pens::FarGrass, 0.45, 97);
    LampTower(true).DrawOn(land, {.foot = {160, 190}, .scale = 33, .tilt = 2});
    // `who` is a copy, so taking the tool away leaves the shared people as they are. The lamp
    // stands at x 160, and the light comes from its side: Yarrow at 66 gets 0.55, Borage at 232
    // gets -0.55.
    const auto stand = [&](Look who, float x, float y, float turn, const Pose& pose = {}) {
        who.tool = Tool::None;
        const float lamp = x < 160 ? 0.55f : -0.55f;
        Person(who, pose).DrawOn(land, {.foot = {x, y}, .scale = 13, .turn = turn, .light = {lamp, 0.75f, 0.6f}});
    };
    stand(People::Yarrow, 66, 194, 35, {.rightHand = {0.5f, 0.7f, 0.2f}});
    stand(People::Borage, 232, 194, -25);
    stand(People::Teasel, 262, 196, -35, {.leftHand = {-0.5f, 0.7f, 0.2f}});
    stand(People::Dill, 292, 194, -40);
    Nightfall(land, std::array{Beacon{160, 70, 460}});
    Lay(to, land, 0, 0);
    Flicker(to, {142, 50, 36, 40});
}

// The view from the lamp tower, behind the party's dialogue. Mist lies over the valley, by day and by night
PICTURES("VIEW", {1, 294, 101});
DRAW("VIEW", 0)
{
    constexpr int shore = 62;
    // The sky grows lighter downwards, from 0.42 in row 0 to 0.75 in row 55, before the clouds are
    // added.
    for (int y = 0; y < 56; y++)
        for (int x = 0; x < 294; x++)
            to.Set(x, y, Tone(Pens::Sky, 0.42 + 0.006 * y + 0.22 * (Clouds(x / 60.0, y / 12.0, 191) - 0.5), x, y));
    Draw(to, {0, 0, 294, 101}, {.crest = 46, .height = 12, .length = 60, .ramp = {223, 219}, .tone = 0.6, .seed = 192});
    // The lake is painted on a copy that still has sky and hills but no meadow. The meadow then
    // covers `to`, and the loop below brings back the water on the left only.
    Picture lake = to;
    Lake(lake, {0, shore, 294, 101 - shore}, Hour::Dusk, 194);
    Meadow(to, {0, 54, 294, 47}, {224, 229}, 0.32, 193);
    // The shore winds with the row: about 96 pixels of water in row 62, 122 in row 76 and 74 in
    // row 100, each with a little noise.
    for (int y = shore; y < 101; y++)
        for (int x = 0; x < 96 + 26 * std::sin(0.11 * (y - shore)) + 5 * Noise(y / 4.0, 0, 196); x++)
            to.Set(x, y, lake.At(x, y));
    // Every row away from row 57 takes 0.05 from the chance of mist, so row 44 loses 0.65 and row
    // 75 loses 0.9.
    for (int y = 44; y < 76; y++) // thickest over the far meadows
        for (int x = 0; x < 294; x++)
            if (Among(1.3 * Clouds(x / 50.0, y / 5.0, 197) - 0.05 * std::abs(y - 57) - 0.1, x, y))
                to.Set(x, y, Tone(Pens::Sky, 0.72, x, y));
    for (int i = 0; i < 9; i++) { // Fennel Cross, with a light in every window
        const int x = 168 + 12 * i;
        const int y = 68 + static_cast<int>(12 * Speckle(i, 2, 195));
        SmallHouse(i % 2 ? Ramp{80, 84} : Ramp{176, 181})
            .DrawOn(to, {.foot = {static_cast<float>(x), static_cast<float>(y)},
                         .scale = 4.2f,
                         .turn = 30.f * static_cast<float>(i % 3 - 1)});
        // Windows are flat squares over the finished house, at the same two places however it is
        // turned. They come after the mist, which would otherwise cover some of them.
        for (const int window : {-3, 1})
            Fill(to, {x + window, y - 3, 2, 2}, Pens::Fire.At(6));
    }
    Clay railing;
    // Thirteen posts, from -12.6 to 12.6. The limit lies a little higher, so that rounding in the
    // sum cannot lose the last one.
    for (float x = -12.6f; x <= 12.7f; x += 2.1f)
        railing.Limb({x, 0, 0}, {x, 1.3f, 0}, 0.15f, 0.15f, Pens::Earth);
    railing.Limb({-13, 1.4f, 0.1f}, {13, 1.4f, 0.1f}, 0.24f, 0.24f, Pens::Sand);
    railing.DrawOn(to, {.foot = {147, 101}, .scale = 10, .tilt = 0});
}

// The way from the village, on the left, to the mouth of the mine
DRAW("C21")
{
    Sky(to, Screen, Hour::Night, 21);
    // The moon comes before the hills, so they can cover it.
    Clay moon;
    moon.Ball({0, 0, 0}, 1, Glaze(Pens::Cloud, 0.2f));
    moon.DrawOn(to, {.foot = {196, 34}, .scale = 9, .tilt = 0, .outline = Pens::Cloud.At(3)});
    Draw(to, Screen, {.crest = 108, .height = 26, .length = 70, .ramp = {223, 219}, .tone = 0.45, .seed = 22});
    Picture land(to.width, to.height);
    Draw(land, Screen, {.crest = 132, .height = 12, .length = 50, .ramp = {224, 229}, .tone = 0.12, .seed = 23});
    Meadow(land, {0, 144, 320, 56}, {224, 229}, 0.2, 24);
    for (int y = 152; y < 184; y++) { // a lane that runs to the right
        // `near` goes from 0 at the lane's upper row towards 1 at the lower. Where the sine is 0,
        // the lane fills rows 159 to 177; the sine shifts it by up to 4 rows either way.
        const double near = (y - 152) / 32.0;
        const int rough = Floor(4 * Clouds(y / 3.0, 1, 25));
        for (int x = 0; x < 268 + rough; x++)
            if (std::abs(near - 0.5 + 0.12 * std::sin(x / 31.0)) < 0.3)
                land.Set(x, y, Tone(Pens::Sand, 0.24 + 0.5 * (Clouds(x / 9.0, y / 2.0, 26) - 0.5), x, y));
    }
    constexpr House inn{
        .x = 14, .ground = 148, .width = 34, .height = 22, .walls = Pens::Linen, .roof = Pens::Red, .seed = 5};
    constexpr House barn{.x = 62,
                         .ground = 144,
                         .width = 28,
                         .height = 18,
                         .walls = {152, 156},
                         .roof = {176, 181},
                         .door = 8,
                         .windows = 1,
                         .chimney = false,
                         .seed = 6};
    Draw(land, inn);
    Draw(land, barn);
    Pine(4).DrawOn(land, {.foot = {112, 152}, .scale = 10});
    Pine(7).DrawOn(land, {.foot = {132, 148}, .scale = 8});
    QuarryMouth().DrawOn(land, {.foot = {278, 176}, .scale = 16});
    Nightfall(land, std::array{Beacon{246, 128, 64}});
    // Windows are lit after `Nightfall`, which would darken them too. The same two houses are
    // passed as above, so the lights fit the walls.
    for (const House& house : {inn, barn})
        LightWindows(land, house);
    Lay(to, land, 0, 0);
    Glow(to, Screen, 246, 128, 44);
    // Beacon, glow and lantern share the point 246, 128 and have to move together.
    Things::Lantern(Glaze(Pens::Fire, 0.5f)).DrawOn(to, {.foot = {246, 128}, .scale = 6, .tilt = 0});
    Flicker(to, {242, 124, 8, 10});
}

// Three who walk with a light: Borage, Teasel and Dill; and a moth that follows it
PICTURES("WALKERS", {4, 96, 60}, {4, 24, 20});
DRAW("WALKERS", 0, 3)
{
    // The four pictures give 0, 1, 0 and -1, so the walk closes into a loop. Teasel steps against
    // the other two. Borage's right hand ignores the step, since the lantern stays at one place.
    const float step = std::sin(1.5708f * static_cast<float>(number));
    const auto walk = [&](const Look& who, float x, float stride, Vec3 hand) {
        Look look = who;
        look.tool = Tool::None;
        Person(look, {.stride = stride, .leftHand = {-0.3f, -0.9f, 0.4f * stride}, .rightHand = hand})
            .DrawOn(to, {.foot = {x, 55}, .scale = 9.6f, .turn = 68});
    };
    walk(People::Dill, 16, -step, {0.3f, -0.9f, -0.4f * step});
    walk(People::Teasel, 44, step, {0.3f, -0.9f, 0.4f * step});
    walk(People::Borage, 70, -step, {0.15f, -0.25f, 0.85f});
    Nightfall(to, std::array{Beacon{82, 35, 110}});
    Things::Lantern(Glaze(Pens::Fire, 0.5f)).DrawOn(to, {.foot = {82, 37.5f}, .scale = 4, .tilt = 0});
    Flicker(to, {79, 34, 7, 8});
}
DRAW("WALKERS", 4, 7)
{
    // Three wing positions make four pictures: there and back, without a jump when the strip
    // starts again.
    constexpr int beats[] = {0, 1, 2, 1};
    LampMoth({.action = Action::Idle, .frame = beats[number - 4], .frames = 3})
        .DrawOn(to, {.foot = {12, 19}, .scale = 4.4f, .turn = 28});
}

// A stage in a barn, for showing everybody
DRAW("G_MISC")
{
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const double light = 0.62 - 0.5 * std::hypot((x - 160) / 200.0, (y - 120) / 120.0);
            const bool floor = y >= 132;
            // Wall boards are 16 pixels wide. Floor boards spread towards the viewer: 12 pixels
            // wide in row 132, 28 in row 196. The whole part of `board` is the plank, and the
            // fraction finds its seam.
            const double board = floor ? (x - 160) / (12.0 + (y - 132) / 4.0) + 100 : x / 16.0;
            const double seam = board - Floor(board) < 0.07 ? -0.2 : 0;
            const double grain = floor ? Clouds(board * 3, y / 3.0, 31) : Clouds(x / 2.0, y / 26.0, 32);
            to.Set(x, y, Tone(Pens::Wood, light + seam + (floor ? 0.1 : -0.12) + 0.3 * (grain - 0.5), x, y));
        }
    }
    Clay curtain;
    // Nine folds on each side, 3.4 units wide together at the top, 1.7 where they are tied at
    // height 2.6, and 2.5 at the hem.
    for (int i = 0; i < 9; i++) { // drawn aside, in folds
        const float x = 0.42f * static_cast<float>(i);
        for (const float side : {-1.f, 1.f}) {
            curtain.Limb({side * (7.8f - x), 9, 0.2f * static_cast<float>(i % 2)},
                         {side * (8 - 0.5f * x), 2.6f, 0.2f * static_cast<float>(i % 2)}, 0.34f, 0.28f, Pens::Red);
            curtain.Limb({side * (8 - 0.5f * x), 2.6f, 0}, {side * (8.1f - 0.75f * x), -0.8f, 0}, 0.28f, 0.36f,
                         Pens::Red);
        }
    }
    // The cords run from 6.2 to 8.2, across the place where the folds are narrowest.
    for (const float side : {-1.f, 1.f})
        curtain.Limb({side * 6.2f, 2.65f, 0.6f}, {side * 8.2f, 2.5f, 0.6f}, 0.2f, 0.2f, Glaze(Pens::Straw, 0, 0.4f));
    for (int i = 0; i < 11; i++)
        curtain.Ball({-7.8f + 1.56f * static_cast<float>(i), 8.6f, 0.8f}, {0.95f, 1.05f, 0.4f},
                     Glaze(Pens::Red, 0.08f));
    curtain.DrawOn(to, {.foot = {160, 158}, .scale = 17, .tilt = 0, .outline = Pens::Red.dark});
    for (int x = 40; x <= 280; x += 40) {
        Glow(to, {0, 120, 320, 80}, x, 184, 26);
        Things::Lantern(Glaze(Pens::Fire, 0.5f))
            .DrawOn(to, {.foot = {static_cast<float>(x), 189}, .scale = 6, .tilt = 0});
    }
}

// The ferry on its waves, without and with its sail; then by night
PICTURES("BOAT", {8, 64, 56});
PICTURES("BOATN", {8, 64, 56});

void Ferry(Picture& to, int number)
{
    // Pictures 0 to 3 and 4 to 7 go through the same waves: level, up, level, down. Lift and roll
    // follow one value, so the boat tips as it rises.
    const float wave = std::sin(1.5708f * static_cast<float>(number % 4));
    Clay rocking;
    rocking.Add(Boat(number >= 4),
                Affine::Of({0, 0.12f * wave, 0}, Quaternion::Around({0, 0, 1}, 4 * wave), {1, 1, 1}));
    rocking.DrawOn(to, {.foot = {32, 50}, .scale = 13, .turn = 15});
}

DRAW("BOAT", 0, 7)
{
    Ferry(to, number);
}
DRAW("BOATN", 0, 7)
{
    Ferry(to, number);
    Nightfall(to);
}

// Everybody who has a portrait, in the portraits' order: first looking to the right, then to the left. Then by night
PICTURES("PEOPLE", {24, 40, 60});
PICTURES("PEOPLEN", {24, 40, 60});

void Passer(Picture& to, int number)
{
    using namespace People;
    static const Look* const looks[] = {&Tansy,  &Borage,  &Sorrel, &Anise,   &Teasel,  &Dill,
                                        &Yarrow, &Caraway, &Pepper, &Chervil, &Mustard, &Juniper};
    // Picture 14, for example, is the third person, Sorrel, turned to the left. The order of
    // `looks` therefore decides who gets which picture.
    Look look = *looks[number % 12];
    look.tool = Tool::None;
    Person(look).DrawOn(to, {.foot = {20, 56}, .scale = 11.5f, .turn = number < 12 ? 18.f : -18.f});
}

DRAW("PEOPLE", 0, 23)
{
    Passer(to, number);
}
DRAW("PEOPLEN", 0, 23)
{
    Passer(to, number);
    Nightfall(to, std::array{Beacon{20, 10, 70}}); // windows are near
}

} // namespace

} // namespace Quillmere::Sample
