/*
 * Draws containers, locks and the lid of a chest that is closed by bolts. Most pictures are clay
 * models that Stand sets in the middle of the width, while the house and the lid are painted
 * straight on to the picture. A lock comes in two parts, a shackle and one of four bodies, each in
 * its own picture. Bolt draws both states of a bolt from one set of measures, so that the shut
 * ones on the lid match the open ones in their own pictures.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/things/Things.hpp"

// Containers, and the locks on them.

namespace Quillmere::Sample {

namespace {

const Glaze Steel(Pens::Iron, 0.1f, 0.5f);
const Glaze Brass(Pens::Straw, 0, 0.6f);

// y is the share of the height, counted from the top, at which the model's origin lands. In a
// picture of 42 by 33 the default gives the point (21, 29.7). A model built around its origin,
// such as a lock's body, passes 0.5 instead.
void Stand(Picture& to, const Clay& thing, float scale, float y = 0.9f)
{
    thing.DrawOn(
        to,
        {.foot = {static_cast<float>(to.width) / 2, static_cast<float>(to.height) * y}, .scale = scale, .outline = 16});
}

Clay Pack(bool isOpen)
{
    constexpr Ramp leather = Pens::Wood;
    Clay pack;
    pack.Ball({0, 0.95f, 0}, {1.1f, 0.95f, 0.6f}, leather);
    // The open pack returns here, so the closed flap, the straps and the red roll on top belong to
    // the shut one alone.
    if (isOpen) // the flap is thrown back, and a loaf looks out
        return pack.Ball({0, 2.0f, -0.5f}, {1.05f, 0.62f, 0.15f}, Glaze(leather, 0.08f))
            .Ball({0, 1.62f, 0.2f}, {0.98f, 0.3f, 0.45f}, Glaze(16, 17))
            .Limb({0.2f, 1.75f, 0.2f}, {0.5f, 2.05f, 0.2f}, 0.24f, 0.22f, Pens::Hair)
            .Limb({-0.95f, 1.42f, 0.4f}, {0.95f, 1.42f, 0.4f}, 0.15f, 0.15f, Glaze(leather, 0.15f));
    pack.Ball({0, 1.45f, 0.15f}, {1.05f, 0.6f, 0.6f}, Glaze(leather, 0.08f));
    for (const float x : {-0.5f, 0.5f})
        pack.Limb({x, 1.6f, 0.65f}, {x, 0.6f, 0.62f}, 0.11f, 0.11f, Glaze(16, 19))
            .Ball({x, 0.85f, 0.75f}, 0.13f, Brass);
    return pack.Limb({-0.95f, 2.1f, 0}, {0.95f, 2.1f, 0}, 0.28f, 0.28f, Pens::Red);
}

// An open pack, a chest, loose earth, a grave, a body, a goat, a bush, a shop, crystals, a stump, a house, a closed
// pack
PICTURES("INVMISC", {12, 42, 33});
DRAW("INVMISC", 0, 11)
{
    switch (number) {
    case 0:
        return Stand(to, Pack(true), 12);
    case 1: {
        Clay chest;
        for (float y = 0.25f; y < 1; y += 0.3f)
            chest.Limb({-1.1f, y, 0}, {1.1f, y, 0}, 0.24f, 0.24f, Pens::Wood);
        chest.Limb({-1.1f, 1.35f, 0}, {1.1f, 1.35f, 0}, 0.42f, 0.42f, Pens::Wood);
        for (const float x : {-0.9f, 0.9f})
            chest.Limb({x, 0.2f, 0.25f}, {x, 1.5f, 0.4f}, 0.13f, 0.13f, Steel);
        chest.Ball({0, 1.05f, 0.4f}, {0.2f, 0.24f, 0.1f}, Brass);
        return Stand(to, chest, 13);
    }
    case 2:
        return Stand(to, LooseEarth(), 11.5f);
    case 3:
        return Stand(to, Grave(), 11.5f, 0.86f);
    case 4: {
        Clay skull;
        skull.Ball({0, 1.1f, 0}, {0.78f, 0.75f, 0.7f}, Glaze(Pens::Linen, 0.15f))
            .Ball({0, 0.45f, 0.15f}, {0.48f, 0.35f, 0.45f}, Glaze(Pens::Linen, 0.1f));
        // One pass makes an eye and a bone. The bone's ends have opposite signs: x = -0.3 runs it
        // from 1.29 to -1.29, x = 0.3 the other way, and so the two cross.
        for (const float x : {-0.3f, 0.3f})
            skull.Ball({x, 1.0f, 0.65f}, {0.2f, 0.22f, 0.1f}, Glaze(24, 25))
                .Limb({-x * 4.3f, 0.1f, 0}, {x * 4.3f, 0.5f, 0}, 0.12f, 0.12f, Pens::Linen);
        return Stand(to, skull, 13);
    }
    case 5:
        return Stand(to, DeadGoat(), 9.4f);
    case 6:
        return Stand(to, Bush(3, Glaze(Pens::Red, 0.1f)), 15);
    case 7: {
        Clay stall;
        for (const float x : {-1.2f, 1.2f})
            stall.Limb({x, 0, 0}, {x, 1.9f, 0}, 0.12f, 0.12f, Pens::Wood);
        // Nine strips; the bound of 1.41 keeps the last one if the steps add up to slightly more
        // than 1.4. The colour comes from x: -1.4 gives 72 / 7 = 10, even and pale, -1.05 gives 79
        // / 7 = 11, odd and red. Adding 100 keeps the value positive.
        for (float x = -1.4f; x <= 1.41f; x += 0.35f)
            stall.Limb({x, 2.0f, -0.3f}, {x, 1.7f, 0.6f}, 0.19f, 0.19f,
                       static_cast<int>(x * 20 + 100) / 7 % 2 ? Pens::Red : Pens::Linen);
        stall.Limb({-1.3f, 0.7f, 0.2f}, {1.3f, 0.7f, 0.2f}, 0.24f, 0.24f, Pens::Wood)
            .Ball({-0.5f, 1.05f, 0.3f}, 0.22f, Pens::Ember)
            .Ball({0.1f, 1.05f, 0.3f}, 0.22f, Pens::Green)
            .Ball({0.6f, 1.05f, 0.3f}, 0.22f, Pens::Straw);
        return Stand(to, stall, 12);
    }
    case 8: {
        Clay crystals;
        for (const Vec3 tip : {Vec3{-0.8f, 1.0f, 0}, {0, 1.9f, 0}, {0.75f, 1.3f, 0.1f}, {0.35f, 0.8f, 0.4f}})
            crystals.Limb({tip.x * 0.45f, 0.25f, tip.z}, tip, 0.32f, 0.06f, Glaze(Pens::Magic, 0.1f, 0.7f));
        return Stand(to, crystals, 14);
    }
    case 9: {
        Clay stump;
        stump.Limb({0, 0.6f, 0}, {0, 1.0f, 0}, 0.75f, 0.62f, Pens::Wood)
            .Ball({0, 1.5f, 0.05f}, {0.62f, 0.16f, 0.55f}, Pens::Straw)
            .Ball({0, 1.55f, 0.1f}, {0.32f, 0.1f, 0.28f}, Pens::Sand);
        for (const float x : {-0.8f, 0.8f})
            stump.Limb({x * 0.5f, 0.5f, 0.2f}, {x * 1.4f, 0.1f, 0.4f}, 0.25f, 0.1f, Pens::Wood);
        return Stand(to, stump, 13);
    }
    case 10:
        return Draw(
            to,
            House{
                .x = 9, .ground = 31, .width = 24, .height = 13, .door = -1, .windows = 2, .beams = false, .seed = 4});
    default:
        return Stand(to, Pack(false), 12);
    }
}

// The shackle of a lock, and four bodies that grow harder to pick
PICTURES("INVLOCK", {1, 46, 58}, {4, 66, 56});
DRAW("INVLOCK", 0)
{
    Clay shackle;
    // 24 steps of 0.1309 make half a turn, so the bow ends at x = 1.15 and -1.15, just where the
    // straight legs reach up to 1.6.
    for (int i = 0; i <= 24; i++) {
        const float angle = 0.1309f * static_cast<float>(i);
        shackle.Ball({1.15f * std::cos(angle), 1.6f + 1.15f * std::sin(angle), 0}, 0.3f, Steel);
    }
    for (const float x : {-1.15f, 1.15f})
        shackle.Limb({x, -1.4f, 0}, {x, 1.6f, 0}, 0.3f, 0.3f, Steel);
    Stand(to, shackle, 12.5f, 0.7f); // the shackle's ends stay in the lock's body
}
DRAW("INVLOCK", 1, 4)
{
    constexpr Ramp metals[] = {Pens::Wood, Pens::Straw, Pens::Iron, Pens::Plum};
    const Glaze metal(metals[number - 1], 0, 0.4f);
    Clay body;
    for (float x = -1.15f; x <= 1.16f; x += 0.23f)
        body.Limb({x, -0.95f, 0}, {x, 0.85f, 0}, 0.42f, 0.42f, metal);
    body.Ball({0, 0.1f, 0.42f}, {0.55f, 0.62f, 0.12f}, Brass)
        .Ball({0, 0.25f, 0.55f}, {0.17f, 0.19f, 0.08f}, Glaze(24, 25))
        .Limb({0, 0.2f, 0.55f}, {0, -0.2f, 0.55f}, 0.07f, 0.11f, Glaze(24, 25));
    // Nails come in pairs, left and right, and i / 2 is their row. Body 4 gets eight, in rows at
    // 0.85, 0.25, -0.35 and -0.95. The last row is level with the lower ends of the body's rods,
    // so a fifth would hang below them.
    for (int i = 0; i < number * 2; i++) { // the more nails, the harder
        const float x = i % 2 ? 1.15f : -1.15f;
        body.Ball({x, 0.85f - 0.6f * static_cast<float>(i / 2), 0.4f}, 0.17f, Steel);
    }
    Stand(to, body, 19, 0.5f);
}

/// A bolt on its plate. Shut it reaches through the staple at its outer end, open it is drawn back.
void Bolt(Picture& to, int left, int top, bool isLeft, bool isShut)
{
    // Measures in pixels, lengthwise from the outer end. An open bar of 23 that starts at 10 fills
    // 10 to 32, the last column of the groove; a longer bar or a wider pull would run over the
    // plate's edge.
    constexpr int width = 34, height = 21, length = 23, bar = 8, thick = 6, outer = 3, inner = 14;
    const Area plate{left, top, width, height};
    Stone(to, plate, Pens::Iron, 0.3, 9, 0.6);
    Bevel(to, plate, Pens::Iron);
    const auto across = [&](int in) { return isLeft ? left + in : left + width - 1 - in; }; // from the outer end
    for (int in = 1; in < width - 1; in++)                                                  // a groove
        for (int y = 0; y < thick; y++)
            to.Set(across(in), top + bar + y, Pens::Iron.At(y == thick - 1 ? 2 : 0));
    // Shut, the bar covers 2 to 24 and passes both staples, at 3 to 5 and at 14 to 16. Open, it
    // starts at 10 and misses the outer one.
    const int end = isShut ? 2 : 10;
    for (int in = end; in < end + length; in++)
        for (int y = 0; y < thick; y++)
            to.Set(across(in), top + bar + y,
                   in == end || in == end + length - 1 ? Pens::Straw.dark
                                                       : Tone(Pens::Straw, 1 - 0.17 * y, across(in), y));
    // The staples are painted after the bar, so that it seems to run beneath them. They are
    // brighter where they arch over it.
    for (const int staple : {outer, inner}) {
        for (int y = bar - 3; y < bar + thick + 3; y++) {
            const double light = y < bar || y >= bar + thick ? 0.6 : 0.85;
            // x runs from left to right in the picture for both bolts, as 2 - x undoes the
            // mirroring in across. So the light comes from the left on either bolt, and the shadow
            // falls to the right.
            for (int x = 0; x < 3; x++)
                to.Set(across(staple + (isLeft ? x : 2 - x)), top + y, Tone(Pens::Iron, light - 0.2 * x, x, y));
            to.Set(across(staple + (isLeft ? 3 : -1)), top + y, Pens::Iron.dark); // its shadow
        }
    }
    // The knob keeps its distance from the bar's inner end and moves with it, from 20 when shut to
    // 28 when open.
    Clay()
        .Ball({0, 0, 0}, {0.28f, 0.36f, 0.3f}, Brass)
        .DrawOn(to, {.foot = {static_cast<float>(across(end + length - 5)) + 0.5f, static_cast<float>(top + bar) + 2},
                     .scale = 10,
                     .tilt = 0,
                     .outline = 16});
}

// The lid of a riddle chest: a page under iron bands, and two bolts
DRAW("PUZZLE")
{
    const Area lid{0, 0, to.width, to.height};
    Stone(to, lid, Pens::Iron, 0.4, 7);
    Bevel(to, lid, Pens::Iron);
    Parchment(to, lid.Inside(7), 0.66, 31);
    // Inside(6) is a pixel larger all round than the page, so the sunk edge lies around it.
    Bevel(to, lid.Inside(6), Pens::Iron, true);
    Bolt(to, 30, 23, true, true);
    Bolt(to, 256, 23, false, true);
}

// The same bolts, drawn back. The right one is shown higher
PICTURES("PUZZLE", {2, 48, 24});
DRAW("PUZZLE", 0, 1)
{
    // The plate is 21 high, so the left one, or the right one with its top at 3, fits the 24 rows;
    // the latter just fills them to the bottom.
    Bolt(to, 0, number == 0 ? 0 : 3, number == 0, false);
}

} // namespace

} // namespace Quillmere::Sample
