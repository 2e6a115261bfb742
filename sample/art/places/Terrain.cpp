/*
 * Paints the ground, walls, roofs, plants and objects of two zones. Flat surfaces are worked out
 * pixel by pixel: a base light, plus noise for wear, plus a correction at joints and edges.
 * Objects are modelled as `Clay` and reach the picture mostly through `Stand`, or through `Grow`
 * for plants. Chance comes from `Speckle` and `Clouds`, which take a place and a seed, so
 * neighbouring pixels of one stone or tile agree about it. `PICTURES` gives the sizes for the
 * numbers that the `DRAW` bodies use, and both have to change together.
 */
#include "engine/base/Numbers.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/people/People.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Furniture.hpp"
#include "sample/art/things/Things.hpp"

// Surfaces and things of the zones. Zones have other colours for the first pens, so only moss on walls uses one.

namespace Quillmere::Sample {

namespace {

/// A strip of ground that can be repeated from side to side. Grains have this size in pixels.
struct Strip {
    // The strips below are filled in by position, so the order of these fields matters: a new one
    // belongs at the end.
    int y = 0;
    int height = 0;
    Ramp ramp;
    // Light in the middle of the ramp's range, before grain and specks are added.
    double tone = 0.5;
    // How strongly the grain sways the tone; 0 leaves just the specks.
    double rough = 0.5;
    // Width of a grain. It divides 320, so it must not be 0.
    int length = 8;
    // Height of a grain: large values make long upright streaks, as in the falls, which use 14.
    double thick = 4;
};

void Draw(Picture& to, const Strip& strip, int seed)
{
    // Whole grains only, because `Clouds` gets this number as its period and the strip must join
    // itself at the sides. A length of 6 gives 53 grains, each slightly wider than 6 pixels.
    const int across = 320 / strip.length;
    for (int y = strip.y; y < strip.y + strip.height; y++) {
        for (int x = 0; x < 320; x++) {
            const double grain = Clouds(x * across / 320.0, y / strip.thick, seed, 3, across) - 0.5;
            // Specks differ from pixel to pixel and break up the smooth grain, by at most about a
            // tenth of the tone.
            const double speck = Speckle(x, y, seed) - 0.5;
            to.Set(x, y, Tone(strip.ramp, strip.tone + grain * strip.rough + speck * 0.22, x, y));
        }
    }
}

// Grass, road, falls, path, earth, water: each surface knows its rows
DRAW("Z01L")
{
    // Each strip starts where the one before ends, and together they fill 200 rows: 70 + 20 + 20 +
    // 32 + 20 + 38. A gap would leave rows unpainted.
    const Strip strips[] = {{0, 70, Pens::FarGrass, 0.52, 0.35, 2, 1}, {70, 20, Pens::Sand, 0.55, 0.6, 6, 3},
                            {90, 20, Pens::Water, 0.55, 1.1, 3, 14},   {110, 32, Pens::Sand, 0.36, 0.7, 6, 3},
                            {142, 20, Pens::Earth, 0.5, 0.8, 6, 3},    {162, 38, Pens::Water, 0.4, 0.9, 20, 3}};
    // The first row goes into the seed, so two strips with the same ramp don't show the same
    // grain.
    for (const Strip& strip : strips)
        Draw(to, strip, 70 + strip.y);
    // These rows are those of the fourth strip and must be painted after it. The period of 64 is
    // 320 / 5, so tufts at the right edge go on at the left.
    for (int y = 110; y < 142; y++) // grass comes up between the steps on a path
        for (int x = 0; x < 320; x++)
            if (Clouds(x / 5.0, y / 2.5, 77, 2, 64) > 0.56)
                to.Set(x, y, Tone(Pens::FarGrass, 0.5 + 0.3 * (Speckle(x, y, 78) - 0.5), x, y));
}

DRAW("Z02L")
{
    const Strip strips[] = {{0, 70, Pens::Slate, 0.5, 0.6, 8, 4},    {70, 20, Pens::Linen, 0.5, 0.6, 6, 3},
                            {90, 20, Pens::Water, 0.5, 1.1, 3, 14},  {110, 32, Pens::Slate, 0.62, 0.6, 6, 3},
                            {142, 20, Pens::Slate, 0.36, 0.7, 6, 3}, {162, 38, Pens::Water, 0.4, 0.9, 20, 3}};
    for (const Strip& strip : strips)
        Draw(to, strip, 80 + strip.y);
}

// Hills all round the valley: a ring of four pictures, one a pixel narrower. Their upper left pixel is the sky's
PICTURES("Z01H", {3, 256, 29}, {1, 255, 29});
DRAW("Z01H", 0, 3)
{
    // Four times 256. The noise below repeats after this many pixels, which closes the ring; the
    // last picture leaves out the final column.
    constexpr int ring = 1024;
    constexpr double haze = 3.0 / 8; // FarHill.At(3), the fog's
    Fill(to, {0, 0, to.width, to.height}, Pens::ValleySky);
    for (int x = 0; x < to.width; x++) {
        // Place on the whole ring: column 10 of picture 2 is 522. Noise taken from this runs on
        // across the pictures' edges.
        const int round = number * 256 + x;
        const double far = Clouds(round / 64.0, 0.5, 71, 4, ring / 64);
        const double near = Clouds(round / 32.0, 0.5, 72, 4, ring / 32);
        // Smaller values lie higher. A noise of 0.9 gives 7 - 2 = 5, which the loop below cuts off
        // at row 7.
        const int farTop = 7 + static_cast<int>(20 * (1 - far) - 4);
        const int nearTop = 16 + static_cast<int>(9 * (1 - near));
        // Rows 0 to 6 stay sky whatever the noise says, which keeps the upper left pixel free.
        for (int y = std::max(farTop, 7); y < to.height; y++) {
            const double light = 0.7 - 0.25 * (y - farTop) / 20.0;
            to.Set(x, y,
                   Tone(Pens::FarHill,
                        light + (Clouds(round / 4.0, y / 3.0, 73, 3, ring / 4) - 0.5) * 0.5 + (y == farTop ? 0.2 : 0),
                        x, y));
        }
        // The near hills cover the far ones, so they come second.
        for (int y = nearTop; y < to.height; y++) { // the hills' foot lies in the haze
            // Falls from 1 at the hilltop to 0 in the lowest row, where nothing but the haze tone
            // is left.
            const double clear = 1 - Smooth(nearTop, to.height - 1, y);
            const double wood = (Clouds(round / 4.0, y / 2.0, 74, 3, ring / 4) - 0.7) * 0.9 + (y == nearTop ? 0.2 : 0);
            to.Set(x, y, Tone(Pens::FarHill, haze + clear * wood, x, y));
        }
    }
}

// Puts a model's foot in the middle, three pixels above the lower edge: at 24, 45 in a picture of
// 48 by 48. The room below is for the outline and for parts that reach forward.
void Stand(Picture& to, const Clay& thing, float scale, float turn = 0, Pen outline = Pens::Outline)
{
    thing.DrawOn(to, {.foot = {static_cast<float>(to.width) / 2, static_cast<float>(to.height) - 3},
                      .scale = scale,
                      .turn = turn,
                      .outline = outline});
}

/// Plants have a green edge, and small ones a light one: from afar a dark one would be all that is left of them.
void Grow(Picture& to, const Clay& plant, float scale)
{
    // Trees and bushes, 128 and 96 pixels wide, get pen 1; the plants of 48 get pen 2.
    Stand(to, plant, scale, 0, Pens::Leaf.At(to.width > 48 ? 1 : 2));
}

/// A stone that lies in the way, with three lines carved into it.
void Slab(Picture& to, Ramp stone)
{
    Clay slab;
    // Twelve bars side by side. The outermost two, at -1.1 and 1.1, end at -0.6 and the others
    // near -0.9, with a slight wave. The limit of 1.11 leaves room for rounding.
    for (float x = -1.1f; x <= 1.11f; x += 0.2f) // its far corners are broken off
        slab.Limb({x, 0.2f, std::abs(x) > 1 ? -0.6f : -0.9f - 0.1f * std::sin(5 * x)}, {x, 0.2f, 1.0f}, 0.24f, 0.24f,
                  stone);
    const int below = to.height - 13;
    slab.DrawOn(to, {.foot = {static_cast<float>(to.width) / 2, static_cast<float>(below)}, .scale = 13, .tilt = 40});
    // Letters are painted flat on the finished stone. Each is an upright stroke three pixels high
    // with two single pixels beside it at chance heights, and takes four columns with its gap. The
    // word gap moves one letter to the right in each row.
    for (int row = 0; row < 3; row++) {
        for (int letter = 0; letter < 7; letter++) {
            const int x = to.width / 2 - 13 + 4 * letter, y = below - 9 + 5 * row;
            if (letter == 2 + row)
                continue; // a gap between two words
            Fill(to, {x, y, 1, 3}, stone.dark);
            to.Set(x + 1, y + static_cast<int>(3 * Speckle(row, letter, 18)), stone.dark);
            to.Set(x + 2, y + static_cast<int>(3 * Speckle(row, letter, 19)), stone.dark);
        }
    }
}

// Later stones lie higher and closer to the middle. With nine, the first is at height 0.2 and up
// to 1.3 aside, the last at 0.91 and at most 0.14 aside. The count is also the seed, so one stone
// more rearranges them all.
Clay Heap(int stones, Glaze glaze, float size)
{
    Clay heap;
    for (int i = 0; i < stones; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, stones)); };
        const float up = static_cast<float>(i) / static_cast<float>(stones);
        heap.Ball({(2 * chance(1) - 1) * 1.3f * (1 - up), 0.2f + 0.8f * up, (2 * chance(2) - 1) * 0.6f * (1 - up)},
                  {size * (0.8f + 0.5f * chance(3)), size * 0.75f, size},
                  Glaze(glaze.ramp, glaze.lift + 0.08f * chance(4)));
    }
    return heap;
}

// `arm` is half the length of the crossbar.
Clay Cross(Glaze wood, float arm)
{
    Clay cross;
    cross.Limb({0, 0.1f, 0}, {0, 3.0f, 0}, 0.13f, 0.12f, wood)
        .Limb({-arm, 2.2f, 0}, {arm, 2.2f, 0}, 0.12f, 0.12f, wood);
    return cross;
}

/// Tansy's boat, with its sail up and a lantern at the stern.
Clay Ferry()
{
    // The hull comes without a sail, since mast, boom and a finer sail are added here.
    Clay boat = Boat(false);
    boat.Limb({0.1f, 0.4f, 0}, {0.1f, 3.5f, 0}, 0.075f, 0.05f, Glaze(Pens::Earth, 0.1f))
        .Limb({0.1f, 0.95f, 0.1f}, {1.6f, 0.85f, 0.4f}, 0.055f, 0.045f, Glaze(Pens::Earth, 0.1f));
    constexpr int cloths = 44;
    // The sail is 44 rows of six short pieces. A row is 1.42 wide at the boom and shrinks to
    // nothing at the mast's top. Every eleventh row is darker, as a seam.
    for (int i = 0; i < cloths; i++) { // it bellies out
        const float up = static_cast<float>(i) / (cloths - 1), wide = 1.42f * std::pow(1 - up, 0.8f);
        const bool isSeam = i % 11 == 10;
        for (int part = 0; part < 6; part++) {
            // A point on the row, from the mast at `k` 0 to the free edge at 6. The product `t *
            // (1.1 - t)` is largest just past the middle, which makes the belly. Neighbouring
            // pieces share an end, so no gaps open.
            const auto at = [&](int k) {
                const float t = static_cast<float>(k) / 6;
                return Vec3{0.2f + wide * t, 1.05f + 2.3f * up - 0.1f * t * (1 - up),
                            0.1f + 0.5f * wide * t * (1.1f - t) + 0.2f * t * (1 - up)};
            };
            boat.Limb(at(part), at(part + 1), 0.07f, 0.07f, Glaze(Pens::Linen, isSeam ? 0.06f : 0.22f));
        }
    }
    // A pennant at the masthead, then the stern post with its lantern.
    return boat.Limb({0.1f, 3.45f, 0}, {-0.45f, 3.35f, 0.1f}, 0.09f, 0.03f, Pens::Ember)
        .Limb({-1.55f, 0.7f, 0}, {-1.55f, 1.15f, 0}, 0.04f, 0.04f, Pens::Earth)
        .Ball({-1.55f, 1.2f, 0.05f}, {0.11f, 0.15f, 0.1f}, Glaze(Pens::Fire, 0.2f));
}

// A wide body, a small top, and a flat red ring between them that ties the neck.
Clay Bag()
{
    Clay bag;
    bag.Ball({0, 0.6f, 0}, {0.9f, 0.62f, 0.7f}, Pens::Earth)
        .Ball({0, 1.25f, 0}, {0.42f, 0.32f, 0.38f}, Pens::Earth)
        .Ball({0, 1.1f, 0}, {0.4f, 0.09f, 0.4f}, Pens::Ember);
    return bag;
}

/// What is left of a tree: bark in ridges that run out into roots, and a pale cut.
Clay Stump()
{
    Clay stump;
    // 26 steps of 0.2417 make one full turn. Every fifth ridge reaches out to 1.45 as a root;
    // numbers 25 and 0 are neighbours, so one root comes out double.
    for (int i = 0; i < 26; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, 37)); };
        const float angle = 0.2417f * static_cast<float>(i), root = i % 5 == 0 ? 1.45f : 0.95f;
        const Vec3 out{std::cos(angle), 0, 0.8f * std::sin(angle)};
        const Glaze bark(Pens::Earth, 0.2f * chance(1) - 0.16f);
        // Both pieces of a ridge use the same middle point and the same glaze, so the bark runs
        // into the root without a break.
        stump.Limb(out * 0.66f + Vec3{0, 1.2f, 0}, out * 0.72f + Vec3{0, 0.4f, 0}, 0.12f, 0.14f, bark)
            .Limb(out * 0.72f + Vec3{0, 0.4f, 0}, out * root + Vec3{0, 0.06f, 0}, 0.14f, 0.09f, bark);
    }
    return stump.Ball({0, 1.3f, 0}, {0.74f, 0.12f, 0.6f}, Pens::Sand);
}

Clay Wheels()
{
    Clay wheels;
    for (const float x : {-1.1f, 1.1f})
        for (int i = 0; i < 18; i++) {
            const float angle = 0.349f * static_cast<float>(i);
            wheels.Ball({x, 0.6f + 0.55f * std::sin(angle), 0.3f + 0.55f * std::cos(angle)}, 0.12f, Pens::Earth);
            if (i % 3 == 0)
                wheels.Limb({x, 0.6f, 0.3f}, {x, 0.6f + 0.55f * std::sin(angle), 0.3f + 0.55f * std::cos(angle)}, 0.06f,
                            0.06f, Pens::Sand);
        }
    return wheels;
}

/// Leaves that bend outwards from one root, each a rib with leaflets on both sides.
Clay FernLeaves()
{
    Clay fern;
    // Seven leaves, with uneven spacing so that the plant doesn't look mirrored.
    for (const float out : {-1.f, -0.65f, -0.35f, 0.1f, 0.45f, 0.8f, 1.1f}) {
        const float near = std::abs(out), high = 2.3f + 0.3f * out;
        // A point on the rib at `t`. The square of `t` pulls it down, more so for the outer
        // leaves: the one at 0.1 ends near height 2, while the one at 1.1 tops out near 0.7 and
        // sinks to 0.44. Outer leaves also stand further forward.
        const auto at = [&](float t) {
            return Vec3{1.1f * out * t, t * (high - near * (0.2f + 1.7f * t)) - 0.1f, 0.8f * near};
        };
        for (float t = 0.05f; t < 1; t += 0.075f) {
            // `on` follows the rib and `aside` is at right angles to it, so leaflets turn with the
            // bend.
            const Vec3 rib = at(t), on = Normalized(at(t + 0.05f) - rib), aside{on.y, -on.x, 0};
            // Leaflets are short at the root, longest about a third of the way up, and short again
            // at the tip: 0.06, 0.31 and 0.05.
            const float reach = 0.42f * (1.08f - t) * std::min(1.f, 3 * t);
            fern.Limb(rib, at(t + 0.075f), 0.04f, 0.04f, Glaze(Pens::Leaf, 0.3f));
            for (const float side : {-1.f, 1.f})
                fern.Limb(rib, rib + (aside * side + on * 0.5f) * reach, 0.055f, 0.03f, Glaze(Pens::Leaf, 0.3f * near));
        }
    }
    return fern;
}

// The valley's plants and things, in the order of its shapes: oak, pine, apple tree, three bushes, fern, stump, rocks,
// corn, well, grave, way marker, chest, heap of dirt, ashes, scarecrow, goat, slab, catapult, lamp machine, siege
// ladder, flag, boat; and the bag that somebody put down
PICTURES("Z01SLOT0", {3, 128, 168}, {4, 96, 96}, {21, 48, 48}, {2, 128, 168}, {3, 48, 48});
// The number picks both the shape here and its size above: 0 to 2 are the tall trees, 3 to 6 are
// 96 pixels wide, and from 7 on they are 48. Scales are chosen for these sizes, so a shape can't
// move to another number without a new scale.
DRAW("Z01SLOT0", 0, 24)
{
    Clay thing;
    switch (number) {
    case 0: // the oak's crown leans to the left, the apple tree's to the right
        return Grow(to, thing.Add(FineOak(3), Affine::Of({0.12f, 0, 0}, {}, {1, 1, 1})), 23.2f);
    case 1:
        return Grow(to, FinePine(2), 29);
    case 2:
        thing.Add(FineOak(9), Affine::Of({-0.14f, 0, 0}, {}, {1, 1, 1}));
        // Each apple turns 2.4 radians on from the last, and the square root spreads them evenly
        // over the oval instead of crowding its middle. At depth 2 they hang in front of the
        // crown.
        for (int i = 0; i < 15; i++) {
            const float angle = 2.4f * static_cast<float>(i), out = std::sqrt((static_cast<float>(i) + 0.5f) / 15);
            thing.Ball({1.6f * out * std::cos(angle), 3.5f + 0.95f * out * std::sin(angle), 2}, 0.14f,
                       Glaze(Pens::Ember, 0.05f, 0.4f));
        }
        return Grow(to, thing, 24);
    case 3:
        return Grow(to, FineBush(4, Glaze(Pens::Ember, 0.1f)), 28);
    case 4:
        return Grow(to, FineBush(7, Glaze(Pens::Magic, 0.2f)), 28);
    case 5:
        return Grow(to, FineBush(11, Glaze(Pens::Linen, 0.2f)), 28);
    case 6:
        return Grow(to, FernLeaves(), 30);
    case 7:
        return Stand(to, Stump(), 14);
    case 8:
        return Stand(to, Heap(9, Pens::Moss, 0.62f), 11.5f);
    case 9:
        for (int i = 0; i < 4; i++) {
            // The second argument names the trait: 0 height, 1 to 6 reach of a leaf, 9 height of
            // the leaves, 10 the cob, 21 to 26 light. A number used twice would make two traits
            // vary together.
            const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, 9)); };
            const float x = 0.8f * (static_cast<float>(i) - 1.5f), z = 0.5f * static_cast<float>(i % 2);
            const float high = 2.7f + 0.6f * chance(0);
            thing.Limb({x, 0, z}, {x, high, z}, 0.1f, 0.06f, Pens::Leaf)
                .Limb({x, high - 0.1f, z}, {x + 0.1f, high + 0.4f, z}, 0.11f, 0.04f, Pens::Sand);
            // Six leaves on alternating sides. Each climbs 0.45 to its bend and falls back to the
            // height where it began, and each stands 0.1 further forward than the one below.
            for (int leaf = 1; leaf < 7; leaf++) {
                const float side = leaf % 2 == 0 ? 1.0f : -1.0f,
                            y = 0.35f * static_cast<float>(leaf) + 0.2f * chance(9);
                const float reach = side * (0.55f + 0.3f * chance(leaf)), front = z + 0.1f * static_cast<float>(leaf);
                const Glaze blade(Pens::Leaf, 0.25f * chance(leaf + 20));
                thing.Limb({x, y, z}, {x + 0.6f * reach, y + 0.45f, front}, 0.07f, 0.11f, blade)
                    .Limb({x + 0.6f * reach, y + 0.45f, front}, {x + 1.3f * reach, y, front}, 0.11f, 0.03f, blade);
            }
            // The cob is 0.9 in front of the stalk, beyond the foremost leaf at 0.6, so it isn't
            // hidden.
            const float cob = 1.1f + 0.5f * chance(10);
            thing.Limb({x + 0.12f, cob, z + 0.9f}, {x + 0.22f, cob + 0.5f, z + 0.9f}, 0.13f, 0.08f,
                       Glaze(Pens::Fire, 0.15f));
        }
        return Grow(to, thing, 12);
    case 10:
        return Stand(to, Furniture::Well(), 12);
    case 11:
        return Stand(to, Grave(), 13);
    case 12: // way marker
        thing.Limb({0, 0, 0}, {0, 2.8f, 0}, 0.14f, 0.12f, Pens::Earth);
        thing.Limb({-0.2f, 2.35f, 0.15f}, {1.3f, 2.45f, 0.15f}, 0.23f, 0.2f, Pens::Sand)
            .Limb({0.2f, 1.75f, 0.15f}, {-1.2f, 1.7f, 0.15f}, 0.22f, 0.19f, Pens::Sand);
        return Stand(to, thing, 12);
    case 13:
        return Stand(to, Furniture::Chest(), 11.8f, 18);
    case 14:
        return Stand(to, LooseEarth(), 13);
    case 15: // ashes
        // The same heap as the rocks, with smaller stones, and charred sticks and an ember on top.
        thing = Heap(7, Pens::Slate, 0.3f);
        return Stand(to,
                     thing.Limb({-0.9f, 0.3f, 0.3f}, {0.7f, 0.5f, 0.3f}, 0.13f, 0.11f, Glaze(184, 187))
                         .Limb({0.8f, 0.25f, 0.4f}, {-0.5f, 0.55f, 0.2f}, 0.12f, 0.1f, Glaze(184, 187))
                         .Ball({0, 0.5f, 0.5f}, 0.14f, Glaze(Pens::Ember, 0.2f)),
                     15);
    case 16: { // scarecrow
        // A copy of Teasel's look, changed here without touching the person. Both hands point
        // straight aside along the crossbar, and the smaller body hangs 0.2 above the ground.
        Look look = People::Teasel;
        look.coat = Pens::Sand;
        look.skin = Pens::Linen;
        look.hat = Hat::Cap;
        look.tool = Tool::None;
        thing = Cross(Pens::Earth, 1.4f);
        thing.Add(Person(look, {.leftHand = {-0.85f, 0, 0}, .rightHand = {0.85f, 0, 0}}),
                  Affine::Of({0, 0.2f, 0}, {}, {0.72f, 0.72f, 0.72f}));
        return Stand(to, thing, 13.5f);
    }
    case 17:
        return Stand(to, DeadGoat(), 10.4f);
    case 18:
        return Slab(to, Pens::Moss);
    case 19: // catapult
        thing = Wheels();
        return Stand(to,
                     thing.Limb({-1.0f, 0.75f, 0}, {1.0f, 0.75f, 0}, 0.17f, 0.17f, Pens::Earth)
                         .Limb({0, 0.8f, 0.3f}, {0, 2.6f, -0.9f}, 0.13f, 0.1f, Pens::Sand)
                         .Ball({0, 2.75f, -0.95f}, {0.4f, 0.2f, 0.35f}, Pens::Earth)
                         .Ball({0, 2.95f, -0.9f}, 0.27f, Pens::Moss),
                     13.5f, 35);
    case 20: // lamp machine
        thing = Wheels();
        return Stand(to,
                     thing.Limb({-0.9f, 0.9f, 0}, {0.9f, 0.9f, 0}, 0.3f, 0.3f, Pens::Slate)
                         .Ball({0, 1.9f, 0}, {0.62f, 0.75f, 0.6f}, Glaze(Pens::Water, 0, 0.7f))
                         .Ball({0, 2.7f, 0}, {0.5f, 0.17f, 0.45f}, Pens::Sand)
                         .Limb({0.9f, 1.0f, 0.2f}, {1.4f, 1.6f, 0.3f}, 0.09f, 0.09f, Pens::Sand),
                     13.5f, 20);
    case 21: // siege ladder
        for (const float x : {-0.5f, 0.5f})
            thing.Limb({x, 0, 0.4f}, {x, 3.0f, -0.5f}, 0.11f, 0.11f, Pens::Sand);
        // The rails lean back by 0.3 for each unit of height, and the rungs use the same slope to
        // stay on them: at height 0.4 both are at depth 0.28.
        for (float y = 0.4f; y < 3; y += 0.5f)
            thing.Limb({-0.5f, y, 0.4f - 0.3f * y}, {0.5f, y, 0.4f - 0.3f * y}, 0.08f, 0.08f, Pens::Sand);
        return Stand(to, thing, 13.5f, 20);
    case 22: // flag
        thing.Limb({-0.5f, 0, 0}, {-0.5f, 3.1f, 0}, 0.09f, 0.07f, Pens::Earth);
        // One sine moves each strip of cloth up or down and also lights it, so the raised folds
        // are the bright ones.
        for (int i = 0; i < 8; i++)
            thing.Limb({-0.4f + 0.2f * static_cast<float>(i), 2.9f + 0.1f * std::sin(static_cast<float>(i)), 0},
                       {-0.4f + 0.2f * static_cast<float>(i), 2.0f + 0.1f * std::sin(static_cast<float>(i)), 0}, 0.12f,
                       0.12f, Glaze(Pens::Ember, 0.08f * std::sin(static_cast<float>(i))));
        return Stand(to, thing, 13.5f);
    case 23:
        return Stand(to, Ferry(), 10.5f, 22, Pens::Earth.dark);
    default:
        return Stand(to, Bag(), 14);
    }
}

/// Blades that bend outwards from one root.
Clay Blades(int count, float wide, float high, Glaze leaf, int seed)
{
    Clay tuft;
    for (int i = 0; i < count; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, seed)); };
        // Runs from just above -1 to just below 1 and is 0 for the middle blade of an odd count.
        // With 23 blades the first is at -0.96.
        const float out = 2 * (static_cast<float>(i) + 0.5f) / static_cast<float>(count) - 1;
        const Vec3 foot{wide * 0.6f * out, 0, 0.5f * chance(1)};
        // Outer blades are up to about a third shorter, which rounds the tuft.
        const float up = high * (0.55f + 0.45f * chance(2)) * (1 - 0.35f * out * out);
        const float lean = wide * 0.55f * (out + 0.5f * (chance(3) - 0.5f));
        // At the middle a blade has done 0.65 of its climb but only 0.35 of its lean, so it rises
        // steeply first and bends over near the tip.
        const Vec3 middle = foot + Vec3{0.35f * lean, 0.65f * up, 0.1f}, top = foot + Vec3{lean, up, 0.2f};
        const float light = leaf.lift + 0.3f * chance(4) - 0.15f;
        tuft.Limb(foot, middle, 0.085f, 0.07f, Glaze(leaf.ramp, light - 0.12f))
            .Limb(middle, top, 0.07f, 0.03f, Glaze(leaf.ramp, light + 0.08f));
    }
    return tuft;
}

/// Stems with something at their tips, among low leaves.
Clay Blossoms(int count, float high, const std::vector<Glaze>& colours, Vec3 size, int seed)
{
    // Leaves reach at most 0.55 of the height, and stems at least 0.6, so the blossoms stand clear
    // of the green.
    Clay plant = Blades(17, 1.25f, 0.55f * high, Glaze(Pens::Leaf, -0.05f), seed);
    for (int i = 0; i < count; i++) {
        // The next seed, so the stems don't repeat the chances of the blades.
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, seed + 1)); };
        // Every stem has a slot of its own and keeps 0.2 of it free on each side, so two never
        // start from the same place. Of nine, the first lands between -0.96 and -0.82.
        const float out = 2 * (static_cast<float>(i) + 0.2f + 0.6f * chance(1)) / static_cast<float>(count) - 1;
        const Vec3 foot{0.8f * out, 0, 0.4f},
            top{1.3f * out, high * (0.6f + 0.4f * chance(2)), 0.4f + 0.3f * chance(3)};
        plant.Limb(foot, top, 0.045f, 0.035f, Glaze(Pens::Leaf, 0.05f))
            .Ball(top, size, colours[static_cast<std::size_t>(i) % colours.size()]);
    }
    return plant;
}

// Plants between the trees: grass, flowers, reeds
DRAW("Z01SLOT0", 25, 27)
{
    if (number == 25)
        return Grow(to, Blades(23, 1.3f, 1.35f, Glaze(Pens::Leaf, 0.08f), 26), 13);
    if (number == 26)
        return Grow(
            to, Blossoms(9, 1.1f, {Glaze(Pens::Linen, 0.2f), Glaze(Pens::Fire, 0.2f)}, {0.17f, 0.13f, 0.12f}, 15), 13);
    Clay reeds = Blades(19, 1.1f, 2.6f, Glaze(Pens::Leaf, 0.02f), 4);
    for (int i = 0; i < 6; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, 17)); };
        const float x = 0.36f * (static_cast<float>(i) - 2.5f) + 0.2f * chance(1), high = 2.2f + 0.8f * chance(2);
        // The stem goes on 0.25 above the brown head, and the head's slant follows the stem's.
        reeds.Limb({x, 0, 0.5f}, {1.15f * x, high + 0.45f, 0.5f}, 0.04f, 0.03f, Glaze(Pens::Leaf, 0.1f))
            .Limb({1.1f * x, high - 0.15f, 0.55f}, {1.13f * x, high + 0.2f, 0.55f}, 0.1f, 0.1f, Pens::Earth);
    }
    Grow(to, reeds, 13);
}

// A second oak with two trunks, an old pine that has lost its lower boughs; poppies, bluebells, high grass
DRAW("Z01SLOT0", 28, 32)
{
    Clay plant;
    switch (number) {
    case 28:
        // Different seeds, sizes and tilts keep the two crowns from looking like copies; the
        // trunks tilt opposite ways.
        plant.Add(FineOak(5), Affine::Of({-0.45f, 0, -0.2f}, Quaternion::Around({0, 0, 1}, 9), {0.84f, 0.95f, 0.84f}))
            .Add(FineOak(14), Affine::Of({0.5f, 0, 0.2f}, Quaternion::Around({0, 0, 1}, -11), {0.74f, 0.8f, 0.74f}));
        return Grow(to, plant, 21.5f);
    case 29:
        return Grow(to, OldPine(6), 25.5f);
    case 30:
        return Grow(to, Blossoms(7, 1.25f, {Glaze(Pens::Ember, 0.05f)}, {0.2f, 0.15f, 0.14f}, 31), 13);
    case 31:
        return Grow(to, Blossoms(13, 1.3f, {Glaze(Pens::Magic, 0.1f)}, {0.1f, 0.2f, 0.1f}, 33), 13);
    default:
        // A few sand-coloured stalks, with a greater full height, mixed into the green.
        return Grow(to,
                    Blades(31, 1.45f, 1.9f, Glaze(Pens::Leaf, 0.08f), 8)
                        .Add(Blades(9, 1.5f, 2.3f, Glaze(Pens::Sand, -0.1f), 9)),
                    13);
    }
}

/// The pen for a light, without a pattern between two pens: for surfaces that are seen from close by.
Pen Plain(Ramp ramp, double light)
{
    // The clamp matters: callers add wear and edges freely and can leave the range from 0 to 1,
    // where the index would fall off the ramp.
    return ramp.At(RoundEven(std::clamp(light, 0.0, 1.0) * ramp.Steps()));
}

/// A wall for a house of any size. The upper edge lies in the roof's shadow.
void Wall(Picture& to, int seed, bool hasBeams)
{
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const double worn = Clouds(x / 16.0, y / 7.0, seed, 3) - 0.5;
            // The shadow takes 0.3 in row 0 and fades out by row 8.
            to.Set(x, y, Plain(Pens::Linen, 0.8 + worn * 0.32 - 0.3 * (1 - Smooth(0, 8, y))));
            // `aside` is the distance to the nearer side, `below` the row counted from the
            // crossbeam's top. Plaster stays where both miss: beams are four pixels at either side
            // and rows 30 to 33.
            const int aside = std::min(x, to.width - 1 - x), below = y - 30;
            if (!hasBeams || (aside > 3 && (below < 0 || below > 3)))
                continue;
            // Grain runs along the wood: sideways in the crossbeam, upright in the posts.
            const double grain = aside > 3 ? Clouds(x / 14.0, y / 1.5, seed, 2) : Clouds(x / 1.5, y / 14.0, seed, 2);
            const double edge = aside == 3 || (aside > 3 && below == 3) ? -0.2 : 0;
            to.Set(x, y, Plain(Pens::Earth, 0.45 + (grain - 0.5) * 0.5 + edge));
        }
    }
}

/// Stones, with moss between some of them.
void Blocks(Picture& to, Ramp ramp, int height)
{
    // The picture's width has to be a multiple of this: a narrower one would divide by zero below,
    // and a remainder would cut stones at the side.
    constexpr int length = 32;
    constexpr Pen moss = 0; // the colour of the ground
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            // Odd rows are shifted by half a stone, 16 pixels.
            const int row = y / height, along = x + row % 2 * length / 2;
            // The remainder gives both halves of a stone that crosses the picture's side the same
            // number. In an odd row of 64 pixels, columns 0 and 63 both belong to stone 0 of that
            // row, so the wall can be repeated.
            const int stone = row + 4 * (along / length % (to.width / length));
            const int u = along % length, v = y % height;
            const double worn = Clouds(u / 9.0, v / 2.2, 40 + stone, 3) - 0.5;
            const double edge = u == 0 || v == 0 ? -0.24 : u == 1 || v == 1 ? 0.07 : v == height - 1 ? -0.08 : 0;
            // Moss sits on the upper four rows of a block and gets rarer downwards, as the
            // threshold rises from 0.58 to 0.73. The top row of blocks has none, so none is cut
            // off there.
            const bool isMossy = v < 4 && row > 0 && Clouds(x / 6.0, row, 44, 2) > 0.58 + 0.05 * v;
            to.Set(x, y, isMossy ? moss : Plain(ramp, 0.57 + 0.28 * worn + edge));
        }
    }
}

/// Salt, hewn with picks into small uneven stones. Joints come again after 80 pixels: a strip so wide goes on beside a
/// whole wall. They are faint, and two pixels thick: else they would glitter at the far end of a hall.
void HewnSalt(Picture& to)
{
    constexpr int height = 15, again = 80;
    for (int y = 0; y < to.height; y++) {
        const int row = y / height, v = y % height;
        const auto upTo = [&](int most, int what) { return Floor(most * Speckle(row, what, 24)); };
        // Three stones share 80 pixels. The second begins at 21 to 30 and the third at 48 to 57,
        // so none is narrower than 18. Chance depends on the row alone, which gives walls of
        // different widths the same joints.
        const int joints[] = {0, 21 + upTo(10, 1), 48 + upTo(10, 2)}, shift = row % 2 * 13 + upTo(8, 3);
        for (int x = 0; x < to.width; x++) {
            // Wrapping at the picture's width lets a shifted row join itself at the sides; this
            // needs a width that is a multiple of 80.
            const int along = (x + shift) % to.width, inside = along % again;
            // Counts the joints already passed, which gives the index 0, 1 or 2.
            const int stone = (inside >= joints[1]) + (inside >= joints[2]);
            // The joints repeat but the surface doesn't: each stone of a 240 pixel wall has its
            // own seed. One row uses at most nine numbers of its sixteen.
            const int u = inside - joints[stone], seed = 40 + row * 16 + along / again * 3 + stone;
            const int slant = u + v / 2; // a pick leaves short slanting cuts
            // Cuts are four rows long, one in every four columns at most, and about a fifth of
            // those are struck.
            const bool isStruck = v % 7 > 2 && slant % 4 == 2 && Speckle(slant / 4, v / 7, seed) > 0.8;
            const double worn = Clouds(u / 12.0, v / 5.0, seed, 2) - 0.5;
            const double edge = u < 2 || v < 2 ? -0.15 : isStruck ? -0.12 : 0;
            to.Set(x, y, Plain(Pens::Linen, 0.57 + 0.22 * worn + edge));
        }
    }
}

void Tiles(Picture& to, Ramp ramp, int seed)
{
    // The width must be a multiple of 16, for the same reason as with `Blocks`.
    constexpr int length = 16, height = 8;
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const int row = y / height, along = x + row % 2 * length / 2;
            const int u = along % length, v = y % height;
            const double tile = Speckle(along / length % (to.width / length), row, seed) - 0.5;
            // From the top of a tile: a shadow cast by the one above, the plain face, a light row,
            // and the dark lower edge.
            const double edge = v == height - 1 || u == 0 ? -0.27 : v == height - 2 ? 0.1 : v == 0 ? -0.12 : 0;
            to.Set(x, y, Plain(ramp, 0.6 + 0.3 * tile + edge));
        }
    }
}

/// Upright planks; with `hasIron` they are a door.
void Timber(Picture& to, bool hasIron)
{
    constexpr int width = 16, band = 8;
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const int plank = x / width, u = x % width, v = y % band;
            const double grain = Clouds(x / 2.5, y / 26.0, 13 + plank, 2) - 0.5;
            const double gap = u == 0 ? -0.4 : u == 1 ? 0.08 : 0;
            // One nail of two by two pixels in the middle of each plank, shown just where iron is.
            const bool isNail = u / 2 == 4 && v / 2 == 2;
            // The bands are rows 16 to 23 and 72 to 79, so a door has to be at least 80 pixels
            // high to show both.
            if (hasIron && (y / band == 2 || y / band == 9))
                to.Set(x, y, Plain(Pens::Slate, isNail ? 0.9 : v == 0 ? 0.5 : 0.3));
            else
                to.Set(x, y, Plain(Pens::Earth, 0.55 + 0.5 * grain + gap));
        }
    }
}

void Thatch(Picture& to)
{
    constexpr int layer = 21;
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const double straw = Clouds(x / 1.7, y / 16.0, 10, 2) - 0.5;
            // Every two columns move up or down together by as much as 4 pixels, so the layers end
            // raggedly. The last three rows of a layer are light, and the first two of the next
            // lie in their shadow.
            const int v = (y + static_cast<int>(5 * Speckle(x / 2, 0, 10))) % layer;
            to.Set(x, y, Plain(Pens::Sand, 0.55 + 0.7 * straw - (v < 2 ? 0.3 : 0) + (v > layer - 4 ? 0.1 : 0)));
        }
    }
}

/// Bare rock: ledges that catch the light, and cracks between them.
void Rock(Picture& to, Ramp ramp, int seed)
{
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const double bend = 10 * Clouds(x / 18.0, y / 18.0, seed, 2);
            // Goes from 0 to 1 over about 18 rows and starts again, bent by the noise. Light falls
            // slowly along it, and the last tenth is the crack.
            const double ledge = std::fmod(y + bend + 8 * Clouds(x / 12.0, 0.5, seed + 1, 2), 18) / 18;
            const double grain = Clouds(x / 6.0, y / 4.0, seed + 2, 3) - 0.5;
            to.Set(x, y, Plain(ramp, 0.68 - 0.26 * ledge + 0.3 * grain - (ledge > 0.9 ? 0.14 : 0)));
        }
    }
}

// Walls with windows and with a door, plain, of stone; red and slate tiles, planks, thatch
PICTURES("Z01SLOT1", {15, 64, 64}, {1, 64, 24});
DRAW("Z01SLOT1", 0, 7)
{
    switch (number) {
    case 0:
    case 1:
    case 2:
        Wall(to, 5, true);
        // A window is 18 by 18 pixels. Columns 0, 1, 8, 9, 16 and 17 are wood, which leaves two
        // panes six pixels wide. They darken downwards from 0.89 to 0.5.
        if (number == 0) // models lay lights over the panes, at these places
            for (const int x : {10, 36})
                for (int row = 0; row < 18; row++)
                    for (int column = 0; column < 18; column++)
                        to.Set(x + column, 10 + row,
                               row < 2 || row > 15 || column % 8 < 2 ? Pens::Earth.At(column == 0 || row == 0 ? 2 : 1)
                                                                     : Plain(Pens::Ember, 0.95 - 0.03 * row));
        // The door is painted over the crossbeam. Two dark pixels frame it at the sides and the
        // top, and every fifth column starts a board with a dark gap and a light edge.
        if (number == 1)
            for (int y = 20; y < 64; y++)
                for (int x = 20; x < 44; x++)
                    to.Set(x, y,
                           x < 22 || x > 41 || y < 22 ? Pens::Earth.dark
                                                      : Plain(Pens::Earth, x % 5 == 1   ? 0.3
                                                                           : x % 5 == 2 ? 0.7
                                                                                        : 0.58));
        return;
    case 3:
        return Blocks(to, Pens::Moss, 16);
    case 4:
        return Tiles(to, {167, 161}, 7);
    case 5:
        return Tiles(to, Pens::Slate, 8);
    case 6:
        return Timber(to, false);
    default:
        return Thatch(to);
    }
}

// Rock, a white wall, and loose salt
DRAW("Z01SLOT1", 8, 10)
{
    if (number == 8)
        return Rock(to, Pens::Moss, 14);
    if (number == 9)
        return Wall(to, 15, false);
    for (int y = 0; y < to.height; y++)
        for (int x = 0; x < to.width; x++)
            to.Set(x, y, Plain(Pens::Linen, 0.78 + (Clouds(x / 4.0, y / 4.0, 16) - 0.5) * 0.8));
}

// A step, from above and from the front: worn stone, light at its edge and dark where the next one begins
DRAW("Z01SLOT1", 11, 12)
{
    const double light = number == 11 ? 0.8 : 0.5;
    for (int y = 0; y < to.height; y++)
        for (int x = 0; x < to.width; x++) {
            const double worn = Clouds(x / 1.3, y / 5.0, number, 2) - 0.5;
            // The front's upper nine rows reach 0.8, the light of the step's top, so the two meet
            // without a seam. The last eight rows lie in shadow.
            const double edge = number == 11 ? 0 : y < 9 ? 0.3 : y > 55 ? -0.15 : 0;
            to.Set(x, y, Plain(Pens::Moss, light + 0.4 * worn + edge));
        }
}

// The striped cloth over a stall, its hem cut into tongues
DRAW("Z01SLOT1", 13)
{
    constexpr int stripe = 8, hem = 55;
    for (int y = 0; y < to.height; y++)
        for (int x = 0; x < to.width; x++) {
            const double aside = (x % stripe - 3.5) / 4;
            const double fold = 0.12 * aside + (y >= hem ? 0.22 : 0);
            // Each stripe ends in a round tongue: in a picture 64 high its middle reaches row 63
            // and its sides row 59. Pixels below are left unset.
            if (y < to.height - 6 * aside * aside)
                to.Set(x, y, Plain(x / stripe % 2 == 0 ? Pens::Ember : Pens::Linen, 0.8 - fold));
        }
}

// The sign of The Copper Pot
DRAW("Z01SLOT1", 14)
{
    Timber(to, false);
    // Leaves four pixels of the planks showing all round, as a frame.
    Fill(to, {4, 4, 56, 56}, Pens::Sand.At(5));
    Furniture::CopperPot().DrawOn(to, {.foot = {32, 49}, .scale = 18});
}

// Goods of the stall: apples, a loaf, a jar, cabbages, a pumpkin
DRAW("Z01SLOT1", 15)
{
    // All goods share one ground line, two pixels above the lower edge. Only the place and the
    // scale differ, so the five fit side by side in 64 pixels.
    const auto put = [&to](const Clay& goods, float x, float scale) {
        goods.DrawOn(to, {.foot = {x, static_cast<float>(to.height) - 2}, .scale = scale});
    };
    Clay apples;
    for (const Vec3 at : {Vec3{-0.8f, 0.9f, 0}, {0, 0.9f, 0.1f}, {0.8f, 0.9f, 0}, {-0.4f, 1.4f, 0}, {0.4f, 1.4f, 0}})
        apples.Ball(at, 0.42f, Glaze(Pens::Ember, 0.1f, 0.4f));
    for (const float y : {0.15f, 0.5f})
        apples.Limb({-1.2f, y, 0.5f}, {1.2f, y, 0.5f}, 0.2f, 0.2f, Pens::Earth);
    put(apples, 10, 6);
    put(Clay().Ball({0, 0.5f, 0}, {1.1f, 0.55f, 0.6f}, Pens::Sand), 25, 6);
    put(Clay()
            .Ball({0, 0.8f, 0}, {0.75f, 0.85f, 0.7f}, Glaze(Pens::Water, 0, 0.4f))
            .Ball({0, 1.7f, 0}, {0.6f, 0.2f, 0.5f}, Pens::Linen),
        37, 8);
    put(Clay().Ball({-0.7f, 0.6f, 0}, 0.65f, Pens::Leaf).Ball({0.6f, 0.6f, 0.3f}, 0.65f, Glaze(Pens::Leaf, 0.15f)), 48,
        6);
    put(Clay()
            .Ball({0, 0.8f, 0}, {1, 0.8f, 0.7f}, Glaze(Pens::Fire, -0.2f))
            .Limb({0, 1.5f, 0}, {0.2f, 2, 0}, 0.2f, 0.14f, Pens::Leaf),
        58, 5);
}

// The narrow wall beside an opening, a single block, the board over a door, and a post
DRAW("Z02SLOT0", 12)
{
    // 80 pixels wide, one full repeat of the joints, so its courses meet those of the large wall.
    HewnSalt(to);
}
DRAW("Z02SLOT0", 13)
{
    for (int y = 0; y < to.height; y++)
        for (int x = 0; x < to.width; x++) {
            // Distance to the nearest edge; the outermost ring is darkened, so blocks set side by
            // side show their joints.
            const int rim = std::min({x, y, to.width - 1 - x, to.height - 1 - y});
            const double light = 0.66 + 0.5 * (Clouds(x / 9.0, y / 6.0, 17, 3) - 0.5) - (rim == 0 ? 0.2 : 0);
            to.Set(x, y, Plain(Pens::Linen, light));
        }
}
DRAW("Z02SLOT0", 14)
{
    Fill(to, {0, 0, to.width, to.height}, Pens::Sand.At(5));
    WriteCentred(to, 0, to.width, 4, "Brine Hall", Pens::Earth.dark, Pens::Sand.light);
}
DRAW("Z02SLOT0", 15)
{
    // Ten pixels are less than one plank, so the post shows a single one with its dark gap at the
    // left.
    Timber(to, false);
}

// A hall's wall around the way into a gallery, whose posts hide the edges
DRAW("Z02SLOT0", 16)
{
    HewnSalt(to);
    // The opening is 140 pixels wide and goes from row 119 down to the floor. It is cut after the
    // wall is painted, or the salt would fill it again.
    for (int y = 119; y < to.height; y++)
        for (int x = 50; x < 190; x++)
            to.Set(x, y, 0);
}

// The mine's wall of salt, planks, a door; crystals, a ladder, a cart, a lamp on a hook, a chest, a slab, ashes, bones
PICTURES("Z02SLOT0", {1, 240, 240}, {2, 96, 96}, {9, 48, 48}, {1, 80, 240}, {1, 32, 32}, {1, 72, 16}, {1, 10, 96},
         {1, 240, 240});
DRAW("Z02SLOT0", 0, 10)
{
    Clay thing;
    switch (number) {
    case 0:
        return HewnSalt(to);
    case 1:
    case 2:
        return Timber(to, number == 2);
    case 3:
        // Five crystals. Each starts at 0.45 of its tip's distance from the middle, so they fan
        // out from a common base.
        for (const Vec3 tip :
             {Vec3{-0.9f, 1.2f, 0}, {0, 2.4f, 0}, {0.85f, 1.6f, 0.1f}, {0.4f, 0.9f, 0.5f}, {-0.45f, 0.8f, 0.5f}})
            thing.Limb({tip.x * 0.45f, 0.3f, tip.z}, tip, 0.36f, 0.06f, Glaze(Pens::Spark, 0, 0.7f));
        return Stand(to, thing, 15);
    case 4:
        for (const float x : {-0.5f, 0.5f})
            thing.Limb({x, 0, 0}, {x, 3.2f, 0}, 0.11f, 0.11f, Pens::Sand);
        for (float y = 0.4f; y < 3.2f; y += 0.5f)
            thing.Limb({-0.5f, y, 0}, {0.5f, y, 0}, 0.08f, 0.08f, Pens::Sand);
        return Stand(to, thing, 13);
    case 5:
        thing = Wheels();
        // Ten boards make the front and ten the floor, before the load of salt is heaped on. As
        // above, 0.91 keeps the last board in spite of rounding.
        for (float x = -0.9f; x <= 0.91f; x += 0.2f)
            thing.Limb({x, 0.9f, 0.8f}, {x, 1.7f, 0.9f}, 0.15f, 0.15f, Pens::Earth)
                .Limb({x, 1.0f, -0.4f}, {x, 1.0f, 0.8f}, 0.15f, 0.15f, Pens::Earth);
        thing.Ball({0, 1.5f, 0.2f}, {0.85f, 0.4f, 0.6f}, Glaze(Pens::Linen, 0.2f));
        return Stand(to, thing, 13.5f, 25);
    case 6:
        thing.Limb({-0.9f, 3.1f, 0}, {0.3f, 3.1f, 0}, 0.09f, 0.08f, Pens::Slate)
            .Limb({0.3f, 3.1f, 0}, {0.3f, 2.6f, 0}, 0.05f, 0.05f, Pens::Slate);
        thing.Ball({0.3f, 2.0f, 0}, {0.38f, 0.5f, 0.36f}, Glaze(Pens::Fire, 0.4f))
            .Ball({0.3f, 2.55f, 0}, {0.42f, 0.13f, 0.4f}, Pens::Sand)
            .Ball({0.3f, 1.5f, 0}, {0.42f, 0.12f, 0.4f}, Pens::Sand);
        return Stand(to, thing, 13);
    case 7:
        return Stand(to, Furniture::Chest(), 11.8f, 15);
    case 8:
        return Slab(to, Pens::Slate);
    case 9:
        return Stand(to, Heap(9, Pens::Slate, 0.34f), 15);
    default:
        // A skull with two dark sockets set on its front, then four ribs in a row beside it.
        thing.Ball({-0.4f, 0.5f, 0}, {0.48f, 0.45f, 0.45f}, Glaze(Pens::Linen, 0.15f));
        for (const float x : {-0.58f, -0.24f})
            thing.Ball({x, 0.5f, 0.42f}, {0.12f, 0.13f, 0.06f}, Glaze(176, 177));
        for (int i = 0; i < 4; i++)
            thing.Limb({0.2f + 0.25f * static_cast<float>(i), 0.12f, 0.5f},
                       {0.5f + 0.25f * static_cast<float>(i), 0.2f, -0.3f}, 0.09f, 0.09f, Pens::Linen);
        return Stand(to, thing, 15);
    }
}

DRAW("Z02SLOT0", 11)
{
    Stand(to, Bag(), 14);
}

} // namespace

} // namespace Quillmere::Sample
