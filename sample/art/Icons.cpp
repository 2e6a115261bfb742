/*
 * Builds the faces of two button sets, BICONS1 and BICONS2, and registers them while the program's
 * static objects are set up. The lambda at the end gives both sets the same sizes and the same
 * ranges of numbers, with one drawing for each set that differs in its pressed flag. That drawing
 * calls DrawFace, which picks a bare arrow, a road, a word, a mark, a plain stone or, for the
 * remaining numbers, an icon. An icon is a stone with a model from SignOf laid over it. The models
 * are heaps of balls and limbs around the origin, so they can be centred without knowing their
 * shape.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/Letters.hpp"
#include "sample/art/People.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Things.hpp"
#include "sample/art/Tone.hpp"

#include <cmath>

// The stones of all screens. A stone has the same number in both sets: at rest in the first, pressed in the second.

namespace Quillmere::Sample {

namespace {

using namespace Pens;
using namespace Things;

/// A thing on a stone, seen from the front.
struct Sign {
    // Modelled around the origin, because DrawIcon puts the origin at the middle of the stone.
    Clay thing;
    // Size of one unit of the model in the picture. Long things take a smaller one: the crossbow
    // has 5, most others about 7.5.
    float scale = 7;
    float turn = 0;
};

// The first point stands straight up, as 1.5708 is a quarter turn; the others follow at equal
// angles, 72 degrees apart for five points. Zero points would leave the bare ball.
Clay Star(Glaze glaze, int points)
{
    Clay star;
    star.Ball({0, 0, 0}, 0.38f, glaze);
    for (int i = 0; i < points; i++) {
        const float angle = 1.5708f + 6.2832f * static_cast<float>(i) / static_cast<float>(points);
        star.Limb({0, 0, 0}, {1.15f * std::cos(angle), 1.15f * std::sin(angle), 0}, 0.3f, 0.05f, glaze);
    }
    return star;
}

/// An arrow that points to an angle; 0 is to the right.
Clay Arrow(Glaze glaze, float degrees)
{
    Clay arrow;
    arrow.Limb({-1.1f, 0, 0}, {0.35f, 0, 0}, 0.24f, 0.24f, glaze);
    // The head is a stack of level strips that start at x = 0.25 and get shorter away from the
    // middle: 1.1 is the end at y = 0, and 0.26 at y = 0.7. The limit is 0.71 so that rounding in
    // the repeated additions can't lose the last strip.
    for (float y = -0.7f; y <= 0.71f; y += 0.14f)
        arrow.Limb({0.25f, y, 0}, {1.1f - 1.2f * std::abs(y), y, 0}, 0.12f, 0.12f, glaze);
    // The arrow is built pointing right and then added, turned, to a second Clay, so the shape
    // above needs no trigonometry.
    Clay turned;
    turned.Add(arrow, Affine::Of({}, Quaternion::Around({0, 0, 1}, degrees), {1, 1, 1}));
    return turned;
}

// Thirty balls, 0.2094 apart in angle, close a full circle of 6.28. They overlap, so they look
// like one ring with an open middle; every fifth one carries a tooth, which makes six.
Clay Cog()
{
    Clay cog;
    for (int i = 0; i < 30; i++) {
        const float angle = 0.2094f * static_cast<float>(i);
        cog.Ball({0.72f * std::cos(angle), 0.72f * std::sin(angle), 0}, 0.24f, Glaze(Straw, 0, 0.5f));
        if (i % 5 == 0)
            cog.Limb({0.8f * std::cos(angle), 0.8f * std::sin(angle), 0},
                     {1.15f * std::cos(angle), 1.15f * std::sin(angle), 0}, 0.2f, 0.19f, Glaze(Straw, 0, 0.5f));
    }
    return cog;
}

// Nine pairs of sloping limbs run from the ridge down to both sides. They stand 0.2 apart and are
// thicker than that, so the walls have no gaps. The dark entrance lies at z = 0.9, in front of the
// foremost pair.
Clay Tent()
{
    Clay tent;
    for (float z = -0.8f; z <= 0.81f; z += 0.2f)
        for (const float side : {-1.f, 1.f})
            tent.Limb({0, 0.9f, z}, {side * 1.1f, -0.8f, z}, 0.14f, 0.16f, Glaze(Linen, 0.15f));
    tent.Ball({0, -0.45f, 0.9f}, {0.35f, 0.5f, 0.1f}, Glaze(16, 18))
        .Limb({0, 0.85f, 0.9f}, {0, 1.2f, 0.9f}, 0.06f, 0.05f, Wood);
    return tent;
}

// The level bar is drawn in both cases and makes a minus; the upright turns it into a plus. Both
// are centred on the glass at (-0.2, 0.2), not on the origin, because the handle takes up the
// lower right.
Clay Lens(bool plus)
{
    Clay lens;
    for (int i = 0; i < 24; i++)
        lens.Ball({-0.2f + 0.72f * std::cos(0.2618f * static_cast<float>(i)),
                   0.2f + 0.72f * std::sin(0.2618f * static_cast<float>(i)), 0},
                  0.14f, Glaze(Straw, 0, 0.5f));
    lens.Ball({-0.2f, 0.2f, -0.1f}, {0.65f, 0.65f, 0.1f}, Glaze(Water, 0.15f))
        .Limb({0.35f, -0.35f, 0}, {1.0f, -1.0f, 0}, 0.15f, 0.17f, Wood);
    lens.Limb({-0.5f, 0.2f, 0.2f}, {0.1f, 0.2f, 0.2f}, 0.09f, 0.09f, Glaze(Red));
    if (plus)
        lens.Limb({-0.2f, -0.1f, 0.2f}, {-0.2f, 0.5f, 0.2f}, 0.09f, 0.09f, Glaze(Red));
    return lens;
}

Clay Boots()
{
    Clay boots;
    for (const float x : {-0.75f, 0.35f}) {
        // The left boot stands 0.3 lower, so that the pair looks like a stride.
        const float up = x < 0 ? -0.3f : 0.f;
        boots.Limb({x, 0.9f + up, 0}, {x - 0.05f, -0.45f + up, 0}, 0.3f, 0.26f, Wood)
            .Limb({x - 0.05f, -0.5f + up, 0}, {x - 0.55f, -0.62f + up, 0}, 0.26f, 0.2f, Wood);
        boots.Ball({x, 0.95f + up, 0}, {0.36f, 0.12f, 0.3f}, Linen);
    }
    return boots;
}

// White, iris, pupil and glint lie one before the other with growing z, so a part moved back would
// vanish in the one behind it. The lid is half a sine wave of eleven balls: y is 0.1 at both
// corners and 0.82 in the middle.
Clay Eye()
{
    Clay eye;
    eye.Ball({0, 0, 0}, {1.2f, 0.68f, 0.4f}, Glaze(Linen, 0.25f))
        .Ball({0, 0, 0.3f}, {0.45f, 0.5f, 0.2f}, Glaze(Blue, -0.1f));
    eye.Ball({0, 0, 0.48f}, {0.2f, 0.24f, 0.1f}, Glaze(24, 25)).Ball({-0.15f, 0.18f, 0.55f}, 0.1f, Glaze(Cloud, 0.5f));
    for (int i = 0; i <= 10; i++)
        eye.Ball(
            {-1.15f + 0.23f * static_cast<float>(i), 0.72f * std::sin(0.314f * static_cast<float>(i)) + 0.1f, 0.2f},
            0.14f, Skin);
    return eye;
}

Clay Moon()
{
    Clay moon;
    // A crescent out of nineteen balls on an arc from 0.9 to 5.4 radians, open to the right. Their
    // radius follows half a sine wave: 0.06 at both tips and 0.36 at the tenth ball. The small
    // star sits in the opening.
    for (int i = 0; i <= 18; i++) {
        const float angle = 0.9f + 0.25f * static_cast<float>(i);
        moon.Ball({0.2f + 0.85f * std::cos(angle), 0.85f * std::sin(angle), 0},
                  0.06f + 0.3f * std::sin(static_cast<float>(i) * 0.1745f), Glaze(Straw, 0.2f, 0.3f));
    }
    moon.Add(Star(Glaze(Cloud, 0.2f), 4), Affine::Of({0.75f, 0.45f, 0}, {}, {0.32f, 0.32f, 0.32f}));
    return moon;
}

// Seven by seven flattened balls fill the square face. The five spots have their centres at z =
// 0.62, just before the face's 0.6, or they would be hidden in it.
Clay Die()
{
    Clay die;
    for (float x = -0.6f; x <= 0.61f; x += 0.2f)
        for (float y = -0.6f; y <= 0.61f; y += 0.2f)
            die.Ball({x, y, 0}, {0.24f, 0.24f, 0.6f}, Glaze(Linen, 0.15f));
    for (const Vec3 spot :
         {Vec3{-0.4f, 0.4f, 0.62f}, {0.4f, -0.4f, 0.62f}, {0, 0, 0.62f}, {0.4f, 0.4f, 0.62f}, {-0.4f, -0.4f, 0.62f}})
        die.Ball(spot, 0.14f, Glaze(80, 83));
    return die;
}

Clay Quarrel(Glaze head, Glaze feathers)
{
    Clay quarrel;
    quarrel.Limb({-1.5f, -0.7f, 0}, {0.9f, 0.42f, 0}, 0.11f, 0.11f, Wood)
        .Limb({0.85f, 0.4f, 0}, {1.7f, 0.8f, 0}, 0.3f, 0.04f, head);
    // The two feathers start at one point of the shaft and spread: their ends are at y = -1.1 and
    // y = -0.4.
    for (const float side : {-1.f, 1.f})
        quarrel.Limb({-0.95f, -0.44f, 0}, {-1.6f - 0.14f * side, -0.75f + 0.35f * side, 0}, 0.1f, 0.14f, feathers);
    return quarrel;
}

Clay Drop()
{
    Clay drop;
    drop.Ball({0, -0.35f, 0}, {0.68f, 0.65f, 0.6f}, Glaze(Blue, 0.1f, 0.7f))
        .Limb({0, -0.1f, 0}, {0, 1.0f, 0}, 0.5f, 0.04f, Glaze(Blue, 0.1f, 0.7f));
    return drop;
}

Clay Fire()
{
    Clay fire;
    // The outer tongues lean inwards and end at 0.4, the middle one at 1.15. Comparing x with 0 is
    // exact here, because x comes straight from the list. The brighter tongue lies in front of
    // them, at z = 0.4.
    for (const float x : {-0.45f, 0.f, 0.45f})
        fire.Limb({x, -0.6f, 0}, {x * 0.4f + 0.1f, x == 0 ? 1.15f : 0.4f, 0}, 0.42f, 0.04f, Glaze(Flame, 0.05f));
    fire.Limb({0, -0.6f, 0.4f}, {0.05f, 0.15f, 0.4f}, 0.26f, 0.04f, Glaze(Flame, 0.5f));
    return fire;
}

// A curl starts where its line ends, since its offset is zero for the first ball, and goes round
// by 4 radians, a bit more than half a circle. The middle line is 0.25 longer than the other two.
Clay Gust()
{
    Clay gust;
    for (int row = 0; row < 3; row++) {
        const float y = 0.25f - 0.55f * static_cast<float>(row);
        gust.Limb({-1.2f, y, 0}, {0.4f + 0.25f * static_cast<float>(row % 2), y, 0}, 0.12f, 0.14f, Glaze(Cloud, 0.1f));
        for (int i = 0; i < 9; i++)
            gust.Ball({0.5f + 0.25f * static_cast<float>(row % 2) + 0.3f * std::sin(0.5f * static_cast<float>(i)),
                       y + 0.3f - 0.3f * std::cos(0.5f * static_cast<float>(i)), 0},
                      0.13f, Glaze(Cloud, 0.1f));
    }
    return gust;
}

Clay Sprout()
{
    Clay sprout;
    sprout.Limb({0, -1.0f, 0}, {0, 0.3f, 0}, 0.12f, 0.1f, Green);
    // The turn takes the sign of the side, so that the two leaves mirror each other.
    for (const float side : {-1.f, 1.f})
        sprout.Ball({side * 0.55f, 0.35f, 0}, {0.6f, 0.3f, 0.15f}, Glaze(Green, 0.1f),
                    Quaternion::Around({0, 0, 1}, side * 28));
    sprout.Ball({0, 0.8f, 0}, {0.22f, 0.4f, 0.15f}, Glaze(Green, 0.2f));
    return sprout;
}

Clay Mountain()
{
    Clay mountain;
    mountain.Limb({-0.35f, -0.7f, 0}, {-0.25f, 0.85f, 0}, 0.85f, 0.1f, Iron)
        .Limb({0.6f, -0.75f, 0.2f}, {0.6f, 0.2f, 0.2f}, 0.6f, 0.1f, Glaze(Iron, -0.1f));
    mountain.Limb({-0.25f, 0.55f, 0.3f}, {-0.25f, 0.95f, 0.1f}, 0.25f, 0.08f, Glaze(Cloud, 0.2f));
    return mountain;
}

// Chooses the model and its size for a number that reaches DrawIcon. The turn is left at 0 in all
// cases. A new number needs a case here and must also be in the ranges registered at the end.
Sign SignOf(int number)
{
    const Glaze brass(Straw, 0, 0.5f);
    switch (number) {
    case 5: { // overhead map
        Clay map = Note(Green);
        map.Limb({-0.4f, -0.3f, 0.2f}, {0.4f, 0.5f, 0.2f}, 0.1f, 0.1f, Red)
            .Limb({-0.4f, 0.5f, 0.2f}, {0.4f, -0.3f, 0.2f}, 0.1f, 0.1f, Red);
        return {map, 7.5f};
    }
    case 6:
        return {Star(Glaze(Magic, 0.25f, 0.6f), 8), 7.5f}; // cast
    case 7:
        return {Book(Red, brass), 7.5f}; // bookmark
    case 10:
        return {Tent(), 7.5f}; // camp
    case 11:
        return {Cog(), 7.2f}; // options
    case 12:
        return {Lens(true), 7.5f}; // nearer
    case 13:
        return {Lens(false), 7.5f}; // farther
    case 14:
        return {Scroll(brass), 8}; // full map
    case 15:
    case 50:
        return {Arrow(Glaze(Ember, 0, 0.3f), 180), 7.5f}; // back
    case 16:
        return {Key(brass, 2), 8.5f}; // use
    case 34:
        return {Crossbow(Wood, Iron, true), 5}; // shoot
    case 36:
        return {Boots(), 7.2f}; // retreat
    case 37:
        return {Shield(Iron, Blue, brass), 7.5f}; // defend
    case 38:
        return {Eye(), 8}; // inspect
    case 39:
        return {Moon(), 7.2f}; // rest
    case 40:
        return {Die(), 8}; // auto
    case 41:
        // Cases 41 to 48 have the colours of pictures 36 to 43 of INVSHP1, in the same order: 44
        // here is 39 there, poison green with linen feathers. A colour changed in one place has to
        // be changed in the other.
        return {Quarrel(Moss, Linen), 7}; // quarrels, as they lie in the pack
    case 42:
        return {Quarrel(Iron, Blue), 7};
    case 43:
        return {Quarrel({24, 29}, Red), 7};
    case 44:
        return {Quarrel(Leaf, Linen), 7};
    case 45:
        return {Quarrel(Leaf, Blue), 7};
    case 46:
        return {Quarrel(Leaf, Red), 7};
    case 47:
        return {Quarrel(Glaze(Flame, 0.2f), Ember), 7};
    case 48:
        return {Quarrel(Glaze(Spark, 0.1f), Water), 7};
    case 49:
    case 52:
        return {Arrow(Glaze(Green, 0.1f, 0.3f), 0), 7.5f}; // other page, shop page
    case 51:
        return {Fire(), 7.5f}; // schools
    case 53:
        return {Gust(), 7.5f};
    case 54:
        return {Drop(), 7.5f};
    case 55:
        return {Sprout(), 7.5f};
    case 56:
        return {Mountain(), 7.5f};
    case 57:
        return {Star(Glaze(Straw, 0.15f, 0.6f), 5), 7.5f};
    default:
        // An empty model, for numbers without a sign. The ranges registered below hold no such
        // number.
        return {};
    }
}

// Fills the whole picture, so it has to come before anything that lies on the stone. The second
// bevel runs one pixel inside the first and gives the edge its double width. A pressed stone is
// darker, 0.4 instead of 0.56.
void DrawStone(Picture& to, int number, bool pressed)
{
    Stone(to, {0, 0, to.width, to.height}, Linen, pressed ? 0.4 : 0.56, number);
    Bevel(to, {0, 0, to.width, to.height}, Linen, pressed);
    Bevel(to, Area{0, 0, to.width, to.height}.Inside(1), {153, 158}, pressed);
}

void DrawIcon(Picture& to, int number, bool pressed)
{
    DrawStone(to, number, pressed);
    const Sign sign = SignOf(number);
    // A pressed thing moves one pixel right and down along with its stone: on 35 by 21 pixels the
    // middle goes from (17.5, 10.5) to (18.5, 11.5).
    const float shift = pressed ? 1 : 0;
    sign.thing.DrawOn(to,
                      {.foot = {static_cast<float>(to.width) / 2 + shift, static_cast<float>(to.height) / 2 + shift},
                       .scale = sign.scale,
                       .turn = sign.turn,
                       .tilt = 0,
                       .outline = 16});
}

/// A road to the horizon; whoever follows it has a light.
void DrawRoadIcon(Picture& to, bool followed, bool pressed)
{
    DrawStone(to, 8, pressed);
    for (int y = 3; y < to.height - 3; y++) {
        // Goes from 0 at the horizon to 1 at the lower edge, for a height of 21. The road's half
        // width grows with it from 1.2 to 7.2 pixels, while its middle swings around x = 17. The
        // margins of the loops keep the bevels visible.
        const double near = (y - 3) / 14.0;
        for (int x = 4; x < to.width - 4; x++) {
            const double middle = 17 + 7 * std::sin(near * 4) * (1 - near * 0.4);
            const bool road = std::abs(x - middle) < 1.2 + 6 * near;
            to.Set(x, y,
                   road ? Tone(Straw, (followed ? 0.75 : 0.4) - 0.2 * std::abs(x - middle) / 8, x, y)
                        : Tone(Green, (followed ? 0.5 : 0.25) + 0.2 * Clouds(x / 4.0, y / 3.0, 2), x, y));
        }
    }
    if (followed)
        Lantern(Glaze(Flame, 0.5f)).DrawOn(to, {.foot = {26, 12}, .scale = 4.8f, .tilt = 0, .outline = 16});
}

/// A round or square hole in the stone, with a bright stone in it when it is on.
void DrawMark(Picture& to, bool round, bool on, bool hovered)
{
    const Vec2 middle{6, 5};
    Clay mark;
    // Adds one layer, either a ball or nine upright limbs that form a square. A size below 1 means
    // the inner layer, which is moved forward to z = 0.6 so that the outer one can't cover it. For
    // the square, 0.72 and 0.28 add up to 1, so it reaches as far as the ball.
    const auto put = [&](float size, Glaze glaze) {
        if (round)
            mark.Ball({0, 0, size < 1 ? 0.6f : 0.f}, {size, size, 0.4f}, glaze);
        else
            for (float x = -1; x <= 1.01f; x += 0.25f)
                mark.Limb({x * size * 0.72f, -size * 0.72f, size < 1 ? 0.6f : 0.f},
                          {x * size * 0.72f, size * 0.72f, size < 1 ? 0.6f : 0.f}, 0.28f * size, 0.28f * size, glaze);
    };
    put(1.05f, Glaze(Linen, hovered ? 0.2f : 0));
    put(0.66f, on ? Glaze(Ember, 0.15f, 0.5f) : Glaze(24, 26));
    mark.DrawOn(to, {.foot = middle, .scale = 3.6f, .tilt = 0, .outline = 16});
}

/// A word on a low stone.
void DrawWord(Picture& to, std::string_view word, bool pressed)
{
    DrawStone(to, 20, pressed);
    // The flag counts as 0 or 1 here, so a pressed word moves by one pixel with the stone.
    WriteCentred(to, pressed, to.width + pressed, 5 + pressed, word, Cream, Shadow);
}

// Draws no stone, so the picture stays clear around the arrow. A pressed arrow gets brighter and
// doesn't move.
void DrawArrow(Picture& to, float degrees, bool pressed)
{
    const Vec2 middle{static_cast<float>(to.width) / 2, static_cast<float>(to.height) / 2};
    Arrow(Glaze(Ember, pressed ? 0.2f : 0, 0.4f), degrees)
        .DrawOn(to, {.foot = middle, .scale = 3.2f, .tilt = 0, .outline = 16});
}

/// One picture of either set.
void DrawFace(Picture& to, int number, bool pressed)
{
    // Among the marks, even numbers are on and odd ones off. Number 25 is drawn at rest in both
    // sets.
    switch (number) {
    case 0:
        return DrawArrow(to, 90, pressed);
    case 1:
        return DrawArrow(to, 90, pressed);
    case 2:
        return DrawArrow(to, 270, pressed);
    case 3:
        return DrawArrow(to, 180, pressed);
    case 4:
        return DrawArrow(to, 0, pressed);
    case 8:
    case 9:
        return DrawRoadIcon(to, number == 8, pressed);
    case 20:
        return DrawWord(to, "Leave", pressed);
    case 60:
        return DrawWord(to, "Fold", pressed);
    case 66:
        return DrawWord(to, "Close", pressed);
    case 25:
        return DrawStone(to, number, false);
    case 26:
    case 27:
    case 62:
    case 63:
        return DrawMark(to, true, number % 2 == 0, pressed);
    case 28:
    case 29:
    case 64:
    case 65:
        return DrawMark(to, false, number % 2 == 0, pressed);
    default:
        return DrawIcon(to, number, pressed);
    }
}

const bool added = [] {
    // Arrows are as large as their narrowest buttons; marks stand at the left end of theirs.
    const std::vector<PictureRun> runs = {{1, 10, 8},  {2, 17, 8},  {2, 16, 10},  {15, 35, 21}, {1, 35, 15},
                                          {5, 35, 21}, {4, 14, 10}, {30, 35, 21}, {1, 35, 15},  {1, 35, 21},
                                          {4, 14, 10}, {1, 35, 15}, {5, 35, 21}};
    // The runs above give the numbers their sizes: 1 + 2 + 2 pictures come first, so 5 to 19 have
    // 35 by 21 pixels and 20, a word, has 35 by 15. They add up to 72. Numbers outside these
    // ranges, such as 17 to 19, keep their numbered stones.
    const std::pair<int, int> drawn[] = {{0, 16}, {20, 20}, {25, 29}, {34, 34}, {36, 57}, {60, 60}, {62, 66}};
    for (const bool pressed : {false, true}) {
        const std::string_view set = pressed ? "BICONS2" : "BICONS1";
        SetAdded(set, runs);
        // The drawing runs later, after this loop has ended, so it holds its own copy of the flag;
        // a reference would point to a variable that is gone.
        for (const auto& [first, last] : drawn)
            DrawingAdded(
                __FILE__, [pressed](Picture& to, int number) { DrawFace(to, number, pressed); }, set, first, last);
    }
    return true;
}();

} // namespace

} // namespace Quillmere::Sample
