#include "sample/art/screens/Menus.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/LampHill.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Things.hpp"

// The stone behind all menus, and the title's picture in it.

namespace Quillmere::Sample {

namespace {

constexpr Area Whole{0, 0, 320, 200};

void MenuStone(Picture& to, double tone)
{
    Stone(to, Whole, Pens::Slate, tone, 3, 0.4);
    Bevel(to, Whole, Pens::Slate);
    Bevel(to, Whole.Inside(3), Pens::Slate, true);
    Bevel(to, Whole.Inside(4), Pens::Slate);
    for (const int x : {4, 315})
        for (const int y : {4, 195})
            Clay()
                .Ball({0, 0, 0}, 0.3f, Glaze(Pens::Straw, 0, 0.6f))
                .DrawOn(to, {.foot = {static_cast<float>(x), static_cast<float>(y)}, .scale = 8, .tilt = 0});
}

/// The middle of this stone also covers the panels of dialogues. So it is light enough for their dark letters, and dark
/// enough for the light ones of menus.
DRAW("OPTIONS0")
{
    MenuStone(to, 0.64);
}

/// The hide on which packs are emptied.
DRAW("INVENTOR")
{
    Stone(to, Whole, Pens::Earth, 0.4, 6, 0.5);
    Bevel(to, Whole, Pens::Earth);
    for (int at = 8; at < Whole.width - 8; at += 6) { // stitches
        for (const int y : {4, 195})
            Fill(to, {at, y, 3, 1}, Pens::Straw.At(3));
        for (const int x : {4, 315})
            if (at < Whole.height - 8)
                Fill(to, {x, at, 1, 3}, Pens::Straw.At(3));
    }
}

DRAW("OPTIONS1")
{
    TitleMenu(to, Hour::Night);
}

} // namespace

void TitleMenu(Picture& to, Hour hour)
{
    MenuStone(to, 0.56);
    const bool night = hour == Hour::Night;
    const Area window{14, 13, 292, 62};
    Picture view = to;
    Sky(view, {window.x, window.y, window.width, 46}, hour, 7);
    Draw(view, {window.x, window.y, window.width, 50},
         {.crest = 48, .height = 7, .length = 70, .ramp = {223, 219}, .tone = 0.55, .seed = 3});
    const LampHill hill{.x = 84, .shore = 58, .size = 0.42f, .burns = night};
    if (night)
        DrawByNight(view, window, hill);
    else
        Draw(view, hill);
    const Area sea{window.x, 58, window.width, 17};
    Lake(view, sea, hour, 5);
    if (night) {
        Sparkle(view, sea, 84, 6);
        Beam(view, window, {86, 21}, {288, 57}); // towards the boat
    }
    Picture boat(to.width, to.height);
    Boat(true).DrawOn(boat, {.foot = {288, 67}, .scale = 5, .turn = 180, .tilt = 4});
    if (night)
        Nightfall(boat, std::array{Beacon{240, 50, 90}});
    Lay(view, boat, 0, 0);
    Things::Lettering("THE LARDER", Letters("PUZZLE"), Glaze(Pens::Straw, 0.05f, 0.6f))
        .DrawOn(view, {.foot = {196, 41}, .scale = 1.75f, .tilt = 0});
    Copy(to, view, window);
    Bevel(to, window.Inside(-1), Pens::Slate, true);
    Bevel(to, window.Inside(-2), Pens::Slate);

    for (int i = 0; i < 5; i++) // hollows for the five buttons
        Bevel(to, {109, 81 + 19 * i, 102, 17}, Pens::Slate, true);
}

} // namespace Quillmere::Sample
