/*
 * Picks the model of a screen sign by its number and builds it from balls and limbs, as the pack
 * items are built. SignOf is the way in: it calls one maker, from here or from the shared Things,
 * and returns the Clay together with a number that suits it. The makers keep no state; they fill a
 * fresh Clay around the origin, with y upwards and a higher z in front, so details get a larger z
 * than the part they lie on. Arrow stands outside the unnamed namespace and can be called from
 * other files too.
 */
#include "sample/art/things/Signs.hpp"

#include "sample/art/things/Things.hpp"

#include <cmath>

// The signs on the stones of all screens: one thing for each action.

namespace Quillmere::Sample {

namespace {

using namespace Pens;
using namespace Things;

// The first ray points straight up and the others are spread evenly, 72 degrees apart for 5
// points. Rays thin from 0.3 to 0.05, and the ball covers the place where they meet. With 0 points
// only the ball is left, and the division in the loop is not reached.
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

Clay Cog()
{
    Clay cog;
    // Thirty steps of 0.2094 go round once, 12 degrees each. Every fifth ball gets a tooth, which
    // makes six, 60 degrees apart; a ball count that 5 does not divide would space them unevenly.
    for (int i = 0; i < 30; i++) {
        const float angle = 0.2094f * static_cast<float>(i);
        cog.Ball({0.72f * std::cos(angle), 0.72f * std::sin(angle), 0}, 0.24f, Glaze(Straw, 0, 0.5f));
        if (i % 5 == 0)
            cog.Limb({0.8f * std::cos(angle), 0.8f * std::sin(angle), 0},
                     {1.15f * std::cos(angle), 1.15f * std::sin(angle), 0}, 0.2f, 0.19f, Glaze(Straw, 0, 0.5f));
    }
    return cog;
}

Clay Tent()
{
    Clay tent;
    // Nine pairs of poles close behind each other make the cloth. The limit of 0.81 catches the
    // pair at 0.8 in spite of rounding in the sum. The dark entrance at z 0.9 lies in front of
    // that last pair.
    for (float z = -0.8f; z <= 0.81f; z += 0.2f)
        for (const float side : {-1.f, 1.f})
            tent.Limb({0, 0.9f, z}, {side * 1.1f, -0.8f, z}, 0.14f, 0.16f, Glaze(Linen, 0.15f));
    tent.Ball({0, -0.45f, 0.9f}, {0.35f, 0.5f, 0.1f}, Glaze(16, 18))
        .Limb({0, 0.85f, 0.9f}, {0, 1.2f, 0.9f}, 0.06f, 0.05f, Wood);
    return tent;
}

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
        // The left boot stands 0.3 lower, so the pair seems to be walking. The offset goes into
        // each part, cuff included, to keep the boot whole.
        const float up = x < 0 ? -0.3f : 0.f;
        boots.Limb({x, 0.9f + up, 0}, {x - 0.05f, -0.45f + up, 0}, 0.3f, 0.26f, Wood)
            .Limb({x - 0.05f, -0.5f + up, 0}, {x - 0.55f, -0.62f + up, 0}, 0.26f, 0.2f, Wood);
        boots.Ball({x, 0.95f + up, 0}, {0.36f, 0.12f, 0.3f}, Linen);
    }
    return boots;
}

Clay Eye()
{
    Clay eye;
    // The parts are layered by z: the white reaches 0.4, the iris 0.5, the pupil 0.58 and the
    // glint 0.65. One that did not reach past the part below it would be swallowed.
    eye.Ball({0, 0, 0}, {1.2f, 0.68f, 0.4f}, Glaze(Linen, 0.25f))
        .Ball({0, 0, 0.3f}, {0.45f, 0.5f, 0.2f}, Glaze(Blue, -0.1f));
    eye.Ball({0, 0, 0.48f}, {0.2f, 0.24f, 0.1f}, Glaze(24, 25)).Ball({-0.15f, 0.18f, 0.55f}, 0.1f, Glaze(Cloud, 0.5f));
    // The lid: x goes evenly from -1.15 to 1.15 while the sine runs through half a circle, so it
    // is highest, at 0.82, in the middle.
    for (int i = 0; i <= 10; i++)
        eye.Ball(
            {-1.15f + 0.23f * static_cast<float>(i), 0.72f * std::sin(0.314f * static_cast<float>(i)) + 0.1f, 0.2f},
            0.14f, Skin);
    return eye;
}

Clay Moon()
{
    Clay moon;
    // Nineteen balls on an arc from 0.9 to 5.4 radians, open to the right. The sine runs through
    // half a circle, so the balls measure 0.06 at both tips and 0.36 at i = 9, on the left, which
    // gives the crescent. The star then goes into the gap at about a third of its size.
    for (int i = 0; i <= 18; i++) {
        const float angle = 0.9f + 0.25f * static_cast<float>(i);
        moon.Ball({0.2f + 0.85f * std::cos(angle), 0.85f * std::sin(angle), 0},
                  0.06f + 0.3f * std::sin(static_cast<float>(i) * 0.1745f), Glaze(Straw, 0.2f, 0.3f));
    }
    moon.Add(Star(Glaze(Cloud, 0.2f), 4), Affine::Of({0.75f, 0.45f, 0}, {}, {0.32f, 0.32f, 0.32f}));
    return moon;
}

Clay Die()
{
    Clay die;
    // Seven by seven overlapping balls, 0.2 apart, make a square with a fairly even face. It is
    // 0.6 deep, so the spots at z 0.62 stand out of it.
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
    // One feather for each side of the shaft: with side 1 it ends near x -1.74, y -0.4, with side
    // -1 near x -1.46, y -1.1.
    for (const float side : {-1.f, 1.f})
        quarrel.Limb({-0.95f, -0.44f, 0}, {-1.6f - 0.14f * side, -0.75f + 0.35f * side, 0}, 0.1f, 0.14f, feathers);
    return quarrel;
}

Clay Money()
{
    Clay money;
    // Adds to money by reference, and middle moves the whole coin. The rim of thirty balls lies
    // 0.1 nearer than the disc, so it stands up around a sunken face.
    const auto coin = [&](Vec3 middle) {
        money.Ball(middle, {0.8f, 0.8f, 0.1f}, Glaze(Straw, -0.2f));
        for (int i = 0; i < 30; i++) {
            const float angle = 0.2094f * static_cast<float>(i);
            money.Ball(middle + Vec3{0.84f * std::cos(angle), 0.84f * std::sin(angle), 0.1f}, 0.13f,
                       Glaze(Straw, 0.15f, 0.5f));
        }
    };
    coin({0.55f, 0.1f, -0.6f});
    coin({-0.3f, -0.05f, 0});
    // Only the front coin gets a star, at half size. Its x and y repeat those of that coin and
    // have to move with it.
    money.Add(Star(Glaze(Straw, 0.3f), 5), Affine::Of({-0.3f, -0.05f, 0.2f}, {}, {0.5f, 0.5f, 0.5f}));
    return money;
}

Clay Drop()
{
    Clay drop;
    // The limb starts inside the ball with a radius of 0.5 and thins to 0.04, which draws the
    // round body out to a point.
    drop.Ball({0, -0.35f, 0}, {0.68f, 0.65f, 0.6f}, Glaze(Blue, 0.1f, 0.7f))
        .Limb({0, -0.1f, 0}, {0, 1.0f, 0}, 0.5f, 0.04f, Glaze(Blue, 0.1f, 0.7f));
    return drop;
}

Clay Blaze()
{
    Clay fire;
    // Stacks balls from foot to tip. The product sqrt(up) * (1 - up) peaks at about 0.385, and 2.6
    // brings that to 1, so wide is the largest radius, but for the added 0.02: 0.48 for the big
    // tongue. The lean grows with the square of up, so the tip bends far more than the root. Past
    // 1 the radius would turn negative, hence the limit.
    const auto tongue = [&](Vec3 foot, float high, float wide, float lean, const Glaze& glaze) {
        for (float up = 0.03f; up < 1; up += 0.03f) // widest at a third of its height
            fire.Ball(foot + Vec3{lean * up * up - 0.14f * std::sin(6 * up), high * up, 0},
                      2.6f * wide * std::sqrt(up) * (1 - up) + 0.02f, glaze);
    };
    tongue({-0.42f, -0.75f, 0}, 1.5f, 0.26f, -0.3f, Glaze(Flame, -0.05f));
    tongue({0.42f, -0.75f, 0}, 1.3f, 0.26f, 0.4f, Glaze(Flame, -0.08f));
    tongue({0, -0.95f, 0.1f}, 2.2f, 0.46f, 0.1f, Glaze(Flame, 0.05f));
    // Short, light and at z 0.7, so it shows as a core in front of the other tongues.
    tongue({0, -0.8f, 0.7f}, 1.0f, 0.22f, 0, Glaze(Flame, 0.5f));
    return fire;
}

Clay Gust()
{
    const struct {
        float from, to, y, curl; // below 0 the curl rolls downwards
    } streams[] = {{-0.85f, 0.05f, 0.42f, 0.29f}, {-1.15f, 0.72f, 0, 0.33f}, {-0.7f, 0.3f, -0.42f, -0.29f}};
    const Glaze air(Cloud, 0.15f);
    Clay gust;
    for (const auto& stream : streams) {
        gust.Limb({stream.from, stream.y, 0}, {stream.to, stream.y, 0}, 0.07f, 0.1f, air);
        // The curl is part of a circle around the height stream.y + stream.curl. At angle 0 it
        // begins just where the limb ends, and it stops at 4.2 radians, before it closes. std::abs
        // keeps it bulging to the right, so the sign of curl only chooses between up and down.
        for (float angle = 0; angle < 4.3f; angle += 0.3f)
            gust.Ball({stream.to + std::abs(stream.curl) * std::sin(angle),
                       stream.y + stream.curl * (1 - std::cos(angle)), 0},
                      0.1f, air);
    }
    return gust;
}

Clay Sprout()
{
    Clay sprout;
    sprout.Limb({0, -1.0f, 0}, {0, 0.3f, 0}, 0.12f, 0.1f, Green);
    // side mirrors both the place and the turn, 28 and -28 degrees, so both leaves rise outwards.
    for (const float side : {-1.f, 1.f})
        sprout.Ball({side * 0.55f, 0.35f, 0}, {0.6f, 0.3f, 0.15f}, Glaze(Green, 0.1f),
                    Quaternion::Around({0, 0, 1}, side * 28));
    sprout.Ball({0, 0.8f, 0}, {0.22f, 0.4f, 0.15f}, Glaze(Green, 0.2f));
    return sprout;
}

Clay Mountain()
{
    Clay mountain;
    // Builds a peak from level rows that narrow evenly towards the top. The ridge wavers by up to
    // 0.1 around x and parts each row into a lit left and a shaded right side. Rows higher than
    // snow, measured from the ground, turn white.
    const auto peak = [&](float x, float height, float halfWidth, float snow, float z) {
        constexpr float ground = -0.8f;
        for (float up = 0; up < height; up += 0.1f) {
            const float half = halfWidth * (1 - up / height);
            const float ridge = x + 0.1f * std::sin(up * 9);
            const Glaze lit = up > snow ? Glaze(Cloud, 0.5f) : Glaze(Iron, 0.05f);
            const Glaze shaded = up > snow ? Glaze(Cloud, 0.1f) : Glaze(Iron, -0.25f);
            mountain.Limb({x - half, ground + up, z}, {ridge, ground + up, z}, 0.08f, 0.08f, lit)
                .Limb({ridge, ground + up, z}, {x + half, ground + up, z}, 0.08f, 0.08f, shaded);
        }
    };
    // A snow line of 2 lies above this peak's height of 1.05, so it stays bare; the front one,
    // 1.75 high, is white from about 1.1 upwards. The z of -0.3 sets this one behind.
    peak(0.6f, 1.05f, 0.55f, 2, -0.3f);
    peak(-0.2f, 1.75f, 0.9f, 1.05f, 0);
    return mountain;
}

Clay Speech()
{
    Clay bubble;
    bubble.Ball({0, 0.2f, 0}, {1.35f, 0.8f, 0.3f}, Glaze(Cloud, 0.15f))
        .Limb({-0.5f, -0.4f, 0}, {-0.95f, -1.15f, 0}, 0.28f, 0.04f, Glaze(Cloud, 0.15f));
    for (const float x : {-0.6f, 0.f, 0.6f})
        bubble.Ball({x, 0.2f, 0.35f}, 0.15f, Glaze(24, 26));
    return bubble;
}

Clay Doorway()
{
    Clay door;
    // Seven planks, 0.9 high in the middle and about 0.65 at the sides, give a shallow arch. The
    // test at 0.3 falls between the planks at 0.2 and 0.4, so rounding in x cannot change which
    // three are lighter.
    for (float x = -0.6f; x <= 0.61f; x += 0.2f)
        door.Limb({x, -1.0f, 0}, {x, 0.9f - 0.7f * x * x, 0}, 0.13f, 0.13f,
                  Glaze(Wood, std::abs(x) < 0.3f ? 0.05f : 0));
    for (const float side : {-1.f, 1.f})
        door.Limb({side * 0.85f, -1.0f, 0}, {side * 0.85f, 0.4f, 0}, 0.16f, 0.16f, Moss)
            .Limb({side * 0.85f, 0.45f, 0}, {0, 1.15f, 0}, 0.16f, 0.16f, Moss);
    return door.Ball({0.4f, -0.15f, 0.2f}, 0.13f, Glaze(Straw, 0.2f, 0.5f));
}

Clay Bed()
{
    Clay bed;
    bed.Limb({-1.4f, -0.95f, 0}, {-1.4f, 0.7f, 0}, 0.13f, 0.13f, Wood)
        .Limb({1.4f, -0.95f, 0}, {1.4f, 0.1f, 0}, 0.13f, 0.13f, Wood)
        .Limb({-1.4f, -0.55f, 0}, {1.4f, -0.55f, 0}, 0.16f, 0.16f, Wood);
    bed.Limb({-0.5f, -0.15f, 0.1f}, {1.15f, -0.15f, 0.1f}, 0.3f, 0.28f, Red)
        .Ball({-0.95f, 0.05f, 0.1f}, {0.4f, 0.25f, 0.25f}, Glaze(Cloud, 0.1f));
    return bed;
}

Clay Hammer()
{
    Clay hammer;
    return hammer.Limb({-0.8f, -1.0f, 0}, {0.3f, 0.45f, 0}, 0.14f, 0.13f, Wood)
        .Limb({-0.15f, 0.85f, 0}, {0.8f, 0.05f, 0}, 0.3f, 0.28f, Glaze(Iron, 0, 0.4f));
}

Clay Wing()
{
    Clay wing;
    for (int i = 0; i < 7; i++) { // a fan of feathers, the longest at the tip
        // As out goes from 0 to 1, the feathers turn from almost straight down, -1.75 radians, to
        // nearly level, -0.2, and grow from 0.75 to 1.75. Each lies 0.6 nearer than the one
        // before, so they overlap in order. The arm at z 5 stays in front of the last, which is at
        // 3.6; more feathers would need a larger z there.
        const float out = static_cast<float>(i) / 6;
        const float angle = -1.75f + 1.55f * out;
        const float length = 0.75f + 1.0f * out;
        const Vec3 root{-0.9f + 0.9f * out, 0.1f + 0.6f * out, 0.6f * static_cast<float>(i)};
        wing.Limb(root, root + Vec3{length * std::cos(angle), length * std::sin(angle), 0}, 0.2f, 0.17f,
                  Glaze(Cloud, 0.05f));
    }
    return wing.Limb({-1.15f, -0.1f, 5}, {-0.6f, 0.65f, 5}, 0.25f, 0.28f, Glaze(Cloud, 0.15f))
        .Limb({-0.6f, 0.65f, 5}, {0.6f, 0.85f, 5}, 0.28f, 0.14f, Glaze(Cloud, 0.15f));
}

Clay Heart()
{
    const Glaze red(Red, 0.05f, 0.6f);
    Clay heart;
    // Each half is a ball and a limb that thins towards the shared point at y -0.9.
    for (const float side : {-1.f, 1.f})
        heart.Ball({side * 0.45f, 0.35f, 0}, 0.56f, red).Limb({side * 0.5f, 0.2f, 0}, {0, -0.9f, 0}, 0.5f, 0.08f, red);
    return heart;
}

Clay Hand()
{
    const Glaze skin(Skin, 0.12f);
    Clay hand;
    hand.Ball({0, -0.35f, 0}, {0.66f, 0.6f, 0.35f}, skin)
        .Limb({-0.5f, -0.35f, 0.1f}, {-1.1f, 0.2f, 0.1f}, 0.2f, 0.16f, skin);
    // The fingers start at x -0.48, -0.15, 0.18 and 0.51, and their tips spread a quarter further.
    // The square shortens the outer ones: the first ends at y 0.81, the second at 0.93. The lift
    // alternates, so neighbours keep a visible edge.
    for (int i = 0; i < 4; i++) {
        const float x = -0.48f + 0.33f * static_cast<float>(i);
        hand.Limb({x, 0, 0}, {x * 1.25f, 0.95f - 0.5f * (x - 0.05f) * (x - 0.05f), 0}, 0.17f, 0.14f,
                  Glaze(Skin, i % 2 ? 0.2f : 0.08f));
    }
    return hand.Limb({0, -0.85f, 0}, {0, -1.15f, 0}, 0.5f, 0.52f, Blue);
}

Clay OpenChest()
{
    Clay chest;
    for (const float y : {-0.85f, -0.55f, -0.25f})
        chest.Limb({-1.05f, y, 0}, {1.05f, y, 0}, 0.2f, 0.2f, Wood);
    // The dark inside and the raised lid stand back at z -0.3 and -0.5, so the coins at z 0 show
    // in front of them.
    chest.Limb({-1.0f, 0.1f, -0.3f}, {1.0f, 0.1f, -0.3f}, 0.16f, 0.16f, Glaze(16, 17))
        .Limb({-1.05f, 0.7f, -0.5f}, {1.05f, 0.7f, -0.5f}, 0.36f, 0.36f, Glaze(Wood, -0.08f));
    for (const float x : {-0.55f, 0.f, 0.55f})
        chest.Ball({x, 0.12f, 0}, {0.34f, 0.2f, 0.2f}, Glaze(Straw, 0.15f, 0.6f));
    return chest.Ball({0, -0.4f, 0.25f}, {0.17f, 0.2f, 0.08f}, Glaze(Iron, 0.2f));
}

Clay Steps()
{
    Clay ladder;
    // The rails lean together, from about 0.63 off the middle at the foot to 0.47 at the top.
    for (const float x : {-0.55f, 0.55f})
        ladder.Limb({x * 1.15f, -1.2f, 0}, {x * 0.85f, 1.2f, 0}, 0.12f, 0.11f, Wood);
    for (const float y : {-0.85f, -0.3f, 0.25f, 0.8f})
        ladder.Limb({-0.55f, y, 0.05f}, {0.55f, y, 0.05f}, 0.09f, 0.09f, Glaze(Wood, 0.15f));
    return ladder;
}

Clay OpenBook()
{
    Clay book;
    for (const float side : {-1.f, 1.f}) {
        // Seven strips make a page, from x 0.1 to 1.06. The sine raises them most, by 0.18, near x
        // 0.6, so the page arches between spine and edge. The cover lies behind at z -0.2.
        for (float x = 0.1f; x <= 1.2f; x += 0.16f) {
            const float sag = 0.18f * std::sin(x * 2.6f);
            book.Limb({side * x, -0.75f + sag, 0}, {side * x, 0.6f + sag, 0}, 0.12f, 0.12f, Glaze(Paper, 0.15f));
        }
        for (const float y : {0.4f, 0.08f, -0.24f})
            book.Limb({side * 0.35f, y + 0.13f, 0.15f}, {side * 1.0f, y + 0.08f, 0.15f}, 0.06f, 0.06f, Glaze(16, 19));
        book.Limb({side * 0.1f, -0.95f, -0.2f}, {side * 1.3f, -0.85f, -0.2f}, 0.14f, 0.14f, Red);
    }
    return book;
}

Clay Quill()
{
    Clay quill;
    // The vane is turned by 47 degrees to lie along the shaft, which rises 1.75 over 1.6; the two
    // angles belong together.
    quill.Limb({-0.35f, -0.7f, 0.2f}, {1.25f, 1.05f, 0.2f}, 0.06f, 0.05f, Glaze(Straw))
        .Ball({0.65f, 0.42f, 0}, {0.95f, 0.36f, 0.1f}, Glaze(Cloud, 0.1f), Quaternion::Around({0, 0, 1}, 47));
    return quill.Limb({-0.75f, -0.75f, 0.5f}, {-0.2f, -0.75f, 0.5f}, 0.36f, 0.36f, Glaze(Blue, -0.15f, 0.5f))
        .Limb({-0.65f, -0.35f, 0.5f}, {-0.3f, -0.35f, 0.5f}, 0.16f, 0.16f, Glaze(Iron, 0.1f));
}

Clay Hourglass()
{
    Clay glass;
    // Each bulb widens from 0.12 at the waist to 0.5, and end flips the same half up or down. The
    // sand is added once, to the lower bulb.
    for (const float end : {-1.f, 1.f})
        glass.Limb({0, 0, 0}, {0, end * 0.65f, 0}, 0.12f, 0.5f, Glaze(Water, 0.2f, 0.4f))
            .Limb({-0.6f, end * 1.08f, 0}, {0.6f, end * 1.08f, 0}, 0.15f, 0.15f, Wood);
    return glass.Ball({0, -0.65f, 0.45f}, {0.4f, 0.28f, 0.15f}, Glaze(Straw, 0.1f));
}

Clay Shovel()
{
    Clay shovel;
    shovel.Limb({-1.2f, 0.95f, 0}, {0.3f, -0.2f, 0}, 0.12f, 0.12f, Wood);
    // aside steps across the handle: the direction (0.61, 0.79) is square to the handle's own
    // (1.5, -1.15). The terms with aside * aside pull the outer strips back, by about 0.06 and
    // 0.05 at 0.32, and so round the end.
    for (float aside = -0.32f; aside <= 0.33f; aside += 0.16f) // a blade with a straight shoulder and a round end
        shovel.Limb({0.3f + aside * 0.61f, -0.2f + aside * 0.79f, 0},
                    {1.05f - 0.6f * aside * aside + aside * 0.61f, -0.78f + 0.5f * aside * aside + aside * 0.79f, 0},
                    0.16f, 0.15f, Glaze(Iron, 0.1f, 0.4f));
    return shovel;
}

Clay Padlock()
{
    Clay lock;
    // Fourteen steps of 0.2244 make half a circle, and its ends at y 0.35 just reach into the top
    // of the body.
    for (int i = 0; i <= 14; i++)
        lock.Ball({0.5f * std::cos(0.2244f * static_cast<float>(i)),
                   0.35f + 0.65f * std::sin(0.2244f * static_cast<float>(i)), 0},
                  0.14f, Glaze(Iron, 0.1f, 0.4f));
    for (float x = -0.6f; x <= 0.61f; x += 0.2f)
        lock.Limb({x, -0.85f, 0.1f}, {x, 0.05f, 0.1f}, 0.2f, 0.2f, Glaze(Straw, 0, 0.4f));
    return lock.Ball({0, -0.25f, 0.32f}, 0.15f, Glaze(24, 25))
        .Limb({0, -0.3f, 0.32f}, {0, -0.65f, 0.32f}, 0.07f, 0.09f, Glaze(24, 25));
}

Clay Scales()
{
    const Glaze brass(Straw, 0, 0.5f);
    Clay scales;
    scales.Limb({0, -0.95f, 0}, {0, 0.95f, 0}, 0.1f, 0.08f, brass)
        .Limb({-0.5f, -1.05f, 0}, {0.5f, -1.05f, 0}, 0.13f, 0.13f, brass)
        .Limb({-1.15f, 0.6f, 0}, {1.15f, 0.85f, 0}, 0.08f, 0.08f, brass);
    for (const float side : {-1.f, 1.f}) {
        // The beam slopes from 0.6 at the left to 0.85 at the right, and top follows with 0.59 and
        // 0.85, so that ropes and pans hang from its ends. A different tilt of the beam needs
        // different numbers here.
        const float top = 0.72f + 0.13f * side;
        for (const float rope : {-0.38f, 0.38f})
            scales.Limb({side * 1.15f, top, 0}, {side * 1.15f + rope, top - 0.95f, 0}, 0.04f, 0.04f, Linen);
        scales.Ball({side * 1.15f, top - 1.05f, 0}, {0.5f, 0.17f, 0.3f}, brass);
    }
    return scales;
}

Clay Bell()
{
    const Glaze metal(Straw, 0, 0.6f);
    Clay bell;
    for (int i = 0; i <= 10; i++) { // wider and wider
        // The square keeps the upper part narrow and flares the lip: the width is 0.42 at the top,
        // 0.56 halfway and 0.97 at the mouth.
        const float down = static_cast<float>(i) / 10;
        bell.Ball({0, 0.45f - 1.05f * down, 0}, {0.42f + 0.55f * down * down, 0.25f, 0.5f}, metal);
    }
    return bell.Ball({0, -0.92f, 0.3f}, 0.2f, Iron).Ball({0, 0.88f, 0}, {0.2f, 0.24f, 0.2f}, Red);
}

} // namespace

// The arrow is first built pointing right, from -1.1 to 1.1 around the origin, and then added to a
// second Clay with the turn. Being centred, it stays in place at any angle; 180 makes it point
// left.
Clay Arrow(Glaze glaze, float degrees)
{
    Clay arrow;
    arrow.Limb({-1.1f, 0, 0}, {0.35f, 0, 0}, 0.24f, 0.24f, glaze);
    // Level strips make the head. The middle one ends at 1.1, those at 0.7 up and down end at
    // 0.26, barely past their start at 0.25; a taller head would need a gentler slope than 1.2, or
    // its outer strips would run backwards.
    for (float y = -0.7f; y <= 0.71f; y += 0.14f)
        arrow.Limb({0.25f, y, 0}, {1.1f - 1.2f * std::abs(y), y, 0}, 0.12f, 0.12f, glaze);
    Clay turned;
    turned.Add(arrow, Affine::Of({}, Quaternion::Around({0, 0, 1}, degrees), {1, 1, 1}));
    return turned;
}

// Builds a new model at each call, and only the one asked for. The cases are grouped by use, not
// sorted, but a number given twice would not compile.
Sign SignOf(int number)
{
    const Glaze brass(Straw, 0, 0.5f);
    switch (number) {
    // The braces give map a scope of its own; without them the later labels would jump past its
    // initialization, which C++ does not allow.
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
        return {Hand(), 7}; // use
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
    // Signs 41 to 48 repeat the head and feather colours of the INVSHP1 pictures 36 to 43 in
    // Items.cpp, always 5 apart: 42 and picture 37 both have Iron and Blue. A colour changed in
    // one place has to be changed in the other.
    case 41:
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
        return {Blaze(), 7.5f}; // schools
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
    case 17:
        return {Speech(), 7.5f}; // talk
    case 18:
        return {Doorway(), 7.2f}; // enter
    case 19:
        return {Bed(), 7.5f}; // sleep
    case 21:
        return {Money(), 7.5f}; // buy
    case 22:
        return {Hammer(), 7.5f}; // mend
    case 23:
        return {Lute(), 8.5f}; // play
    case 24:
        return {Wing(), 6.6f}; // fly
    case 30:
        return {Heart(), 7.5f}; // heal
    // The same hand as case 16, so a change to Hand shows in both signs.
    case 31:
        return {Hand(), 7}; // take
    case 32:
        return {OpenChest(), 7.5f}; // open
    case 33:
        return {Steps(), 6.8f}; // climb
    case 35:
        return {OpenBook(), 7.5f}; // read
    case 58:
        return {Quill(), 7}; // write
    case 59:
        return {Bowl(Wood, Glaze(Straw, 0.1f)), 7.5f}; // eat
    case 61:
        return {Hourglass(), 7}; // wait
    case 67:
        return {Lantern(Glaze(Flame, 0.5f)), 7.5f}; // light
    case 68:
        return {Shovel(), 7}; // dig
    case 69:
        return {Padlock(), 7.5f}; // lock
    case 70:
        return {Scales(), 7.2f}; // weigh
    case 71:
        return {Bell(), 7.5f}; // ring
    // A number without a sign is no error; it gives a Sign initialized from empty braces.
    default:
        return {};
    }
}

} // namespace Quillmere::Sample
