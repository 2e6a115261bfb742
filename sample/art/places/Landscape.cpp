/*
 * Paints scenery in two ways. Some functions write pens straight into a Picture, where later calls
 * cover earlier ones, so a scene is built from the back to the front and water comes after
 * whatever it is to mirror. The others put together Clay models from Balls and Limbs and hand them
 * back for the caller to place and draw. Both take their irregular shapes and shades from noise
 * that is looked up by position or part number together with a seed. Nothing is kept between calls
 * except a palette that the lake builds once.
 */
#include "sample/art/places/Landscape.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Lights.hpp"
#include "sample/art/Tone.hpp"

namespace Quillmere::Sample {

// Writes a pen to each pixel of the area, so it belongs before anything that stands against the
// sky. An area without rows or columns leaves the picture as it was, and the division by its
// height is then not reached.
void Sky(Picture& picture, Area area, Hour hour, int seed)
{
    for (int y = area.y; y < area.Bottom(); y++) {
        const double down = static_cast<double>(y - area.y) / area.height;
        for (int x = area.x; x < area.Right(); x++) {
            const double cloud = Clouds(x / 46.0, y / 12.0, seed);
            Pen pen = 0;
            if (hour == Hour::Night) {
                // The square of `down` keeps the upper sky dark for long: without clouds the tone
                // is 0.04 at the top, 0.155 halfway and close to 0.5 at the horizon.
                pen = Tone(Pens::Sky, 0.04 + 0.46 * down * down + (cloud - 0.5) * 0.25, x, y);
                const double star = Speckle(x, y, seed);
                // The bar for a star rises from 0.988 at the top to 0.991 at three quarters of the
                // height, so stars thin out downwards and then stop, clear of the haze. Values
                // above 0.996 get the brighter pen.
                if (star > 0.992 - 0.004 * (1 - down) && down < 0.75)
                    pen = star > 0.996 ? Pens::Cloud.light : Pens::Sky.light;
            } else if (hour == Hour::Dusk) {
                // Noise shifts the glow up and down, which frays the border between the two ramps.
                // Where the noise is 0.5, the share given to Among is 0 at 53 percent of the
                // height and reaches 1 at 66 percent.
                const double glow = down * 1.25 + (Clouds(x / 60.0, y / 7.0, seed) - 0.5) * 0.35;
                pen = Among((glow - 0.66) * 6, x, y) ? Tone({163, 160}, (glow - 0.7) * 2.4, x, y)
                                                     : Tone(Pens::Sky, 0.25 + glow * 0.75, x, y);
            } else if (cloud > 0.56 && down < 0.85) {
                // Compares the cloud with itself three rows higher. Where it is denser here than
                // above, this is an upper edge and gets lighter: 0.60 here and 0.56 above give
                // 0.42 + 0.088 + 0.1, about 0.61. Undersides get darker by the same rule.
                const double above = Clouds(x / 46.0, (y - 3) / 12.0, seed); // lit from above
                pen = Tone(Pens::Cloud, 0.42 + (cloud - 0.56) * 2.2 + (cloud - above) * 2.5, x, y);
            } else {
                pen = Tone(Pens::Sky, 0.5 + 0.5 * down + (cloud - 0.4) * 0.25, x, y);
            }
            picture.Set(x, y, pen);
        }
    }
}

// Works column by column, because the crest is a function of x alone. The result holds one row for
// each column from the area's left edge, so the crest at column x is at index x - area.x.
std::vector<int> Draw(Picture& picture, Area area, const Hills& hills)
{
    std::vector<int> crest;
    for (int x = area.x; x < area.Right(); x++) {
        // Rows count downwards, hence the minus. With a crest of 60, a height of 10 and noise of
        // 0.7 the top is 60 - 20 * 0.2 = 56, four rows above the middle.
        const int top = Floor(hills.crest - hills.height * 2 * (Clouds(x / hills.length, 0.5, hills.seed, 3) - 0.5));
        crest.push_back(top);
        // Painting is held inside the area, but the crest handed back is not: it may lie above the
        // area, or below it in a column where nothing is painted.
        for (int y = std::max(top, area.y); y < area.Bottom(); y++) {
            // The slope is the difference of the crest's own noise a little to the right and to
            // the left, so seed and detail must match those used for `top`. Ground that rises to
            // the right gets lighter, as if lit from the left.
            const double slope = Clouds(x / hills.length + 0.05, 0.5, hills.seed, 3) -
                                 Clouds(x / hills.length - 0.05, 0.5, hills.seed, 3);
            const double woods = Clouds(x / 6.0, y / 3.0, hills.seed + 5, 3) - 0.5;
            const double rim = y - top < 2 ? 0.18 : 0;
            const double depth = -0.2 * Smooth(0, 22, y - top);
            picture.Set(x, y, Tone(hills.ramp, hills.tone + rim + depth + slope * 1.2 + woods * 0.5, x, y));
        }
    }
    return crest;
}

// Takes its reflection from the rows over the area's upper edge, so sky, hills and houses have to
// be painted there first. Whatever is drawn above the shore afterwards has no mirror image.
void Lake(Picture& picture, Area area, Hour hour, int seed)
{
    static const Palette colors = MakePalette({});
    const Ramp water = hour == Hour::Day ? Pens::Water : Pens::Sky;
    const double tone = hour == Hour::Day ? 0.2 : 0.12;
    const Picture above = picture;
    for (int y = area.y; y < area.Bottom(); y++) {
        const int down = y - area.y;
        const double near = static_cast<double>(down) / area.height;
        for (int x = area.x; x < area.Right(); x++) {
            // Waves grow towards us, from 13 columns by one row at the far shore to nearly 25
            // columns by two rows at the near edge.
            const double wave = Clouds(x / (13 + 12 * near), y / (1 + near), seed, 3) - 0.5;
            // The sideways shift grows with the distance from the shore: a wave of 0.2 moves the
            // image by 0 columns in the first row, but by 4 when `down` is 40.
            const int aside = Floor(wave * (3 + down / 2.0));
            // Four rows of water show three rows of land, which stretches the image. With the
            // shore at row 60, the first row mirrors row 59 and the one 40 below it mirrors row
            // 29. The clamps keep the lookup within the area's columns and stop it at the
            // picture's top row, which then repeats.
            const Pen mirrored =
                above.At(std::clamp(x + aside, area.x, area.Right() - 1), std::max(0, area.y - 1 - down * 3 / 4));
            const Color& color = colors[mirrored];
            // Strong reds and yellows skip the water ramp. The test on `wave` lets them through on
            // one side of the swell, which breaks a lamp's reflection into streaks.
            if (color.R > color.B + 60 && color.R > 150 && wave > 0.04) { // only glowing things keep their colour
                picture.Set(x, y, mirrored);
                continue;
            }
            // Weighs red, green and blue by 2, 4 and 1, near to how bright they look, and divides
            // so that white gives 1. The colour becomes a tone of the water's own ramp; pens
            // greener than they are blue are taken for land and darkened.
            const double light = (2 * color.R + 4 * color.G + color.B) / (7 * 255.0);
            const double land = color.G > color.B ? -0.12 : 0;
            picture.Set(x, y, Tone(water, tone + 0.5 * light + land + wave * 0.9, x, y));
        }
    }
}

// Squaring `near` does the perspective: position and width change slowly at the top and fast at
// the bottom. `width` is the full width at the lower edge, and the far end has about a quarter of
// it.
void Road(Picture& picture, Area area, double fromX, double toX, double width, int seed)
{
    for (int y = area.y; y < area.Bottom(); y++) {
        const double near = static_cast<double>(y - area.y) / area.height;
        // The sine is 0 at the top and almost 0 at the bottom, so the road still meets both given
        // columns. From 100 to 200 the middle of the way lies at 125 + 35 = 160 instead of 125.
        const double bend = std::sin(near * 3.1) * (toX - fromX) * 0.35;
        const double middle = std::lerp(fromX, toX, near * near) + bend;
        const double half = std::lerp(width * 0.12, width * 0.5, near * near);
        // The two edges use different noise, so that they fray independently instead of swaying
        // together.
        const int left = Floor(middle - half - 3 * Noise(y / 3.0, 1, seed));
        const int right = Ceiling(middle + half + 3 * Noise(y / 3.0, 2, seed));
        for (int x = std::max(left, area.x); x < std::min(right, area.Right()); x++) {
            // 0 in the middle of the road and 1 at its edge, whatever the width. The lower limit
            // of 1 keeps the division sound where the road is thinner than two pixels. Ruts lie
            // between 0.34 and 0.66 on both sides.
            const double across = std::abs(x - middle) / std::max(1.0, half);
            const double ruts = std::abs(across - 0.5) < 0.16 ? -0.12 : 0;
            const double sand = Clouds(x / 5.0, y / 2.2, seed) - 0.5;
            picture.Set(x, y, Tone(Pens::Sand, 0.6 + sand * 0.7 + ruts - 0.3 * Smooth(0.75, 1.1, across), x, y));
        }
    }
}

// Fills the whole area, so hills or woods behind it come first and things that stand in the grass
// come after.
void Meadow(Picture& picture, Area area, Ramp ramp, double tone, int seed)
{
    for (int y = area.y; y < area.Bottom(); y++) {
        const double near = static_cast<double>(y - area.y) / area.height;
        for (int x = area.x; x < area.Right(); x++) {
            // Swells get wider and taller towards us, from 10 columns by 3 rows to nearly 34 by 8,
            // which makes flat noise look like ground that recedes.
            const double swells = Clouds(x / (10 + 24 * near), y / (3 + 5 * near), seed, 3) - 0.5;
            // Whole-number division gives two rows the same value, so a blade is two pixels tall.
            const double blades = Speckle(x, y / 2, seed) - 0.5;
            picture.Set(x, y, Tone(ramp, tone + swells * 0.7 + blades * 0.16, x, y));
            // The bar sinks from 0.9975 to 0.9965 on the way down, so flowers stand closer in the
            // foreground. Another seed picks the colour, otherwise it would depend on the same
            // high value that made the flower.
            if (Speckle(x, y, seed + 3) > 0.9975 - 0.001 * near) // a flower here and there
                picture.Set(x, y, Speckle(x, y, seed + 4) > 0.5 ? Pens::Cloud.light : Pens::Fire.light);
        }
    }
}

namespace {

/// A lit window with a cross of wood and a sill.
void Window(Picture& picture, int x, int y, int seed)
{
    // `x` and `y` are the upper left corner of the seven by seven pane. The dark square is one
    // pixel larger on each side, and what the pane leaves of it is the frame.
    Fill(picture, {x - 1, y - 1, 9, 9}, Pens::Earth.dark);
    for (int row = 0; row < 7; row++)
        for (int column = 0; column < 7; column++)
            picture.Set(
                x + column, y + row,
                column == 3 || row == 3
                    ? Pens::Earth.At(2)
                    : Tone(Pens::Ember, 0.95 - 0.07 * row + 0.1 * Speckle(column, row, seed), x + column, y + row));
    // The sill lies just below the frame and juts out a pixel beyond it at both ends. The flowers
    // then cover every second pixel of the frame's lowest row.
    Fill(picture, {x - 2, y + 8, 11, 1}, Pens::Earth.At(5));
    for (int i = 0; i < 9; i += 2) // flowers on the sill
        picture.Set(x - 1 + i, y + 7, Speckle(i, 1, seed) > 0.5 ? Pens::Red.light : Pens::Leaf.light);
}

// `x` is the left edge. The door's lowest row is ground - 1, and the doorstep takes the ground row
// itself.
void Door(Picture& picture, int x, int ground)
{
    constexpr int width = 9;
    constexpr int height = 15;
    for (int row = 0; row < height; row++) {
        for (int column = 0; column < width; column++) {
            // Two pixels at either end of the top row are left alone. The wall shows through
            // there, which rounds the door, so the wall must already be painted.
            const bool corner = row == 0 && (column < 2 || column > width - 3);
            if (corner)
                continue;
            const bool frame = column == 0 || column == width - 1 || row == 0;
            // Inside the frame this darkens columns 3 and 6, the seams between the planks.
            const double planks = column % 3 == 0 ? 0.25 : 0.55;
            picture.Set(x + column, ground - height + row,
                        frame ? Pens::Earth.dark : Tone(Pens::Wood, planks - 0.015 * row, x + column, row));
        }
    }
    picture.Set(x + width - 3, ground - height / 2, Pens::Straw.light);
    Fill(picture, {x - 2, ground, width + 4, 1}, Pens::Moss.At(4));
}

} // namespace

// Shared by the house and its lighting by night, so that both put the same windows, with the same
// seeds, in the same places.
static void Windows(Picture& picture, const House& house)
{
    for (int i = 0; i < house.windows; i++) {
        // Centres the windows in equal shares of the wall. For a width of 50 and two windows the
        // centres are 12 and 37; subtracting 3 gives the panes' left edges, 9 and 34. With no
        // windows the loop doesn't run, and nothing is divided by zero.
        const int x = house.x + house.width * (2 * i + 1) / (2 * house.windows) - 3;
        Window(picture, x, house.ground - house.height + house.height / 4 - 1, house.seed + i);
    }
}

// The order matters: beams go on the plaster, windows and door cover the beams, and the roof comes
// last to hide the chimney's foot and the top row of the wall. For walls 26 high the roof is 19 +
// 2 = 21 rows.
void Draw(Picture& picture, const House& house)
{
    const int top = house.ground - house.height;
    const int eaves = 4; // how far the roof reaches over
    const int roofHeight = house.height * 3 / 4 + 2;

    for (int y = top; y < house.ground; y++) {
        for (int x = house.x; x < house.x + house.width; x++) {
            const double plaster = Clouds(x / 5.0, y / 4.0, house.seed) - 0.5;
            const double across = static_cast<double>(x - house.x) / house.width;
            // Shade under the eaves, which fades out over the first six rows of the wall.
            const double underRoof = -0.35 * (1 - Smooth(0, 6, y - top));
            const double foot = y > house.ground - 4 ? -0.15 : 0;
            picture.Set(x, y, Tone(house.walls, 0.82 - 0.28 * across + plaster * 0.3 + underRoof + foot, x, y));
        }
    }
    const auto beam = [&](int x, int y) {
        picture.Set(x, y, Tone(Pens::Earth, 0.42 - 0.2 * (x - house.x) / house.width, x, y));
    };
    if (house.beams) {
        // The height of the cross beam. The braces start from it as well and lean inwards, one
        // column for two rows, up to the roof.
        const int middle = top + house.height / 2;
        for (int x = house.x; x < house.x + house.width; x++)
            for (int i = 0; i < 2; i++)
                beam(x, middle + i);
        for (int y = top; y < house.ground; y++)
            for (int i = 0; i < 2; i++)
                for (const int x : {house.x + i, house.x + house.width - 1 - i, house.x + house.width / 2 + i})
                    beam(x, y);
        for (int i = 0; i < house.height / 2; i++) { // braces in the corners
            beam(house.x + 2 + i / 2, middle - i);
            beam(house.x + house.width - 3 - i / 2, middle - i);
        }
    }
    Windows(picture, house);
    // The percentage is taken of the room left beside the door, so 0 and 100 put it flush with the
    // corners. For 50 columns, 41 * 50 / 100 gives 20, and the door fills columns 20 to 28.
    if (house.door >= 0)
        Door(picture, house.x + (house.width - 9) * house.door / 100, house.ground);

    if (house.chimney) {
        const int x = house.x + house.width * 3 / 4;
        // Ends behind the roof instead of at its surface, so there is no gap between them whatever
        // the slope. With a roof of 21 rows the chimney starts 28 rows above the wall.
        for (int y = top - roofHeight - 7; y < top - roofHeight / 2; y++)
            for (int i = 0; i < 6; i++)
                picture.Set(x + i, y, Tone(Pens::Moss, 0.75 - 0.1 * i - (y % 3 == 0 ? 0.25 : 0), x + i, y));
        // 26 puffs, one row higher each time, whose radius grows from 1 to 4. The bar for Speckle
        // rises from 0.35 to 0.85, so the smoke gets thinner as it climbs.
        for (int i = 0; i < 26; i++) { // smoke drifts away
            const int size = 1 + i / 7;
            const double sway = 3 * Noise(i / 5.0, 0, house.seed) + i * 0.45;
            for (int dy = -size; dy <= size; dy++)
                for (int dx = -size; dx <= size; dx++)
                    if (dx * dx + dy * dy <= size * size && Speckle(x + dx + i, dy + i, 4) > 0.35 + i * 0.02)
                        picture.Set(x + 3 + Floor(sway) + dx, top - roofHeight - 9 - i + dy,
                                    Tone(Pens::Cloud, 0.7 - 0.25 * dy / size, x + dx, i + dy));
        }
    }

    for (int row = 0; row < roofHeight; row++) {
        // Narrows the roof towards the ridge by a sixth of the width on either side: for 50
        // columns and 21 rows the inset is 8 at the top and 0 at the eaves.
        const int inset = (roofHeight - row) * house.width / (roofHeight * 6);
        const int y = top - roofHeight + row + 1;
        for (int x = house.x - eaves + inset; x < house.x + house.width + eaves - inset; x++) {
            const int course = row / 3;
            // Tiles are six columns wide, and each course is moved by half a tile. Adding 700
            // keeps the sum positive for a house that begins left of the picture; division and
            // remainder round towards zero, so negative sums would spoil the pattern there.
            const int tile = (x + course * 3 + 700) / 6;
            const bool gap = (x + course * 3 + 700) % 6 == 0;
            const double across = static_cast<double>(x - house.x) / house.width;
            const double light = 0.74 - 0.28 * across + (Speckle(tile, course, house.seed) - 0.5) * 0.3 +
                                 (row % 3 == 2 ? -0.22 : 0) - (gap ? 0.18 : 0);
            picture.Set(x, y, row == 0 ? house.roof.At(house.roof.Steps() - 1) : Tone(house.roof, light, x, y));
        }
    }
    Fill(picture, {house.x - eaves, top + 1, house.width + 2 * eaves, 1}, house.roof.dark);
}

// Goes over a house that is already drawn. The light begins at the top of the wall, so it leaves
// the roof alone, and reaches 12 pixels past the sides and below the ground line.
void LightWindows(Picture& picture, const House& house)
{
    const Area near{house.x - 12, house.ground - house.height, house.width + 24, house.height + 12};
    for (int i = 0; i < house.windows; i++)
        Glow(picture, near, house.x + house.width * (2 * i + 1) / (2.0 * house.windows),
             house.ground - 0.6 * house.height, 14);
    // Painted again after the glow, so that the panes and their frames keep their own pens.
    Windows(picture, house);
}

/// Leaves all over a ball. Some are lighter, by chance.
static void Leaves(Clay& plant, Vec3 middle, float size, float light, int count,
                   const std::function<float(int leaf)>& chance)
{
    // A turn of 2.4 radians is close to the golden angle, which keeps the leaves from lining up.
    // Equal steps in height give equal shares of a ball's surface: for 24 leaves `high` runs from
    // about 0.96 to -0.96, so the root stays real. The factor 0.78 matches the flattened balls
    // that the callers put inside.
    for (int leaf = 0; leaf < count; leaf++) {
        const float turn = 2.4f * static_cast<float>(leaf);
        const float high = 1 - 2 * (static_cast<float>(leaf) + 0.5f) / static_cast<float>(count);
        const float out = size * std::sqrt(1 - high * high);
        plant.Ball(middle + Vec3{out * std::cos(turn), size * 0.78f * high, out * std::sin(turn)},
                   {0.13f, 0.08f, 0.13f}, Glaze(Pens::Leaf, light + 0.12f * chance(leaf)),
                   Quaternion::Around({0, 0, 1}, 60 * high));
    }
}

// The plain and the fine oak share this, so one seed gives both the same trunk and crown. The
// leaves draw their chances from 6 upwards, and the numbers below are used for the shape.
static Clay OakWith(int leavesOnEach, int seed)
{
    Clay tree;
    tree.Limb({0, 0, 0}, {0.05f, 1.9f, 0}, 0.36f, 0.24f, Pens::Earth);
    for (const float side : {-1.f, 1.f}) {
        tree.Limb({0, 1.4f, 0}, {side * 0.8f, 2.3f, 0.1f}, 0.17f, 0.1f, Pens::Earth);
        tree.Limb({side * 0.1f, 0.1f, 0.1f}, {side * 0.5f, 0, 0.2f}, 0.2f, 0.08f, Pens::Earth);
    }
    for (int i = 0; i < 54; i++) {
        // A number for each trait of a clump. Using one twice would tie two traits together, such
        // as size and height.
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, seed)); };
        const float angle = 6.283f * chance(1);
        const float up = chance(2);
        // The square root spreads the clumps evenly over the disc instead of crowding them in the
        // middle. The sine makes the crown widest just below half its height and narrow at both
        // ends.
        const float round = 1.55f * std::sqrt(chance(3)) * (0.25f + std::sin(0.35f + up * 2.5f));
        const float size = 0.36f + 0.26f * chance(4);
        const Vec3 middle{round * std::cos(angle), 2.25f + 2.3f * up, round * std::sin(angle)};
        const float light = 0.28f * (up - 0.45f) + 0.06f * chance(5);
        tree.Ball(middle, {size, size * 0.78f, size}, Glaze(Pens::Leaf, light));
        Leaves(tree, middle, size, light, leavesOnEach, [&](int leaf) { return chance(6 + leaf); });
    }
    return tree;
}

Clay Oak(int seed)
{
    return OakWith(0, seed);
}

Clay FineOak(int seed)
{
    return OakWith(30, seed);
}

// Eight rings of drooping limbs around a short trunk. The radius loses 0.165 with each ring and is
// still about 0.2 at the last; with ten rings it would fall below zero.
Clay Pine(int seed)
{
    Clay tree;
    tree.Limb({0, 0, 0}, {0, 1, 0}, 0.22f, 0.2f, Pens::Earth);
    tree.Limb({0, 4.7f, 0}, {0, 5.4f, 0}, 0.16f, 0.03f, Glaze(Ramp{120, 126}, 0.16f));
    for (int layer = 0; layer < 8; layer++) {
        const float up = static_cast<float>(layer);
        for (int i = 0; i < 11; i++) {
            // Eleven steps of 0.571 make a full turn. Adding the ring's number turns each ring
            // against the one below, so that boughs don't stand in columns.
            const float angle =
                0.571f * static_cast<float>(i) + up + static_cast<float>(Speckle(i, layer, seed)) * 0.3f;
            const float round = (1.35f - up * 0.165f) * (0.9f + 0.2f * static_cast<float>(Speckle(layer, i, seed)));
            const float y = 0.75f + up * 0.55f;
            tree.Limb({0, y + 0.35f, 0}, {round * std::cos(angle), y - 0.12f, round * std::sin(angle)},
                      0.22f - 0.018f * up, 0.13f - 0.008f * up,
                      Glaze(Ramp{120, 126}, 0.02f * up + (i % 2 ? 0.05f : 0)));
        }
    }
    return tree;
}

Clay FinePine(int seed)
{
    constexpr Ramp needles{120, 126};
    constexpr int tiers = 12;
    Clay tree;
    tree.Limb({0, 0, 0}, {0, 1, 0}, 0.22f, 0.2f, Pens::Earth);
    tree.Limb({0, 0.95f, 0}, {0, 4.6f, 0}, 0.5f, 0.06f, Glaze(needles, -0.4f)); // the shade between the boughs
    tree.Limb({0, 4.6f, 0}, {0, 5.5f, 0}, 0.1f, 0.03f, Glaze(needles, 0.1f));
    for (int tier = 0; tier < tiers; tier++) {
        const float up = static_cast<float>(tier) / tiers;
        for (int i = 0; i < 11; i++) {
            // The factor of 20 gives each bough its own row of chances, as long as a tier has no
            // more than 20 boughs.
            const auto chance = [&](int what) { return static_cast<float>(Speckle(i + 20 * tier, what, seed)); };
            const float angle = 0.571f * static_cast<float>(i) + 2.1f * static_cast<float>(tier) + 0.3f * chance(1);
            // `aside` is `out` turned by a quarter around the trunk, so twigs leave the bough at
            // right angles.
            const Vec3 out{std::cos(angle), 0, std::sin(angle)}, aside{-out.z, 0, out.x};
            const float length = (1.45f - 1.4f * up) * (0.85f + 0.25f * chance(2));
            const float root = 1.2f + up * (4.9f - 0.5f * up) + 0.12f * chance(3);
            // A point on the bough, from the trunk at 0 to the tip at 1. It falls steeply at first
            // and then flattens: a bough of length 1.4 has dropped 0.47 halfway and 0.77 at its
            // tip.
            const auto at = [&](float t) {
                return out * (length * t) + Vec3{0, root - length * t * (0.8f - 0.25f * t), 0};
            };
            const Vec3 hang = out * 0.12f - Vec3{0, 0.2f - 0.1f * up, 0};
            int twig = 0;
            // The shortest bough, on the top tier, is about 0.14 long. Starting at 0.1 still gives
            // it one pair of twigs; a later start could leave it bare.
            for (float along = 0.1f; along < length; along += 0.12f, twig++) { // twigs hang from both sides of a bough
                const float t = along / length;
                const float reach = (1 - 0.85f * up) * (0.42f - 0.36f * t);
                const Glaze glaze(needles, 0.4f * t - 0.27f + (twig % 2 ? 0.1f : 0) + 0.06f * chance(4));
                for (const float side : {-1.f, 1.f})
                    tree.Limb(at(t), at(t) + aside * (side * reach) + hang, 0.055f, 0.025f, glaze);
            }
        }
    }
    return tree;
}

Clay OldPine(int seed)
{
    // The middle line of the trunk from foot to top. The boughs ask it for their starting points
    // too, so a change of the bend moves them along.
    const auto trunk = [](float t) { return Vec3{0.35f * std::sin(2.6f * t) - 0.1f * t, 5.1f * t, 0}; };
    const Glaze bark(Pens::Earth, 0.08f);
    Clay tree;
    for (int i = 0; i < 10; i++) {
        const float t = static_cast<float>(i) / 10;
        // A piece ends with the position and thickness at which the next begins, so the bent trunk
        // shows no steps.
        tree.Limb(trunk(t), trunk(t + 0.1f), 0.24f - 0.17f * t, 0.24f - 0.17f * (t + 0.1f), bark);
    }
    for (const float side : {-1.f, 1.f})
        tree.Limb({side * 0.1f, 0.15f, 0.1f}, {side * 0.42f, 0, 0.2f}, 0.16f, 0.07f, bark);
    tree.Limb(trunk(0.36f), trunk(0.36f) + Vec3{-0.55f, 0.12f, 0.1f}, 0.07f, 0.03f, bark); // a dead bough
    constexpr int boughs = 11;
    for (int i = 0; i < boughs; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, seed)); };
        const float up = static_cast<float>(i) / (boughs - 1), angle = 2.4f * static_cast<float>(i) + chance(1);
        const float reach = (1.35f - 1.1f * up) * (0.8f + 0.35f * chance(2)), size = 0.62f - 0.2f * up;
        // Boughs leave the trunk between 50 and 97 percent of its height, which keeps the lower
        // half bare.
        const Vec3 from = trunk(0.5f + 0.47f * up);
        const Vec3 to = from + Vec3{reach * std::cos(angle), 0.4f + 0.15f * chance(3), reach * std::sin(angle)};
        const float light = 0.2f * up - 0.12f;
        tree.Limb(from, to, 0.08f, 0.05f, bark).Ball(to, {size, 0.42f * size, size}, Glaze(Pens::Leaf, light - 0.12f));
        // The tufts are spread evenly over a disc and raised in a dome, highest in the middle, to
        // follow the flat ball below them.
        for (int tuft = 0; tuft < 34; tuft++) { // needles stand up in tufts
            const float turn = 2.4f * static_cast<float>(tuft), out = std::sqrt((static_cast<float>(tuft) + 0.5f) / 34);
            const Vec3 root =
                to + Vec3{size * out * std::cos(turn), 0.36f * size * (1 - out * out), size * out * std::sin(turn)};
            tree.Limb(root, root + Vec3{0.1f * std::cos(turn), 0.17f, 0.1f * std::sin(turn)}, 0.07f, 0.03f,
                      Glaze(Pens::Leaf, light + 0.14f * chance(4 + tuft)));
        }
    }
    return tree;
}

Clay Bush(int seed, Glaze berries)
{
    Clay bush;
    for (int i = 0; i < 26; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, seed)); };
        const float angle = 6.283f * chance(1);
        const float up = chance(2);
        const float round = 1.1f * std::sqrt(chance(3)) * (1 - 0.5f * up);
        bush.Ball({round * std::cos(angle), 0.3f + 1.0f * up, round * std::sin(angle)}, 0.26f + 0.16f * chance(4),
                  Glaze(Pens::Leaf, 0.25f * (up - 0.4f)));
        // Every third clump gets a berry. Its depth ignores the clump's angle and is at least 0.25
        // towards the viewer, so berries don't end up behind the bush.
        if (i % 3 == 0)
            bush.Ball({round * std::cos(angle) * 1.15f, 0.45f + 1.0f * up, std::abs(round) + 0.25f}, 0.12f, berries);
    }
    return bush;
}

Clay FineBush(int seed, Glaze berries)
{
    constexpr int twigs = 34;
    Clay bush;
    bush.Ball({0, 0.4f, 0}, {0.95f, 0.5f, 0.95f}, Glaze(Pens::Leaf, -0.2f)); // the shade between the leaves
    for (int i = 0; i < twigs; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, seed)); };
        const float angle = 2.4f * static_cast<float>(i) + chance(1);
        // Half a step of offset keeps `up` between 0 and 1, so the root for `round` stays above
        // zero even for the last clump.
        const float up = (static_cast<float>(i) + 0.5f) / twigs;
        const float round = std::sqrt(1 - up * up) * (0.78f + 0.2f * chance(2));
        const float size = 0.26f + 0.12f * chance(3);
        const Vec3 middle{round * std::cos(angle), 0.3f + (0.8f + 0.3f * chance(4)) * up, round * std::sin(angle)};
        const float light = 0.3f * (up - 0.7f);
        bush.Ball(middle, {size, size * 0.78f, size}, Glaze(Pens::Leaf, light - 0.1f));
        Leaves(bush, middle, size, light, 24, [&](int leaf) { return chance(5 + leaf); });
        // Berries go on clumps that face the viewer, in pairs of which the right one hangs a
        // little higher. They sit 0.12 beyond the clump's radius, or the leaves would cover them.
        if (middle.z > 0.1f && i % 2 == 0)
            for (const float x : {-0.09f, 0.09f})
                bush.Ball(middle + Vec3{x, 0.5f * x, size + 0.12f}, 0.085f, berries);
    }
    return bush;
}

// `burning` changes the small window, the lamp and its flame; the shape of the tower is the same
// either way, so the two can replace each other in a scene.
Clay LampTower(bool burning)
{
    Clay tower;
    const Glaze stone(Pens::Moss);
    tower.Limb({0, 0.75f, 0}, {0, 3.0f, 0}, 0.8f, 0.58f, stone);
    tower.Ball({0, 0.2f, 0}, {0.98f, 0.3f, 0.9f}, stone);
    // The courses shrink from 0.83 to about 0.61 along with the tapering wall. With a fixed radius
    // they would sink into it at the foot or stand off at the top.
    for (int i = 0; i < 10; i++) // courses of darker stones
        tower.Ball({0, 0.35f + 0.3f * static_cast<float>(i), 0},
                   {0.83f - 0.024f * static_cast<float>(i), 0.04f, 0.83f - 0.024f * static_cast<float>(i)},
                   Glaze(Pens::Moss, -0.12f));
    tower.Limb({0, 0.5f, 0.72f}, {0, 0.74f, 0.68f}, 0.19f, 0.19f, Glaze(184, 187))
        .Ball({0.05f, 1.8f, 0.68f}, {0.12f, 0.2f, 0.1f}, Glaze(Pens::Ember, burning ? 0.2f : -0.3f));
    tower.Ball({0, 3.1f, 0}, {0.85f, 0.13f, 0.8f}, Pens::Earth);
    tower.Ball({0, 3.6f, 0}, {0.42f, 0.48f, 0.42f}, burning ? Glaze(Pens::Fire, 0.35f) : Glaze(Pens::Slate, 0, 0.5f));
    if (burning)
        tower.Limb({0, 3.5f, 0.35f}, {0, 3.95f, 0.4f}, 0.17f, 0.03f, Glaze(Pens::Fire, 0.8f));
    // The outer bars lie further back than the inner ones, at a depth of 0.35 against 0.53, so the
    // row curves around the lamp.
    for (const float x : {-0.55f, -0.25f, 0.25f, 0.55f}) { // bars before the glass
        const float z = 0.68f - 0.6f * std::abs(x);
        tower.Limb({x, 3.15f, z}, {x, 4.05f, z}, 0.045f, 0.045f, Pens::Earth);
    }
    // The rings start at 4.1, just over the lamp's top at 4.08, and close from a radius of 0.88 to
    // 0.08.
    for (int i = 0; i <= 8; i++) { // a roof that doesn't hide the lamp
        const float up = static_cast<float>(i) / 8;
        const float round = 0.8f * (1 - up * up) + 0.08f;
        tower.Ball({0, 4.1f + 0.65f * up, 0}, {round, 0.13f, round}, Pens::Ember);
    }
    tower.Ball({0, 4.92f, 0}, 0.1f, Pens::Sand);
    return tower;
}

Clay SmallHouse(Ramp roof)
{
    Clay house;
    // The limit is a little above 0.4 so that rounding in the repeated additions can't lose the
    // last of the five slices. The roof is highest at the middle slice and falls towards the front
    // and the back.
    for (float z = -0.4f; z <= 0.41f; z += 0.2f) {
        house.Limb({-0.6f, 0.35f, z}, {0.6f, 0.35f, z}, 0.36f, 0.36f, Pens::Linen);
        house.Limb({-0.7f, 1.15f - std::abs(z) * 0.8f, z}, {0.7f, 1.15f - std::abs(z) * 0.8f, z}, 0.24f, 0.24f, roof);
    }
    house.Ball({0, 0.3f, 0.78f}, {0.16f, 0.28f, 0.08f}, Pens::Earth);
    return house;
}

// Stacks thin slices, each in a lit left and a dark right half. A height of 0 or less gives no
// slices and an empty model.
Clay Peak(float height, bool snow)
{
    Clay peak;
    const auto rise = [&](float x, float z, float high, float wide) { // its right side lies in the shade
        for (float up = 0; up < high; up += 0.08f) {
            const float half = wide * (1 - up / high);
            // The ridge winds by at most 0.16 of the slice's half width, so it stays within the
            // slope. Snow begins at 68 percent of the height.
            const float ridge = x + 0.16f * half * std::sin(up * 7);
            const bool white = snow && up > high * 0.68f;
            peak.Limb({x - half, up, z}, {ridge, up, z}, 0.07f, 0.07f, white ? Glaze(Pens::Cloud, 0.4f) : Pens::Moss)
                .Limb({ridge, up, z}, {x + half, up, z}, 0.07f, 0.07f,
                      white ? Glaze(Pens::Cloud) : Glaze(Pens::Moss, -0.35f));
        }
    };
    rise(0.75f, -0.3f, height * 0.62f, 0.8f);
    rise(-0.15f, 0, height, 1.15f);
    return peak;
}

// Takes no seed: the boulders use a fixed one. They reach back to the right as they rise, and the
// opening and its timber stand in front of them.
Clay QuarryMouth()
{
    Clay rock;
    for (int i = 0; i < 46; i++) {
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, 27)); };
        const float up = chance(1);
        rock.Ball({-2.2f + 1.4f * up + 5 * chance(2), 6 * up, -0.6f + 0.5f * chance(3)},
                  {0.9f + 0.5f * chance(4), 0.7f + 0.4f * chance(5), 0.7f}, Glaze({176, 181}, 0.06f * chance(6)));
    }
    for (float x = -0.9f; x <= 0.91f; x += 0.3f)
        rock.Limb({x, 0, 0.6f}, {x, 2.5f - 0.3f * x * x, 0.6f}, 0.3f, 0.3f, Glaze(176, 177));
    for (const float side : {-1.f, 1.f})
        rock.Limb({side * 1.25f, -0.1f, 0.9f}, {side * 1.15f, 2.7f, 0.9f}, 0.2f, 0.18f, Pens::Earth);
    rock.Limb({-1.6f, 2.85f, 0.9f}, {1.6f, 2.85f, 0.9f}, 0.2f, 0.2f, Pens::Earth);
    return rock;
}

Clay Boat(bool sail)
{
    Clay boat;
    for (int i = 0; i <= 14; i++) {
        const float along = static_cast<float>(i) / 7 - 1;
        // The lower limit leaves bow and stern a half width of about 0.11, where the curve alone
        // would shrink them to nothing.
        const float wide = 0.5f * std::sqrt(std::max(0.05f, 1 - along * along));
        boat.Ball({1.7f * along, 0.18f + 0.28f * along * along, 0}, {0.24f, 0.26f, wide}, Pens::Earth);
        boat.Ball({1.7f * along, 0.42f + 0.3f * along * along, 0}, {0.24f, 0.07f, wide + 0.05f}, Pens::Ember);
    }
    if (sail) {
        boat.Limb({0.1f, 0.4f, 0}, {0.1f, 3.2f, 0}, 0.07f, 0.05f, Pens::Earth);
        // Strips from the mast outwards. Their far end moves in from 1.7 at the foot to 0.25 at
        // the top, which makes a triangle.
        for (int i = 0; i < 12; i++) {
            const float up = static_cast<float>(i) / 11;
            boat.Limb({0.2f, 0.85f + 2.2f * up, 0.05f}, {1.45f * (1 - up) + 0.25f, 0.85f + 1.9f * up, 0.25f * (1 - up)},
                      0.13f, 0.1f, Glaze(Pens::Linen, 0.12f));
        }
        boat.Limb({1.75f, 0.85f, 0.4f}, {0.3f, 2.85f, 0.15f}, 0.09f, 0.07f, Glaze(Pens::Cloud, 0.5f)); // seen by night
    }
    return boat;
}

Clay Grave()
{
    Clay grave;
    for (float x = -0.6f; x <= 0.61f; x += 0.15f) // a stone at its head
        grave.Limb({x, 0.5f, -0.6f}, {x, 2.1f - 0.7f * x * x, -0.6f}, 0.16f, 0.16f, Pens::Moss);
    // The cross sits at the front of the stone, whose surface is at -0.44, so that it stands out
    // by a little.
    grave.Limb({0, 1.1f, -0.42f}, {0, 1.8f, -0.42f}, 0.06f, 0.06f, Glaze(Pens::Moss, -0.3f))
        .Limb({-0.24f, 1.55f, -0.42f}, {0.24f, 1.55f, -0.42f}, 0.06f, 0.06f, Glaze(Pens::Moss, -0.3f));
    return grave.Ball({0, 0.1f, 0.3f}, {1.45f, 0.42f, 0.6f}, Pens::Earth);
}

Clay LooseEarth()
{
    Clay earth;
    earth.Ball({0, 0.12f, 0}, {1.45f, 0.4f, 0.75f}, Pens::Earth)
        .Ball({0.1f, 0.45f, 0}, {0.85f, 0.42f, 0.55f}, Pens::Earth);
    for (int i = 0; i < 22; i++) { // clods
        const auto chance = [&](int what) { return static_cast<float>(Speckle(i, what, 12)); };
        // Clods lie up to 1.35 to either side. Their greatest rise shrinks from 0.62 in the middle
        // to 0.08 at the ends, as the heap does, and higher ones lie further back.
        const float x = 2.7f * chance(1) - 1.35f;
        earth.Ball({x, 0.2f + (0.62f - 0.4f * std::abs(x)) * chance(2), 0.7f - 0.3f * chance(2)},
                   {0.14f + 0.1f * chance(3), 0.1f, 0.1f}, Glaze(Pens::Earth, 0.25f * chance(4) - 0.12f));
    }
    return earth;
}

Clay DeadGoat()
{
    const Glaze fur(Pens::Linen, 0.08f);
    const Glaze hoof(176, 178);
    Clay goat; // on its back
    goat.Ball({-0.25f, 0.5f, 0}, {1.05f, 0.5f, 0.5f}, fur).Limb({-1.2f, 0.45f, 0}, {-1.5f, 0.2f, 0}, 0.13f, 0.08f, fur);
    for (const float x : {-0.95f, -0.7f, 0.25f, 0.5f}) {
        const float apart = x < 0 ? -0.12f : 0.12f;
        goat.Limb({x, 0.8f, 0.15f}, {x + apart, 1.6f, 0.15f}, 0.12f, 0.08f, fur)
            .Limb({x + apart, 1.6f, 0.15f}, {x + apart * 1.3f, 1.75f, 0.15f}, 0.1f, 0.1f, hoof);
    }
    goat.Limb({0.7f, 0.5f, 0.1f}, {1.2f, 0.4f, 0.2f}, 0.28f, 0.24f, fur)
        .Ball({1.45f, 0.4f, 0.25f}, {0.38f, 0.28f, 0.26f}, fur)
        .Limb({1.6f, 0.6f, 0.25f}, {1.55f, 0.95f, 0.25f}, 0.1f, 0.03f, Glaze(Pens::Linen, -0.15f)); // its beard
    for (const float z : {0.1f, 0.4f})                                                              // horns, and an eye
        goat.Limb({1.3f, 0.15f, z}, {0.95f, 0.05f, z + 0.15f}, 0.09f, 0.07f, Pens::Sand);
    goat.Ball({1.5f, 0.42f, 0.5f}, {0.1f, 0.04f, 0.05f}, hoof);
    // The body reaches from about -1.6 at the tail to 1.8 at the muzzle. Moving it by 0.15 brings
    // its middle near the origin, on which the models stand.
    Clay centred;
    return centred.Add(goat, Affine::Of({-0.15f, 0, 0}, {}, {1, 1, 1}));
}

} // namespace Quillmere::Sample
