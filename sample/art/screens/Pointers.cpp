/*
 * Draws the pointers of two picture sets: small things modelled in clay, and words written flat.
 * Both sets begin with the same spoon and hand from DrawPointer; the second adds an hourglass, a
 * magnifying glass, a ring for aiming and two tables of words. The clay things share the view in
 * Front. A number picks the picture, so the runs, the number ranges and the word tables have to
 * stay in step.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Things.hpp"

// Pointers, and the words that they turn into over things to do.

namespace Quillmere::Sample {

namespace {

// The foot is where a model's origin lands, here the middle of a 14 by 14 picture. At scale 5 the
// hand's fingertip at (-1, 1.2) comes out 5 to the left of it and 6 above, near pixel (2, 1).
constexpr View Front{.foot = {7, 7}, .scale = 5, .tilt = 0, .outline = 16};

/// The tip of each pointer is in its upper left corner.
void DrawPointer(Picture& to, int number)
{
    Clay pointer;
    if (number == 0) { // a spoon
        pointer.Ball({-0.62f, 0.72f, 0}, {0.62f, 0.42f, 0.25f}, Glaze(Pens::Iron, 0.25f, 0.6f),
                     Quaternion::Around({0, 0, 1}, -45));
        pointer.Limb({-0.25f, 0.3f, 0}, {0.95f, -1.1f, 0}, 0.17f, 0.2f, Glaze(Pens::Iron, 0.1f));
    } else { // a hand
        const Glaze skin(Pens::Skin, 0.15f);
        pointer.Limb({-1.0f, 1.2f, 0}, {-0.1f, 0, 0}, 0.2f, 0.26f, skin)
            .Ball({0.25f, -0.35f, 0}, {0.6f, 0.55f, 0.4f}, skin);
        for (const float finger : {0.1f, 0.42f, 0.72f})
            pointer.Ball({finger, 0.12f - 0.25f * finger, 0.35f}, 0.22f, Glaze(Pens::Skin, 0.2f));
        pointer.Limb({0.5f, -0.75f, 0}, {0.9f, -1.15f, 0}, 0.42f, 0.42f, Pens::Blue);
    }
    pointer.DrawOn(to, Front);
}

PICTURES("POINTER", {2, 14, 14});
DRAW("POINTER", 0, 1)
{
    DrawPointer(to, number);
}

void DrawWord(Picture& to, std::string_view word)
{
    const int x = (to.width - TextWidth(word)) / 2;
    for (const int dx : {-1, 0, 1}) // a dark rim, so that it can be read on everything
        for (const int dy : {-1, 0, 1})
            Write(to, x + dx, 1 + dy, word, Pens::Shadow);
    // Written last, since the nine dark copies cover the middle too. Row 1 leaves row 0 free for
    // the rim.
    Write(to, x, 1, word, Pens::Cream);
}

// The runs count on from each other: 0 to 3 are small, 4 to 18 hold words, 19 is small again, and
// 20 to 23 are wider for the names of houses.
PICTURES("POINTERG", {4, 14, 14}, {15, 40, 10}, {1, 14, 14}, {4, 60, 10});
DRAW("POINTERG", 0, 1)
{
    DrawPointer(to, number);
}

// Wait
DRAW("POINTERG", 2)
{
    Clay glass;
    for (const float end : {-1.f, 1.f}) {
        glass.Limb({0, 0, 0}, {0, end * 0.75f, 0}, 0.14f, 0.56f, Glaze(Pens::Water, 0.2f, 0.4f));
        glass.Ball({0, end * 1.12f, 0}, {0.8f, 0.18f, 0.5f}, Pens::Wood);
    }
    glass.Ball({0, -0.7f, 0.5f}, {0.42f, 0.3f, 0.2f}, Glaze(Pens::Straw, 0.1f));
    glass.DrawOn(to, Front);
}

// Look
DRAW("POINTERG", 3)
{
    Clay lens;
    // Twenty steps of 0.3142 make a full turn. The balls are 0.34 wide and about 0.23 apart, so
    // they close to a ring.
    for (int i = 0; i < 20; i++)
        lens.Ball({-0.2f + 0.72f * std::cos(0.3142f * static_cast<float>(i)),
                   0.2f + 0.72f * std::sin(0.3142f * static_cast<float>(i)), 0},
                  0.17f, Glaze(Pens::Straw, 0, 0.5f));
    lens.Ball({-0.2f, 0.2f, -0.1f}, {0.6f, 0.6f, 0.1f}, Glaze(Pens::Water, 0.2f))
        .Limb({0.4f, -0.4f, 0}, {1.0f, -1.0f, 0}, 0.2f, 0.22f, Pens::Wood);
    lens.DrawOn(to, Front);
}

DRAW("POINTERG", 4, 18)
{
    constexpr std::string_view words[] = {"Talk", "Enter", "Leave", "Look", "Sleep", "Buy",  "Mend", "Play",
                                          "Fly",  "Heal",  "Take",  "Open", "Up",    "Down", "Read"};
    DrawWord(to, words[number - 4]);
}

// The houses of Fennel Cross
DRAW("POINTERG", 20, 23)
{
    constexpr std::string_view houses[] = {"Inn", "Shop", "Mill", "Small Lamp"};
    DrawWord(to, houses[number - 20]);
}

// Aim
DRAW("POINTERG", 19)
{
    Clay ring;
    for (int i = 0; i < 20; i++)
        ring.Ball(
            {0.85f * std::cos(0.3142f * static_cast<float>(i)), 0.85f * std::sin(0.3142f * static_cast<float>(i)), 0},
            0.16f, Glaze(Pens::Ember, 0.2f));
    // The strokes run from 0.45 to 1.2, across the ring at 0.85, and leave the middle clear.
    for (const Vec2 way : {Vec2{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        ring.Limb({way.x * 0.45f, way.y * 0.45f, 0}, {way.x * 1.2f, way.y * 1.2f, 0}, 0.12f, 0.1f,
                  Glaze(Pens::Ember, 0.2f));
    ring.DrawOn(to, Front);
}

} // namespace

} // namespace Quillmere::Sample
