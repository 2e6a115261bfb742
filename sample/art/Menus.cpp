/*
 * Draws full-screen backgrounds for menus: bevelled stone, a stitched hide, and stone with a
 * landscape set into it. TitleMenu builds the landscape in pictures of its own, from the sky
 * forward to the boat and the lettering, and copies just the window back onto the stone. The hour
 * decides whether the lamp's glow, beam and night colours are added.
 */
#include "sample/art/Menus.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Letters.hpp"
#include "sample/art/Things.hpp"
#include "sample/art/Tone.hpp"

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
    // Studs in the corners, 4 pixels in from each edge: 319 - 4 = 315 and 199 - 4 = 195.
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
    // One loop serves all four sides, with stitches and gaps of 3 pixels each. The rows run on to
    // 308, while the test below stops the columns at 188.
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
    // A copy, so that whatever is drawn past the window's edges never reaches the stone.
    Picture view = to;
    // Sky and far hills reach down to rows 58 and 62; the sea, drawn later from row 58, covers
    // their lower ends.
    Sky(view, {window.x, window.y, window.width, 46}, hour, 7);
    Draw(view, {window.x, window.y, window.width, 50},
         {.crest = 48, .height = 7, .length = 70, .ramp = {223, 219}, .tone = 0.55, .seed = 3});
    // Skillet Hill, with the light that brings the boats home.
    Picture land(to.width, to.height);
    for (int x = window.x; x < 196; x++) {
        const double round = (x - 84) / 72.0;
        // The hill is highest at column 84, near row 35, where the tower stands. At column 156
        // round is 1 and the crest has sunk to about row 57, before noise.
        const int crest = Floor(60 - 25 * std::exp(-2.2 * round * round) + 3 * Noise(x / 9.0, 0, 3));
        for (int y = crest; y < 60; y++) {
            const double grass = Clouds(x / 5.0, y / 3.0, 8) - 0.5;
            land.Set(x, y, Tone(Pens::FarGrass, 0.5 - 0.2 * round + 0.4 * grass + (y == crest ? 0.35 : 0), x, y));
        }
    }
    for (const Vec3 pine : {Vec3{22, 60, 2.2f},
                            {31, 59, 2.8f},
                            {41, 58, 2.4f},
                            {50, 55, 1.9f},
                            {112, 52, 2},
                            {121, 56, 2.6f},
                            {129, 57, 2.1f},
                            {143, 60, 2.7f},
                            {152, 60, 2.2f}})
        Pine(static_cast<int>(pine.x)).DrawOn(land, {.foot = {pine.x, pine.y}, .scale = pine.z});
    LampTower(night).DrawOn(land, {.foot = {84, 37}, .scale = 4.4f, .tilt = 2});
    // The glow falls on the sky before the land covers it. The land is still a picture of its own
    // here, so Nightfall darkens it without darkening the sky again.
    if (night) {
        Glow(view, window, 84, 22, 60);
        Nightfall(land, std::array{Beacon{84, 22, 60}});
    }
    Lay(view, land, 0, 0);
    const Area sea{window.x, 58, window.width, 17};
    Lake(view, sea, hour, 5);
    if (night) {
        // Lies under the lamp's column, 84, and comes after the lake, which would paint over it.
        Sparkle(view, sea, 84, 6);
        for (int y = window.y; y < window.Bottom(); y++) { // a beam towards the boat, and a glow round the lamp
            for (int x = 84; x < window.Right(); x++) {
                // 204 columns lead from the lamp at 84 to the boat at 288.
                const double along = (x - 84) / 204.0;
                const double aside = std::abs(y - std::lerp(22.0, 57.0, along)) / (1.5 + 12 * along);
                const double light = 2.6 * (1 - Smooth(0.5, 1, aside)) * (1 - 0.6 * along);
                // Whole steps go to every pixel and the rest is spread by Among: a light of 2.6
                // gives 2 steps, and a third to a share of 0.6.
                const int steps = Floor(light);
                view.Set(x, y, Lighter(view.At(x, y), steps + Among(light - steps, x, y)));
            }
        }
    }
    Picture boat(to.width, to.height);
    // Kept apart until the beam is done, so that the beam does not lighten it and Nightfall
    // touches nothing else.
    Boat(true).DrawOn(boat, {.foot = {288, 67}, .scale = 5, .turn = 180, .tilt = 4});
    if (night)
        Nightfall(boat, std::array{Beacon{240, 50, 90}});
    Lay(view, boat, 0, 0);
    // Comes after all night effects, so the letters keep their full colours.
    Things::Lettering("THE LARDER", Letters("PUZZLE"), Glaze(Pens::Straw, 0.05f, 0.6f))
        .DrawOn(view, {.foot = {196, 41}, .scale = 1.75f, .tilt = 0});
    Copy(to, view, window);
    // Negative insets grow the window, so this frame lies on the stone around the view.
    Bevel(to, window.Inside(-1), Pens::Slate, true);
    Bevel(to, window.Inside(-2), Pens::Slate);

    for (int i = 0; i < 5; i++) // hollows for the five buttons
        Bevel(to, {109, 81 + 19 * i, 102, 17}, Pens::Slate, true);
}

} // namespace Quillmere::Sample
