/*
 * Paints the village square, by day and by night, and the rooms behind its doors, partly pixel by
 * pixel and partly with small clay models set at page coordinates. A place starts on a scratch
 * picture, gets its background first and its nearer things later, and goes to the page through
 * Mount; nothing sorts by depth between calls, so the order of calls decides what hides what.
 * Three rooms are functions of their own, because the GONE pictures draw them again without their
 * keepers and cut a patch out of them. Patterns come from Clouds and Speckle with fixed seeds, and
 * the places share no state except the constants for the houses.
 */
#include "engine/base/Numbers.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Lights.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/people/People.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/things/Furniture.hpp"
#include "sample/art/things/Things.hpp"

// Fennel Cross and the other places that the party can enter. The view fills the upper part of a page.

namespace Quillmere::Sample {

namespace {

/// Puts a finished view on its page.
void Mount(Picture& to, const Picture& view)
{
    TalkPage(to); // dialogues use the same page
    // Comes after TalkPage so that the view lies over the page. Scratch pictures use page
    // coordinates, so the same rectangle serves as source and target, and what a model paints
    // outside LandView stays behind.
    Copy(to, view, LandView);
    Outline(to, LandView.Inside(-1), Pens::DarkRule);
}

// Sets a model so that its origin falls on the pixel (x, y). One unit of clay is about `scale`
// pixels: a post 3.9 units high at scale 13 rises some 51 rows above y. Models that are built
// around their middle, such as the mill wheel, are thus placed by the middle and not by a foot.
void Stand(Picture& view, const Clay& thing, float x, float y, float scale, float turn = 0)
{
    thing.DrawOn(view, {.foot = {x, y}, .scale = scale, .turn = turn});
}

/// A wall of planks, plaster or blocks, lit from somewhere, and a floor of boards that run towards us.
struct Room {
    Ramp wall;
    Ramp floor = Pens::Wood;
    // First row of the floor on a flat wall. A round wall reaches lower at its sides; see `level`
    // in Draw.
    int floorTop = 78;
    // Middle of the brightness. With 0.6 the wall starts from 0.78 at the light and sinks to 0.36
    // far away, before grain and joints are added.
    double light = 0.6;
    double lightX = 160; // where the light comes from
    double lightY = 40;
    // Courses nine rows high, of blocks 22 columns wide; otherwise the wall is just rough.
    bool blocks = false;
    // A beam along the top and four posts, painted over the finished wall.
    bool beams = true;
    bool round = false; // the far side of a hut
};

// Works out wall and floor for one pixel at a time, then paints the beams over them. It fills the
// whole of LandView, so it has to come before anything that stands in the room.
void Draw(Picture& view, const Room& room)
{
    for (int y = LandView.y; y < LandView.Bottom(); y++) {
        for (int x = LandView.x; x < LandView.Right(); x++) {
            // Distance from the light, measured in an ellipse of 150 by 70 pixels and held at 1,
            // so that the far parts of a room share one darkness instead of turning black.
            const double far = std::min(1.0, std::hypot((x - room.lightX) / 150, (y - room.lightY) / 70));
            const double light = room.light + 0.18 - 0.42 * far;
            // Runs from -1 to 1 over columns 10 to 310. LandView must stay within these, for asin
            // has no result beyond them.
            const double aside = room.round ? (x - 160) / 150.0 : 0; // at its sides a round wall is nearer to us
            // Position along the curved wall. Blocks look narrower towards the sides: 22 columns
            // take about 33 pixels in the middle but only about 20 near x = 280.
            const int column = room.round ? static_cast<int>(160 + 100 * std::asin(aside)) : x;
            // The row that this pixel would have on a flat wall. At x = 280 heights are stretched
            // by 1.224 around row 40, so with floorTop 78 the wall reaches down to row 86 instead
            // of 77. In a room that is not round, level equals y.
            const int level = static_cast<int>(40 + (y - 40) / (1 + 0.35 * aside * aside));
            if (level < room.floorTop) {
                const double rough = Clouds(x / 7.0, y / 5.0, 31) - 0.5;
                double seam = 0;
                if (room.blocks) {
                    // Odd courses are shifted by 11, half a block, so that upright joints do not
                    // run through from one course to the next.
                    const int row = level / 9, along = column + row % 2 * 11;
                    const bool edge = level % 9 == 0 || along % 22 == 0;
                    // The tone depends on the block's number and course alone, so a whole block
                    // gets the same shade.
                    seam = (edge ? -0.25 : 0) + (Speckle(along / 22, row, 5) - 0.5) * 0.16;
                }
                // Darkens the last ten rows above the floor, most of all right at the edge, so
                // that wall and floor part clearly.
                const double corner = -0.25 * (1 - Smooth(0, 10, room.floorTop - level));
                view.Set(x, y, Tone(room.wall, light + rough * 0.28 + seam + corner, x, y));
            } else {
                // Perspective: 1 where a flat wall ends and 2 sixteen rows lower, so a board grows
                // from 9 to 18 pixels in width over that distance.
                const double near = 1 + (y - room.floorTop) / 16.0;
                // Boards spread out from column 160. The added 100 keeps the value positive, since
                // the cast below cuts towards zero and would otherwise give two boards beside the
                // middle the same number.
                const double board = (x - 160) / (9 * near) + 100;
                const int number = static_cast<int>(board);
                // A board is 9 * near pixels wide, so 0.1 / near of it is 0.9 pixels at any depth:
                // the gaps stay thin while the boards widen.
                const bool gap = board - number < 0.1 / near;
                const double grain = Clouds(board * 3, y / 2.0, number) - 0.5;
                view.Set(x, y,
                         Tone(room.floor,
                              light + (Speckle(number, 1, 3) - 0.5) * 0.2 + grain * 0.25 - (gap ? 0.3 : 0) - 0.08, x,
                              y));
            }
        }
    }
    if (!room.beams)
        return;
    // The beam darkens by 0.06 with each of its six rows, as if lit from above.
    for (int x = LandView.x; x < LandView.Right(); x++)
        for (int y = LandView.y; y < LandView.y + 6; y++)
            view.Set(x, y,
                     Tone(Pens::Earth, 0.5 - 0.06 * (y - LandView.y) + (Clouds(x / 9.0, y, 3) - 0.5) * 0.3, x, y));
    // Posts start below the beam and end at floorTop. Each is six pixels wide and goes from 0.55
    // at its left to 0.15 at its right, and its column is the seed of its grain, so no two look
    // alike.
    for (const int post : {LandView.x + 2, 110, 204, LandView.Right() - 8})
        for (int y = LandView.y + 6; y < room.floorTop; y++)
            for (int i = 0; i < 6; i++)
                view.Set(post + i, y,
                         Tone(Pens::Earth, 0.55 - 0.08 * i + (Clouds(i, y / 6.0, post) - 0.5) * 0.3, post + i, y));
}

/// A room's exit: a door of planks with hinges and a ring, under a round arch above the middle of its threshold. No sky
/// shows, for a room looks the same at every hour.
void Door(Picture& view, int x, int ground, Ramp arch)
{
    // Half the width, the height, how far the arch drops towards its sides, and the thickness of
    // the stone round the leaf.
    constexpr int half = 15, high = 52, bow = 12, thick = 4;
    // Tells whether a pixel lies in the arch after `rim` pixels are taken off its sides and top.
    // The half pixel makes columns -15 to 14 symmetrical. The test of `across` must come first,
    // because the root needs a value that is not negative. Near the middle the arch is 52 high, at
    // its outermost column only about 43.
    const auto isWithin = [](int aside, int up, int rim) {
        const double across = (aside + 0.5) / (half - rim);
        return std::abs(across) < 1 && up < high - rim - bow * (1 - std::sqrt(1 - across * across));
    };
    // The pen for one pixel of the door itself. Ring and hinges are tested before the planks, so
    // they lie on top of them. Planks are five pixels wide, and the rim leaves columns -10 to 9,
    // so four of them show.
    const auto leaf = [](int aside, int up) -> Pen {
        if (const double ring = std::hypot(aside - 6, up - 21); ring > 1 && ring < 2.5)
            return Pens::Brass;
        if ((up == 10 || up == 11 || up == 34 || up == 35) && aside < 5)
            return Pens::Slate.At(up % 2 ? 4 : 2);
        const int plank = (aside + half) / 5;
        const double grain = Clouds(aside, up / 7.0, plank) - 0.5;
        return (aside + half) % 5 == 0 ? Pens::Ember.dark
                                       : Tone(Pens::Wood, 0.6 + 0.3 * grain + 0.1 * (plank % 2), aside + half, up);
    };
    for (int up = 0; up < high; up++) {
        for (int aside = -half; aside < half; aside++) {
            const int column = x + aside, row = ground - up;
            // Works from the inside out. In the middle column, heights 0 to 46 are planks, 47 is
            // an outline, 48 to 50 are stone and 51 is the outer outline.
            if (isWithin(aside, up, thick))
                view.Set(column, row, isWithin(aside, up, thick + 1) ? leaf(aside, up) : Pens::Outline);
            else if (isWithin(aside, up, 0))
                view.Set(column, row,
                         isWithin(aside, up, 1)
                             ? Tone(arch, 0.72 - 0.012 * aside - (up % 9 == 0 ? 0.25 : 0), column, row)
                             : Pens::Outline);
        }
    }
    // Starts on the row `ground` and so covers the lowest row of the door. It sticks out one pixel
    // on either side, and its fourth row is the outline.
    for (int step = 0; step < 4; step++) // the threshold, worn by feet
        Fill(view, {x - half - 1, ground + step, 2 * half + 2, 1}, step == 3 ? Pens::Outline : arch.At(5 - step));
}

Clay Bed(Glaze blanket)
{
    Clay bed;
    // Limbs 0.2 apart and thicker than that merge into one soft, ribbed blanket.
    for (float z = -0.5f; z <= 0.5f; z += 0.2f)
        bed.Limb({-1.5f, 0.6f, z}, {1.5f, 0.6f, z}, 0.28f, 0.28f, blanket);
    bed.Ball({-1.25f, 1.0f, 0}, {0.42f, 0.2f, 0.6f}, Glaze(Pens::Linen, 0.2f));
    for (const float x : {-1.85f, 1.85f}) {
        bed.Limb({x, 0, 0.6f}, {x, x < 0 ? 1.6f : 1.0f, 0.6f}, 0.13f, 0.13f, Pens::Earth);
        bed.Limb({x, 0.8f, -0.6f}, {x, 0.8f, 0.6f}, 0.16f, 0.16f, Pens::Earth);
    }
    return bed;
}

// Leans back by 0.6 over its whole height. A rung at height y is set back by the same share, or it
// would float in front of the rails. Ladder(3.4f) gets five rungs, from 0.5 to 2.98.
Clay Ladder(float height)
{
    Clay ladder;
    for (const float x : {-0.45f, 0.45f})
        ladder.Limb({x, 0, 0}, {x, height, -0.6f}, 0.1f, 0.1f, Pens::Sand);
    for (float y = 0.5f; y < height; y += 0.62f)
        ladder.Limb({-0.45f, y, -0.6f * y / height}, {0.45f, y, -0.6f * y / height}, 0.09f, 0.09f, Pens::Sand);
    return ladder;
}

/// A hole in the floor with the top of a ladder. `x` and `y` are the ladder's foot.
void WayDown(Picture& view, int x, int y)
{
    constexpr int deep = 15;
    // The hole widens towards us, from 14 to 18 pixels on either side of x. The wood shows two
    // pixels beyond it on both sides, and across the first two rows as the far edge.
    for (int row = 0; row < deep; row++) {
        const int half = 14 + row / 3;
        Fill(view, {x - half - 2, y - deep + row, 2 * half + 4, 1}, Pens::Earth.At(4));
        if (row > 1)
            Fill(view, {x - half, y - deep + row, 2 * half, 1}, Pens::Earth.dark);
    }
    // The ladder comes after the hole and before the near edge, which covers its foot; that makes
    // it rise out of the dark instead of standing on it.
    Stand(view, Ladder(3.4f), static_cast<float>(x), static_cast<float>(y + 1), 12);
    Fill(view, {x - 20, y, 40, 3}, Pens::Earth.At(5));
}

// Five overlapping ribs. The middle one is furthest forward and the outer ones are set back, which
// gives the round shape with its grooves.
Clay Pumpkin()
{
    Clay pumpkin;
    for (const float side : {-1.f, 1.f})
        pumpkin.Ball({side * 0.78f, 0.8f, -0.2f}, {0.5f, 0.68f, 0.5f}, Glaze(Pens::Ember, -0.1f))
            .Ball({side * 0.42f, 0.8f, 0}, {0.42f, 0.78f, 0.6f}, Glaze(Pens::Fire, -0.2f));
    return pumpkin.Ball({0, 0.8f, 0.2f}, {0.3f, 0.8f, 0.6f}, Glaze(Pens::Ember, 0.1f))
        .Limb({0, 1.5f, 0}, {0.25f, 2.1f, 0}, 0.2f, 0.14f, Pens::Leaf);
}

/// A block of stone, and on its front a flame of brass: the sign of the Small Lamp.
void Altar(Picture& view, Ramp stone, int x, int ground)
{
    Clay altar;
    // Upright limbs close enough to merge into a block. The limit lies just above 1.15, because
    // adding 0.1 as a float is not exact and the last limb could get lost.
    for (float aside = -1.15f; aside <= 1.16f; aside += 0.1f)
        altar.Limb({aside, 0.2f, 0}, {aside, 1.6f, 0}, 0.26f, 0.26f, stone);
    altar.Limb({-1.4f, 0.15f, 0.1f}, {1.4f, 0.15f, 0.1f}, 0.25f, 0.25f, stone)
        .Limb({-1.35f, 1.8f, 0.1f}, {1.35f, 1.8f, 0.1f}, 0.2f, 0.2f, stone);
    Stand(view, altar, static_cast<float>(x), static_cast<float>(ground), 16);
    // A dot leaves the stone as it is, a plus is the bright heart, and a hash is the body of the
    // flame, split into two shades at the middle column.
    constexpr std::string_view flame[] = {".....#.....", ".....##....", "....###....", "....####...",
                                          ".#..####.#.", ".########..", "###+######.", "##++##+####",
                                          "##+++++++##", ".##+++++##.", "..##+++##..", "....###...."};
    // The dark edge goes down for the whole flame first. In a single pass the edge of one pixel
    // would paint over the neighbour that was coloured before it.
    for (const bool isEdge : {true, false})
        for (int row = 0; row < std::ssize(flame); row++)
            for (int column = 0; column < std::ssize(flame[row]); column++) {
                // Column 5 of the pattern falls on x, and its twelve rows end at ground - 12.
                const int left = x - 5 + column, top = ground - 23 + row;
                if (flame[row][column] == '.')
                    continue;
                // Three wide and two high, so the edge shows at the sides and below, as if the
                // flame were raised from the stone.
                if (isEdge)
                    Fill(view, {left - 1, top, 3, 2}, stone.dark);
                else
                    view.Set(left, top, Pens::Straw.At(flame[row][column] == '+' ? 7 : column < 5 ? 5 : 4));
            }
}

/// Draws a fire, which has no dark outline.
void Burn(Picture& view, float x, float y, float scale)
{
    // Eight balls on top of each other shrink from 0.36 to 0.08 and sway a little by a sine, and a
    // brighter ball in front is the heart.
    Clay flame;
    for (int i = 0; i < 8; i++)
        flame.Ball({0.07f * std::sin(static_cast<float>(i) * 1.7f), 0.17f * static_cast<float>(i), 0},
                   0.36f - 0.04f * static_cast<float>(i), Glaze(Pens::Fire, 0.3f));
    flame.Ball({0, 0.15f, 0.3f}, {0.16f, 0.3f, 0.1f}, Glaze(Pens::Fire, 0.8f));
    flame.DrawOn(view, {.foot = {x, y}, .scale = scale, .outline = Pens::Fire.At(2)});
    // The area for Flicker follows the size of the flame and reaches half that size below its
    // foot. At (100, 36) with scale 8 it is 8 wide and covers rows 20 to 39.
    const int size = Ceiling(scale);
    Flicker(view, {Floor(x) - size / 2, Floor(y) - 2 * size, size, 2 * size + size / 2});
}

// Built around its hub, so Stand's x and y are the middle of the wheel. Each of the twelve steps
// turns by 0.5236, a twelfth of a circle in radians, and adds a spoke, the piece of rim to the
// next spoke and a paddle that sticks out to 1.18.
Clay MillWheel()
{
    Clay wheel;
    for (int i = 0; i < 12; i++) {
        const float angle = 0.5236f * static_cast<float>(i);
        const Vec3 out{std::cos(angle), std::sin(angle), 0};
        wheel.Limb({0, 0, 0}, out, 0.05f, 0.05f, Pens::Earth);
        wheel.Limb(out, {std::cos(angle + 0.5236f), std::sin(angle + 0.5236f), 0}, 0.1f, 0.1f, Pens::Earth);
        wheel.Limb(out, out * 1.18f, 0.09f, 0.09f, Pens::Sand);
    }
    return wheel;
}

// Hills and meadow from far to near, each over the foot of the one before. They take different
// seeds from `seed`, so that the two ridges do not run in parallel.
void Ground(Picture& view, int seed)
{
    Draw(view, LandView,
         {.crest = 46, .height = 13, .length = 52, .ramp = Pens::FarHill, .tone = 0.62, .seed = seed + 1});
    Draw(view, LandView, {.crest = 56, .height = 8, .length = 38, .ramp = {224, 230}, .tone = 0.55, .seed = seed + 2});
    Meadow(view, {LandView.x, 66, LandView.width, 46}, Pens::FarGrass, 0.62, seed + 3);
}

// The houses are constants because more than one function needs the same figures: LightWindows
// gets three of them again at night, and SeatCat counts from the corner of the Shop.
constexpr House Mill{.x = 126,
                     .ground = 76,
                     .width = 30,
                     .height = 20,
                     .walls = Pens::Moss,
                     .roof = {184, 190},
                     .door = 20,
                     .windows = 1,
                     .beams = false,
                     .seed = 3};
// Has no windows, so the night view leaves it out of LightWindows. HangSmallLamp puts its light at
// column 180, the middle of these 22 columns.
constexpr House SmallLamp{.x = 169,
                          .ground = 75,
                          .width = 22,
                          .height = 14,
                          .walls = Pens::Moss,
                          .roof = Pens::Sky,
                          .windows = 0,
                          .beams = false,
                          .chimney = false,
                          .seed = 5};
constexpr House Inn{.x = 41,
                    .ground = 87,
                    .width = 50,
                    .height = 31,
                    .walls = Pens::Linen,
                    .roof = Pens::Red,
                    .door = 50,
                    .windows = 3,
                    .seed = 1};
constexpr House Shop{.x = 223,
                     .ground = 88,
                     .width = 44,
                     .height = 28,
                     .walls = Pens::Sand,
                     .roof = Pens::Slate,
                     .door = 25,
                     .windows = 2,
                     .seed = 2};

/// Pepper's cat looks out.
void SeatCat(Picture& view)
{
    // Counted from the Shop, so the cat moves along with the house. Dots leave the house as it is.
    constexpr std::string_view cat[] = {"#.#..", "###..", "###.#", "####.", "####."};
    for (int y = 0; y < 5; y++)
        for (int x = 0; x < 5; x++)
            if (cat[y][x] == '#')
                view.Set(Shop.x + 9 + x, Shop.ground - 20 + y, Pens::Outline);
}

/// The square of Fennel Cross, without a sky.
void Square(Picture& view)
{
    // Leaves the sky out because day and night need it at different moments. From here on things
    // go from far to near.
    Ground(view, 77);
    for (int x = 132; x < 240; x++) // Skillet Hill
        for (int y = 45 + (x - 186) * (x - 186) / 110; y < 72; y++)
            view.Set(x, y,
                     Tone(Pens::FarGrass, 0.8 - 0.012 * (y - 45) + 0.3 * (Clouds(x / 9.0, y / 4.0, 9) - 0.5), x, y));
    Stand(view, LampTower(false), 186, 47, 3.2f);
    for (int y = 47; y < 68; y++) // the path up the hill
        for (int x = 0; x < 3; x++)
            view.Set(186 + x + static_cast<int>(7 * std::sin(y / 5.0)), y, Tone(Pens::Sand, 0.6, x, y));
    Draw(view, Mill);
    // The hub sits at the right-hand wall of the Mill, 126 + 30, and comes after the house so that
    // the wheel lies in front of it.
    Stand(view, MillWheel(), 157, 70, 6);
    Road(view, {LandView.x, 74, LandView.width, 38}, 168, 150, 108, 8);
    Draw(view, SmallLamp);
    Draw(view, Inn);
    Draw(view, Shop);
    SeatCat(view);
    // The beam starts at column 91, where the wall of the Inn ends: 41 + 50.
    Fill(view, {91, 53, 13, 2}, Pens::Earth.dark); // the inn's sign on its beam
    Fill(view, {98, 55, 1, 3}, Pens::Earth.dark);
    Stand(view, Things::Mug(Glaze(Pens::Ember, 0, 0.4f), Glaze(Pens::Linen, 0.2f)), 98, 63, 4.5f);
    for (const float side : {-1.f, 1.f}) { // a fence, and the gate through which the road leads out to us
        // One half of the fence, built outwards from its gatepost. The posts stand at columns 102
        // and 198, which leaves the gate open around 150, and nine units at scale 9 take the rails
        // 81 pixels outwards.
        Clay fence;
        for (const float up : {0.5f, 1.0f})
            fence.Limb({0, up, 0}, {side * 9, up, 0}, 0.1f, 0.1f, Pens::Sand);
        // Starts at 1, for the thicker gatepost takes the place at 0.
        for (int i = 1; i < 10; i++)
            fence.Limb({side * static_cast<float>(i), 0, 0.1f}, {side * static_cast<float>(i), 1.3f, 0.1f}, 0.13f, 0.1f,
                       Pens::Sand);
        for (float x = -0.24f; x < 0.25f; x += 0.08f)
            fence.Limb({x, 0, 0.2f}, {x, 2.2f, 0.2f}, 0.1f, 0.1f, Pens::Earth);
        fence.Limb({-0.4f, 2.3f, 0.2f}, {0.4f, 2.3f, 0.2f}, 0.12f, 0.12f, Pens::Sand);
        Stand(view, fence, 150 + 48 * side, 101, 9);
    }
    // The things nearest to us come last, over road and fence.
    Stand(view, Furniture::Well(), 62, 108, 8, 15);
    Stand(view, Oak(3), 288, 108, 12);
    Stand(view, Pine(2), 24, 96, 10);
    Stand(view, Bush(4, Glaze(Pens::Ember, 0.1f)), 254, 107, 6);
    Stand(view, Bush(6, Glaze(Pens::Magic, 0.2f)), 36, 106, 8);
}

/// The lamp over the door of its house burns day and night.
void HangSmallLamp(Picture& view)
{
    // Glow first, then the lantern, so that the light lies behind it. The area for Flicker
    // surrounds the small lantern. At night this has to follow Nightfall, or the lamp would be
    // changed along with the square.
    Glow(view, LandView, 180, 58, 9);
    Stand(view, Things::Lantern(Glaze(Pens::Fire, 0.5f)), 180, 59, 3);
    Flicker(view, {178, 56, 5, 6});
}

DRAW("G2A")
{
    Picture view = to;
    // Comes first; hills, tower and roofs then cover its lower part.
    Sky(view, {LandView.x, LandView.y, LandView.width, 50}, Hour::Day, 71);
    Square(view);
    HangSmallLamp(view);
    Mount(to, view);
}

// The square of Fennel Cross by night
DRAW("G2N")
{
    // Starts empty instead of as a copy of the page, so that Nightfall works on the square alone
    // and the sky can be put behind it afterwards.
    Picture view(to.width, to.height);
    Square(view);
    Nightfall(view);
    // After Nightfall, so that the lit windows keep their own colours.
    for (const House& house : {Mill, Inn, Shop})
        LightWindows(view, house);
    // Once more, for the cat has to lie over the window that has just been lit.
    SeatCat(view);
    HangSmallLamp(view);
    // The night sky has its own picture, and the darkened square is laid over it. Where nothing
    // was drawn above the hills the sky shows.
    Picture night = to;
    Sky(night, {LandView.x, LandView.y, LandView.width, 50}, Hour::Night, 77);
    Lay(night, view, 0, 0);
    Mount(to, night);
}

/// A net with corks along its upper edge, hung up between two places on a wall.
void HangNet(Picture& view, int left, int right, int top)
{
    // A parabola that is 0 at both ends and 9 in the middle: from 220 to 292 the divisor is 1296,
    // and at 256 it gives 9 * 36 * 36 / 1296 = 9. The divisor is a whole number, so `right` must
    // be at least two more than `left`, or it becomes 0.
    const auto sag = [&](int x) { return 9.0 * (x - left) * (right - x) / ((right - left) * (right - left) / 4); };
    for (int x = left; x <= right; x++) {
        // The lower edge sags 1.7 times as much, so the net is 24 rows high at its ends and 30 in
        // the middle. Between the edges two sets of slanting lines, eight pixels apart, make the
        // meshes.
        const int upper = top + Floor(sag(x)), lower = top + 24 + Floor(1.7 * sag(x));
        for (int y = upper; y < lower; y++)
            if (y == upper || (x + y) % 8 == 0 || (x - y + 400) % 8 == 0)
                view.Set(x, y, Pens::Sand.At(y == upper ? 6 : 5));
    }
    // Corks take the same sag as the upper edge, so they sit on it wherever the net hangs.
    for (int x = left + 4; x < right; x += 11)
        Stand(view, Clay().Ball({0, 0, 0}, {0.9f, 1, 0.8f}, Pens::Ember), static_cast<float>(x),
              static_cast<float>(top) + static_cast<float>(sag(x)), 2.2f);
}

// The grip is at the origin and the blade points up. Turning it therefore swings the blade around
// the grip.
Clay Oar()
{
    Clay oar;
    oar.Limb({0, 0, 0}, {0, 3.6f, 0}, 0.09f, 0.09f, Pens::Sand);
    // Five limbs spread slightly into a blade. The outer ones start higher, which slopes its
    // shoulders, and each carries a short piece of the painted band. The limit of 0.21 keeps float
    // rounding from dropping the last one.
    for (float aside = -0.2f; aside < 0.21f; aside += 0.1f)
        oar.Limb({aside, 3.4f + 0.8f * std::abs(aside), 0}, {aside * 1.2f, 5.5f, 0}, 0.09f, 0.09f, Pens::Sand)
            .Limb({aside * 1.15f, 4.8f, 0.1f}, {aside * 1.15f, 5.05f, 0.1f}, 0.1f, 0.1f, Pens::Ember);
    return oar;
}

/// Rope, as it hangs on a nail.
Clay Coil()
{
    Clay coil;
    // Three rings of sixty balls, six degrees apart, which is close enough to merge. Every fourth
    // ball is darker, and that reads as the twist of the rope.
    for (int turn = 0; turn < 3; turn++)
        for (int i = 0; i < 60; i++) {
            const float angle = 0.1047f * static_cast<float>(i), out = 0.72f + 0.2f * static_cast<float>(turn);
            coil.Ball({out * std::cos(angle), 1.1f * out * std::sin(angle), 0.05f * static_cast<float>(turn)}, 0.11f,
                      Glaze(Pens::Sand, i % 4 == 0 ? -0.2f : 0.05f));
        }
    // The binding at the top, a loose end that hangs down, and the nail.
    return coil.Limb({0, 0.6f, 0.2f}, {0, 1.35f, 0.2f}, 0.16f, 0.16f, Glaze(Pens::Sand, 0.15f))
        .Limb({0.6f, -1, 0}, {0.75f, -2.1f, 0}, 0.11f, 0.11f, Pens::Sand)
        .Ball({0, 1.55f, 0.2f}, 0.12f, Pens::Slate);
}

// A loft with Tansy's things: that of The Copper Pot, and her own
DRAW("G2B")
{
    Picture view = to;
    // The light of the room is set to the place of the lantern that is hung at column 207 below.
    // If one moves, the other should follow.
    Draw(view, Room{.wall = Pens::Earth, .light = 0.62, .lightX = 207, .lightY = 45});
    HangNet(view, 220, 292, 24);
    for (const float side : {-1.f, 1.f}) { // crossed on the wall
        Clay oar;
        // The turn goes around the grip, which stays at column 52 or 104, so the two shafts lean
        // towards each other and meet halfway, at 78.
        oar.Add(Oar(), Affine::Of({}, Quaternion::Around({0, 0, 1}, 48 * side), {1, 1, 1}));
        Stand(view, oar, 78 + 26 * side, 66, 11);
    }
    Stand(view, Coil(), 144, 40, 9);
    WayDown(view, 36, 108);
    Clay apples;
    for (int i = 0; i < 11; i++) {
        // Chance by the number of the apple and by purpose, so height, depth and shade of one
        // apple do not depend on each other.
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, 51)); };
        apples.Ball({-0.75f + 0.15f * static_cast<float>(i), 0.95f + 0.3f * chance(1), 0.5f * chance(2) - 0.2f}, 0.27f,
                    Glaze(i % 3 == 1 ? Pens::Leaf : Pens::Red, 0.15f + 0.1f * chance(3), 0.5f));
    }
    // The slats of the crate are in front of the apples at z = 0.5, and hide the lower part of the
    // heap.
    for (const float y : {0.2f, 0.55f, 0.9f})
        apples.Limb({-1, y, 0.5f}, {1, y, 0.5f}, 0.15f, 0.15f, Glaze(Pens::Sand, -0.1f));
    Stand(view, apples, 218, 101, 12);
    Stand(view, Furniture::Chest(), 150, 92, 18, 12);
    Stand(view, Furniture::Barrel(), 258, 92, 13);
    Stand(view, Furniture::Barrel(), 284, 99, 13);
    Glow(view, LandView, 207, 40, 15);
    Stand(view, Things::Lantern(Glaze(Pens::Fire, 0.5f)), 207, 42, 8);
    Flicker(view, {202, 38, 10, 12});
    Mount(to, view);
}

/// Twenty-one bottles on the shelves of the inn.
void Bottles(Picture& view)
{
    // Shelves are 13 rows apart, and the bottles stand on the top row of their shelf. The colour
    // moves on by two from shelf to shelf, so no bottle has the colour of the one right above it.
    for (int i = 0; i < 3; i++) {
        Fill(view, {34, 30 + 13 * i, 84, 2}, Pens::Earth.At(4));
        for (int bottle = 0; bottle < 7; bottle++) {
            const Ramp ramps[] = {Pens::Ember, Pens::Leaf, Pens::Water, Pens::Magic, Pens::Sand};
            Clay jug;
            jug.Ball({0, 0.5f, 0}, {0.5f, 0.55f, 0.5f}, Glaze(ramps[(bottle + i * 2) % 5], 0, 0.4f))
                .Limb({0, 1, 0}, {0, 1.4f, 0}, 0.2f, 0.17f, Glaze(ramps[(bottle + i * 2) % 5], 0, 0.4f));
            Stand(view, jug, static_cast<float>(40 + 12 * bottle), static_cast<float>(30 + 13 * i), 5.5f);
        }
    }
}

// The inn's room. With `isKept` false only the keeper is missing; all the rest must be drawn the
// same way, because a patch of that picture covers the keeper in the full one.
void CopperPot(Picture& view, bool isKept)
{
    Draw(view, Room{.wall = Pens::Linen, .light = 0.62, .lightX = 100, .lightY = 40});
    // A frame two pixels thick at the sides and below, with darkness inside. It has no upper edge
    // of its own.
    for (int y = 11; y < 24; y++) // the hatch to the loft
        for (int x = 152; x < 182; x++)
            view.Set(x, y, x < 154 || x > 179 || y > 21 ? Pens::Earth.At(5) : Tone(Pens::Earth, 0.12, x, y));
    // Six units at scale 12 are 72 rows, so the top of the ladder ends near row 20, inside the
    // hatch.
    Stand(view, Ladder(6), 167, 92, 12);
    Bottles(view);
    Door(view, 135, 80, Pens::Earth);
    // Before the counter, which then hides the legs.
    if (isKept)
        Stand(view, Person(People::Caraway, {.leftHand = {-0.1f, -0.75f, 0.55f}}), 80, 104, 14, 10);
    Stand(view, Furniture::Counter(3.4f), 80, 108, 12);
    Stand(view, Things::Mug(Glaze(Pens::Slate, 0.2f, 0.5f), Glaze(Pens::Linen, 0.2f)), 108, 85, 5);
    Stand(view, Furniture::CopperPot(), 50, 92, 11);
    Clay stool; // for singers
    // The legs lean inwards, to 0.6 of their spread at the seat, and the third one stands behind.
    for (const Vec3 foot : {Vec3{-0.7f, 0, 0.3f}, Vec3{0.7f, 0, 0.3f}, Vec3{0, 0.1f, -0.6f}})
        stool.Limb(foot, {foot.x * 0.6f, 1.5f, foot.z * 0.6f}, 0.12f, 0.12f, Pens::Earth);
    stool.Ball({0, 1.6f, 0}, {0.8f, 0.16f, 0.6f}, Pens::Sand);
    Stand(view, stool, 214, 100, 11);
    Clay lute;
    lute.Add(Things::Lute(), Affine::Of({}, Quaternion::Around({0, 0, 1}, 40), {1, 1, 1}));
    Stand(view, lute, 197, 90, 10);
    // The upper bed. The next one has the same column, thirty rows lower, and the posts come after
    // both, just outside their ends, and so run past them in front.
    Stand(view, Bed(Glaze(Pens::Red)), 258, 62, 13);
    Stand(view, Bed(Glaze(Pens::Sky, 0.1f)), 258, 92, 13);
    for (const float x : {230.f, 286.f}) // posts that carry the upper bed
        Stand(view, Clay().Limb({0, 0, 0}, {0, 3.9f, 0}, 0.16f, 0.16f, Pens::Earth), x, 92, 13);
    Glow(view, LandView, 205, 40, 44);
    Stand(view, Things::Lantern(Glaze(Pens::Fire, 0.5f)), 205, 42, 8);
    Flicker(view, {200, 38, 10, 12});
}

DRAW("G2C")
{
    Picture view = to;
    CopperPot(view, true);
    Mount(to, view);
}

/// It sits with its tail round its feet, and is black with a white bib.
Clay Cat()
{
    const Glaze fur({176, 180}, -0.05f), white(Pens::Linen, 0.25f);
    Clay cat;
    cat.Ball({0, 0.62f, -0.1f}, {0.52f, 0.66f, 0.5f}, fur)
        .Ball({0, 1.1f, 0.05f}, {0.36f, 0.5f, 0.34f}, fur)
        .Ball({0, 1.0f, 0.3f}, {0.17f, 0.3f, 0.14f}, white)
        .Ball({0, 1.75f, 0.12f}, {0.46f, 0.38f, 0.36f}, fur)
        .Ball({0, 1.6f, 0.44f}, {0.15f, 0.1f, 0.08f}, white);
    // For either side an ear that ends in a point, an eye, a foreleg and a white paw.
    for (const float side : {-1.f, 1.f})
        cat.Limb({side * 0.28f, 1.95f, 0.1f}, {side * 0.4f, 2.4f, 0.1f}, 0.17f, 0.04f, fur)
            .Ball({side * 0.18f, 1.8f, 0.46f}, {0.1f, 0.09f, 0.06f}, Glaze(Pens::Fire, 0.3f))
            .Limb({side * 0.17f, 0.8f, 0.3f}, {side * 0.17f, 0.12f, 0.42f}, 0.13f, 0.13f, fur)
            .Ball({side * 0.17f, 0.08f, 0.5f}, {0.14f, 0.09f, 0.12f}, white);
    // The tail starts behind the cat at z = -0.35, swings out to x = 0.85 and comes back in at the
    // front, rising a little on its way.
    for (int i = 0; i <= 14; i++) {
        const float round = 0.17f * static_cast<float>(i);
        cat.Ball({0.35f + 0.5f * std::sin(round), 0.12f + 0.02f * round * round, -0.35f + 0.42f * round}, 0.11f, fur);
    }
    return cat;
}

// The shop, used like CopperPot: with `isKept` false it differs only by the missing keeper.
void PeppersShop(Picture& view, bool isKept)
{
    Draw(view, Room{.wall = {207, 204}, .light = 0.5, .lightX = 140, .lightY = 40});
    // Functions instead of finished models, so that a thing is built just when its place on the
    // shelf is drawn. The loops below read exactly fourteen, two rows of seven; a change of the
    // list needs a change there too.
    const std::function<Clay()> goods[] = {[] { return Things::Shield(Pens::Slate, Pens::Ember, Pens::Sand); },
                                           [] { return Things::Flask(Pens::Magic); },
                                           [] { return Things::Sword(); },
                                           [] { return Things::Jar(Pens::Leaf, Pens::Linen); },
                                           [] { return Things::Book(Pens::Red, Pens::Sand); },
                                           [] { return Things::Torch(false); },
                                           [] { return Things::Bread(); },
                                           [] { return Things::Lantern(Glaze(Pens::Fire, 0.3f)); },
                                           [] { return Things::Spyglass(); },
                                           [] { return Things::Sack(Pens::Linen, Pens::Sand); },
                                           [] { return Things::Quarrels(Pens::Slate, Pens::Ember); },
                                           [] { return Things::Flask(Pens::Fire, false); },
                                           [] { return Things::Mug(Pens::Slate, Pens::Linen); },
                                           [] { return Things::Key(Pens::Fire, 2); }};
    // Calls DrawOn itself, because Stand has no way to set the tilt. The origin of the goods is
    // ten rows above the shelf.
    for (int row = 0; row < 2; row++) {
        Fill(view, {58, 43 + 26 * row, 164, 3}, Pens::Earth.At(4));
        Fill(view, {58, 46 + 26 * row, 164, 1}, Pens::Earth.dark);
        for (int i = 0; i < 7; i++)
            goods[row * 7 + i]().DrawOn(
                view,
                {.foot = {static_cast<float>(70 + 23 * i), static_cast<float>(33 + 26 * row)}, .scale = 8, .tilt = 0});
    }
    // The keeper goes before the counter here as well, to stand behind it.
    if (isKept)
        Stand(view, Person(People::Pepper, {.leftHand = {0.35f, -0.5f, 0.4f}, .rightHand = {-0.35f, -0.55f, 0.4f}}),
              248, 110, 15, -12);
    Stand(view, Furniture::Counter(4.2f), 253, 110, 12);
    Stand(view, Pumpkin(), 282, 92, 7);
    Stand(view, Cat(), 216, 92, 9, 10);
    Stand(view, Furniture::Barrel(), 82, 109, 13);
    Stand(view, Things::Sack(Pens::Sand, Pens::Linen), 112, 101, 9);
    Door(view, 35, 80, Pens::Earth);
}

DRAW("G2D")
{
    Picture view = to;
    PeppersShop(view, true);
    Mount(to, view);
}

// Shared by the House of the Small Lamp and the chapel, which differ in their stone. `keeper` may
// be null, and then nobody stands there.
void Temple(Picture& view, Ramp stone, const Look* keeper)
{
    constexpr int altar = 100; // the speaker hides the middle
    // Light, altar, bowl and fire use the same column, so they move together when `altar` changes.
    Draw(view, Room{.wall = stone,
                    .floor = stone,
                    .light = 0.52,
                    .lightX = altar,
                    .lightY = 22,
                    .blocks = true,
                    .beams = false});
    for (const float x : {26.f, 138.f, 200.f, 292.f}) {
        Clay column;
        column.Limb({0, 0.3f, 0}, {0, 6.2f, 0}, 0.46f, 0.46f, stone)
            .Ball({0, 0.15f, 0}, {0.75f, 0.25f, 0.7f}, stone)
            .Ball({0, 6.3f, 0}, {0.75f, 0.25f, 0.7f}, stone);
        Stand(view, column, x, 88, 12);
    }
    Door(view, 169, 80, stone);
    Altar(view, stone, altar, 90);
    const Glaze brass(Pens::Sand, 0, 0.4f);
    // The altar is about 2 units high at scale 16, so its top is near row 58, where this bowl
    // stands. The bowl in turn reaches up to about row 37, and the fire starts at 36.
    Stand(view, Clay().Limb({0, 0, 0}, {0, 1.2f, 0}, 0.12f, 0.1f, brass).Ball({0, 1.3f, 0}, {0.62f, 0.2f, 0.5f}, brass),
          altar, 58, 16);
    Glow(view, LandView, altar, 30, 50);
    Burn(view, altar, 36, 8);
    if (keeper)
        Stand(view, Person(*keeper), 56, 100, 14, 20);
}

// The House of the Small Lamp
DRAW("G2E")
{
    Picture view = to;
    Temple(view, Pens::Moss, &People::Chervil);
    // The armchair is not part of Temple. It stands far from the patch that GONE cuts out, so it
    // need not be drawn there.
    Stand(view, Furniture::Armchair(), 245, 99, 15.5f, -20);
    Mount(to, view);
}

// Where Caraway, Pepper and Chervil stood: the speaker has come closer
PICTURES("GONE", {3, 50, 76});
DRAW("GONE", 0, 2)
{
    // The left edge of each patch, 25 columns left of the keeper, which is half its width of 50:
    // Caraway stands at 80, Pepper at 248 and Chervil at 56. Whoever moves a keeper must change
    // this too.
    constexpr int left[] = {55, 223, 31};
    // As large as a page, since the rooms draw at page coordinates. Lay then shifts it so that the
    // patch starts at the corner of the small picture.
    Picture view(320, 200);
    if (number == 0)
        CopperPot(view, false);
    else if (number == 1)
        PeppersShop(view, false);
    else
        Temple(view, Pens::Moss, nullptr);
    Lay(to, view, -left[number], -36);
}

// The mill and its forge
DRAW("G2F")
{
    Picture view = to;
    Draw(view,
         Room{.wall = Pens::Slate, .floor = Pens::Earth, .light = 0.5, .lightX = 235, .lightY = 60, .blocks = true});
    for (int y = 17; y < 56; y++) { // a hood leads the smoke out
        // Widens by one pixel on either side every two rows, from 12 to 28, and then jumps to 31
        // for the brim in rows 51 to 55.
        const int half = y < 51 ? 12 + (y - 17) / 2 : 31;
        for (int x = -half; x <= half; x++) {
            // Bricks twelve wide, shifted by half in alternate courses. The brim gets no joints,
            // only a bright first row.
            const bool isJoint = y % 7 == 2 || (x + y / 7 % 2 * 6 + 60) % 12 == 0;
            const double light = 0.45 - 0.006 * x - (isJoint && y < 51 ? 0.2 : 0) + (y == 51 ? 0.25 : 0);
            view.Set(238 + x, y, std::abs(x) == half || y == 55 ? Pens::Outline : Tone(Pens::Moss, light, x + 60, y));
        }
    }
    Clay hearth;
    for (int row = 0; row < 3; row++)
        for (int i = 0; i <= 40; i++) {
            // Stones ten balls long, shifted by half in the middle row. The ball with along % 10
            // == 0 is dark and makes the joint; the others share the shade of their stone, between
            // -0.08 and 0.08.
            const int along = i + row % 2 * 5, stone = along / 10;
            const float light = 0.16f * static_cast<float>(Speckle(stone, row, 4)) - 0.08f;
            hearth.Ball({0.1f * static_cast<float>(i) - 2, 0.2f + 0.42f * static_cast<float>(row), 0},
                        {0.13f, 0.25f, 0.4f}, Glaze(Pens::Moss, along % 10 ? light : -0.25f));
        }
    // Every third coal is cold and grey, the others glow by chance.
    for (int i = 0; i < 13; i++) // coals
        hearth.Ball({-1.8f + 0.3f * static_cast<float>(i), 1.3f, 0.1f}, {0.22f, 0.17f, 0.2f},
                    i % 3 ? Glaze(Pens::Ember, 0.25f * static_cast<float>(Speckle(i, 1, 1)))
                          : Glaze(Pens::Slate, -0.2f));
    // Before the hearth, so that the glow lies on the wall and the hood, and stones and flames
    // stay clear in front of it.
    Glow(view, LandView, 238, 68, 58);
    Stand(view, hearth, 238, 92, 13);
    Burn(view, 231, 72, 9);
    Burn(view, 245, 73, 7);
    Clay anvil;
    // Thin discs piled into a stump. The last two, above 0.8, are lighter: the cut face of the
    // wood.
    for (float y = 0.05f; y < 0.9f; y += 0.07f) // on the stump of a tree
        anvil.Ball({0, y, 0}, {0.62f, 0.08f, 0.55f}, Glaze(Pens::Earth, y > 0.8f ? 0.25f : 0));
    anvil.Ball({0, 0.3f, 0}, {0.67f, 0.07f, 0.6f}, Pens::Slate);
    const Glaze iron(Pens::Slate, 0.1f, 0.5f);
    anvil.Limb({-0.4f, 1, 0}, {0.4f, 1, 0}, 0.16f, 0.16f, iron).Limb({0, 0.95f, 0}, {0, 1.3f, 0}, 0.3f, 0.34f, iron);
    // Bars side by side make the flat top. The limb after them thins from 0.2 to 0.05 as the horn,
    // and the last one is the hot iron that lies on top.
    for (float z = -0.25f; z <= 0.26f; z += 0.1f)
        anvil.Limb({-0.8f, 1.45f, z}, {0.65f, 1.45f, z}, 0.15f, 0.15f, iron);
    anvil.Limb({0.7f, 1.45f, 0}, {1.45f, 1.53f, 0}, 0.2f, 0.05f, iron)
        .Limb({-0.5f, 1.66f, 0}, {0.5f, 1.66f, 0}, 0.08f, 0.08f, Glaze(Pens::Ember, 0.3f));
    Stand(view, anvil, 148, 100, 17);
    Stand(view, Things::Shield(Pens::Slate, Pens::Sky, Pens::Sand), 284, 35, 9);
    Stand(view, MillWheel(), 162, 44, 19);
    Stand(view, Things::Sack(Pens::Linen, Pens::Linen), 290, 98, 10);
    Door(view, 42, 80, Pens::Slate);
    Mount(to, view);
}

// The lakeside shrine, a hut that looks the same at every hour
DRAW("G3A")
{
    Picture view = to;
    Draw(view, Room{.wall = Pens::Moss,
                    .floor = Pens::Earth,
                    .light = 0.55,
                    .lightX = 160,
                    .lightY = 50,
                    .blocks = true,
                    .beams = false,
                    .round = true});
    // Three rows lower than the doors of the flat rooms, for the round wall reaches down further
    // here: in column 88 the floor starts at row 82.
    Door(view, 88, 83, Pens::Moss);
    Altar(view, Pens::Moss, 160, 92);
    Glow(view, LandView, 160, 54, 40);
    // Row 60 is the top of the altar, 32 rows above its ground at 92.
    Stand(view, Clay().Ball({0, 0.4f, 0}, {1, 0.5f, 0.8f}, Glaze(Pens::Ember, 0, 0.4f)), 160, 60, 5);
    Burn(view, 160, 56, 5);
    Clay bell;
    bell.Limb({-1.1f, 0, 0}, {-1.1f, 3.2f, 0}, 0.14f, 0.12f, Pens::Earth)
        .Limb({1.1f, 0, 0}, {1.1f, 3.2f, 0}, 0.14f, 0.12f, Pens::Earth);
    bell.Limb({-1.4f, 3.3f, 0}, {1.4f, 3.3f, 0}, 0.17f, 0.17f, Pens::Earth);
    const Glaze bronze(Pens::Hair, 0.2f, 0.6f);
    // Flat discs from the shoulder down. The root widens the bell quickly at the top, and the
    // fifth power hardly counts until the lip, where it flares: the radius goes from 0.36 to about
    // 0.79.
    for (float down = 0; down <= 1; down += 0.07f)
        bell.Ball({0, 2.75f - 1.5f * down, 0},
                  Vec3{1, 0.25f, 1} * (0.36f + 0.16f * std::sqrt(down) + 0.3f * std::pow(down, 5.f)), bronze);
    bell.Limb({0, 2.8f, 0}, {0, 3.2f, 0}, 0.13f, 0.13f, bronze)
        .Ball({0, 1.05f, 0}, 0.17f, Pens::Slate)
        .Limb({0, 1.0f, 0}, {0, 0.35f, 0}, 0.07f, 0.07f, Pens::Linen);
    Stand(view, bell, 245, 99, 14, -10);
    Stand(view, Things::Bowl(Pens::Earth, Glaze(Pens::Ember, 0.1f)), 118, 101, 9);
    Clay reeds;
    for (int i = 0; i < 7; i++) {
        // From -1 to 1 over the seven reeds. The middle one is highest at 4.9, the outer ones
        // reach 3.5, and every other reed gets half a unit more, so the tips do not form a smooth
        // arch.
        const float aside = static_cast<float>(i) / 3 - 1,
                    high = 4.4f - 0.9f * aside * aside + 0.5f * static_cast<float>(i % 2);
        const Vec3 tip{0.9f * aside, high, 0};
        reeds.Limb({0.3f * aside, 0.6f, 0}, tip, 0.07f, 0.05f, Glaze(Pens::Leaf, 0.1f))
            .Limb(tip - Vec3{0.1f * aside, 0.9f, 0}, tip - Vec3{0, 0.25f, 0}, 0.15f, 0.15f, Glaze(Pens::Earth, 0.05f));
    }
    // Before the jar, which then covers the lower ends of the reeds.
    Stand(view, reeds, 58, 96, 10);
    Stand(view, Things::Jar(Glaze(Pens::Water, 0, 0.4f), Pens::Linen), 58, 94, 9);
    Stand(view, Furniture::Barrel(), 32, 104, 13);
    Mount(to, view);
}

/// The lamp that nobody has lit: brass, and a wick as thick as an arm behind rings of glass.
void GreatLamp(Picture& view, float x, float ground)
{
    // Used for the glass, which is painted by the pixel, as well as for the models, so that both
    // keep fitting together.
    constexpr float scale = 19;
    const Glaze brass(Pens::Straw, -0.3f, 0.9f), dull(Pens::Straw, -0.46f, 0.4f);
    Clay foot;
    foot.Ball({0, 0.1f, 0}, {1.5f, 0.13f, 1.2f}, brass)
        .Ball({0, 0.28f, 0}, {1.15f, 0.12f, 0.9f}, dull)
        .Limb({0, 0.4f, 0}, {0, 0.7f, 0}, 0.34f, 0.26f, brass)
        .Ball({0, 0.98f, 0}, {1.0f, 0.3f, 0.85f}, brass)
        .Ball({0, 1.27f, 0}, {1.12f, 0.07f, 0.95f}, dull);

    // The glass reaches from 3.5 down to 1.3 units above the ground: rows 33 to 74 when `ground`
    // is 100.
    const int top = Floor(ground - 3.5f * scale), bottom = Floor(ground - 1.3f * scale);
    const double middle = (top + bottom) / 2.0, high = (bottom - top) / 2.0;
    for (int y = top; y < bottom; y++) {
        // `up` goes from -1 at the top to just under 1, so the root never gets a negative value.
        // The glass is 15 pixels wide on either side at its ends and 22 in the middle.
        const double up = (y - middle) / high, half = 15 + 7 * std::sqrt(1 - up * up);
        for (int column = Floor(x - half); column <= x + half; column++) {
            const double across = (column - x) / half;
            // Rings lie above and below a clear band, rows 46 to 62 with ground 100, through which
            // the wick is seen; its tip is at about row 56.
            const bool isRing = std::abs(up) > 0.42;
            // The rings repeat every four rows: a bright one, two plain ones and a dark one.
            const double prism = !isRing ? 0 : (y - top) % 4 == 0 ? 0.3 : (y - top) % 4 == 3 ? -0.2 : 0;
            // A narrow streak of light left of the middle, at -0.55, and a shade that grows
            // towards both sides and makes the glass look round.
            const double shine = 0.55 * std::max(0.0, 1 - std::abs(across + 0.55) * 5) - 0.3 * across * across;
            view.Set(column, y, Tone({223, 216}, 0.42 + prism + shine, column, y));
        }
    }
    Clay wick; // a woven band in its holder, charred by the last flame
    for (float aside = -0.2f; aside < 0.21f; aside += 0.05f) {
        const float top = 2.3f - 1.5f * aside * aside;
        wick.Limb({aside, 1.5f, 0}, {aside, top - 0.1f, 0}, 0.06f, 0.06f, Glaze(Pens::Linen, 0.1f))
            .Ball({aside, top, 0}, {0.06f, 0.1f, 0.08f}, Glaze(176, 179));
    }
    wick.Ball({0, 1.4f, 0}, {0.6f, 0.3f, 0.5f}, dull)
        .Limb({-0.25f, 1.72f, 0.1f}, {0.25f, 1.72f, 0.1f}, 0.12f, 0.12f, brass);
    // The wick goes over the finished glass, then the foot covers its lower end, and the cage
    // comes last, in front of all.
    Stand(view, wick, x, ground, scale);
    Stand(view, foot, x, ground, scale);

    Clay cage;
    for (const float side : {-1.f, 1.f})
        cage.Limb({side * 1.05f, 1.3f, 0}, {side * 1.05f, 3.5f, 0}, 0.07f, 0.07f, brass);
    cage.Ball({0, 3.55f, 0}, {1.15f, 0.08f, 0.95f}, dull);
    // Discs that shrink as they rise, from 0.95 to about 0.3, form the roof.
    for (int i = 0; i <= 6; i++) {
        const float up = static_cast<float>(i) / 6;
        cage.Ball({0, 3.65f + 0.5f * up, 0}, {0.95f * std::sqrt(1 - 0.9f * up * up), 0.1f, 0.8f * (1 - 0.6f * up)},
                  brass);
    }
    cage.Ball({0, 4.3f, 0}, {0.2f, 0.14f, 0.2f}, brass);
    Stand(view, cage, x, ground, scale);
}

// The lamp room on Skillet Hill. Salt and soot have blinded its panes: what hour it is one sees only close to them
DRAW("G4A")
{
    Picture view = to;
    for (int y = LandView.y; y < 84; y++) {
        for (int x = LandView.x; x < LandView.Right(); x++) {
            const double salt = Clouds(x / 16.0, y / 12.0, 12) - 0.5;
            // The crust grows thicker from row 46 to 84. The salt shifts that edge by up to 13
            // rows, so it is ragged instead of straight.
            const double crust = 0.3 * Smooth(46, 84, y + 26 * salt);
            view.Set(x, y, Tone(Pens::Slate, 0.4 + 0.35 * salt + crust + 0.12 * (Speckle(x, y, 13) - 0.5), x, y));
        }
    }
    // The floor has a dark joint every nine rows, the first one right under the panes.
    for (int y = 84; y < LandView.Bottom(); y++)
        for (int x = LandView.x; x < LandView.Right(); x++)
            view.Set(x, y,
                     Tone(Pens::Moss, 0.42 + (Clouds(x / 9.0, y / 3.0, 6) - 0.5) * 0.4 - ((y - 84) % 9 == 0 ? 0.15 : 0),
                          x, y));
    // Bars are painted over the salt and before the lamp and the other things, which stand inside
    // the room.
    for (const int x : {13, 76, 139, 178, 241, 301}) // the frames of the great panes
        Fill(view, {x, 11, 5, 73}, Pens::Earth.At(2));
    Fill(view, {13, 81, 294, 4}, Pens::Earth.At(3));
    Fill(view, {13, 46, 294, 2}, Pens::Earth.At(2));
    Fill(view, {13, 11, 294, 4}, Pens::Earth.At(2));
    GreatLamp(view, 160, 100);
    Stand(view, Things::Sack(Pens::Sand, Glaze(Pens::Moss, 0.1f)), 226, 97, 11);
    WayDown(view, 60, 107);
    // Glow, then barrel, then lantern: the barrel is two units high at scale 13, so the lantern
    // stands on it at 102 - 26 = 76.
    Glow(view, LandView, 272, 78, 60);
    Stand(view, Furniture::Barrel(), 272, 102, 13);
    Stand(view, Things::Lantern(Glaze(Pens::Fire, 0.5f)), 272, 76, 7);
    Flicker(view, {267, 72, 10, 11});
    Mount(to, view);
}

// The chapel of Gravel End
DRAW("G5A")
{
    Picture view = to;
    Temple(view, Pens::Slate, nullptr);
    Clay broom;
    broom.Limb({0, 1.2f, 0}, {0, 4.8f, 0}, 0.09f, 0.08f, Pens::Earth);
    // Nine straws that meet at the binding and spread to 0.6 on either side at the floor, in two
    // shades by turns.
    for (int i = -4; i <= 4; i++)
        broom.Limb({0.04f * static_cast<float>(i), 1.25f, 0}, {0.15f * static_cast<float>(i), 0, 0.1f}, 0.07f, 0.07f,
                   Glaze(Pens::Sand, i % 2 ? 0.05f : -0.1f));
    broom.Limb({-0.2f, 1, 0.15f}, {0.2f, 1, 0.15f}, 0.07f, 0.07f, Pens::Ember);
    Clay leaning;
    // Turned around its lower end, so the straws stay at column 266 while the stick leans over.
    Stand(view, leaning.Add(broom, Affine::Of({}, Quaternion::Around({0, 0, 1}, -20), {1, 1, 1})), 266, 97, 12);
    Stand(view, Things::Bowl(Pens::Earth, Pens::Leaf), 238, 94, 10);
    Mount(to, view);
}

} // namespace

} // namespace Quillmere::Sample
