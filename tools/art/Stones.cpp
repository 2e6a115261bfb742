/*
 * Paints slab, marble, parchment, leather and brass as small plates and enlarges them to the
 * game's textures and ornaments. The light functions give a brightness for each texel, and
 * Plate::Paint clamps it and picks the tone, so bevels, shadows and grain are simply added to it.
 * Surface fills a whole plate that can be tiled. The shaped pieces reuse the same light functions,
 * at shifted places or with the strength reduced. Strap and Disc leave a clear margin and get
 * their ink from Plate::Outline, while Socket, Ring and Book set their ink themselves.
 */
#include "tools/art/Pictures.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"

namespace Quillmere::Tools::Art {

using Sample::Smooth;

namespace {

// Every noise in the three light functions below has to repeat after this size, so cell size times
// count must fit: 24 * 12 = 288 and 20 * 8 = 160. Change one of them and the seams show.
constexpr int Across = 288, Down = 160; // size of a surface, which can be tiled

double SlabLight(int x, int y)
{
    const auto height = [](double px, double py) { return Hills(px / 24, py / 20, 12, 8, 3); };
    // The slope compares the height with that of a place up and to the left. Ground that rises
    // from there faces the light and gets brighter. Negative places at the border wrap, so the
    // tiles still meet.
    const double here = height(x, y), slope = here - height(x - 1.5, y - 1.5);
    // Chips are the lowest spots of a finer noise: they begin below 0.26 and are at full depth
    // from 0.2.
    const double chip = Smooth(0.26, 0.2, Hills(x / 12.0, y / 10.0, 24, 16, 17, 2));
    return 0.53 + (here - 0.5) * 0.45 + slope * 1.4 - chip * 0.1;
}

double MarbleLight(int x, int y)
{
    const double clouds = Hills(x / 36.0, y / 40.0, 8, 4, 29, 3);
    // A vein runs where a distorted noise crosses its middle. It comes and goes.
    const double bend = Hills(x / 24.0, y / 20.0, 12, 8, 41, 4);
    double veins = 0;
    for (const int seed : {53, 59, 67}) {
        const double crossing = Hills(x / 48.0 + bend * 0.8, y / 40.0 + bend * 0.8, 6, 4, seed, 1);
        // A vein is full within 0.002 of the crossing and gone at 0.012. Taking the largest keeps
        // places where veins meet from getting brighter than a single vein.
        veins = std::max(veins, Smooth(0.012, 0.002, std::abs(crossing - 0.5)));
    }
    // The noise that bends the veins also fades them: there are none where it is below 0.45, and
    // they are full above 0.65.
    return 0.25 + (clouds - 0.5) * 0.26 + veins * Smooth(0.45, 0.65, bend) * 0.08;
}

/// The light of a paper texture that repeats after so many sheets.
double PaperLight(int x, int y, int sheets = 1)
{
    const double stains = Hills(x / 36.0, y / 32.0, 8 * sheets, 5 * sheets, 61, 4);
    // Cells of 9 by 2 texels make the fibres lie sideways.
    const double fibres = Hills(x / 9.0, y / 2.0, 32 * sheets, 80 * sheets, 71, 2);
    return 0.79 + (stains - 0.5) * 0.26 + (fibres - 0.5) * 0.035;
}

template <class Light>
Plate Surface(const Material& material, Light light)
{
    Plate plate(Across, Down);
    plate.Each([&](int x, int y) { plate.Paint(x, y, material, light(x, y)); });
    return plate;
}

/// A leather strap with a brass stud near each end, upright when it `stands`.
Plate Strap(bool stands)
{
    constexpr int length = 38, width = 14;
    Plate plate(stands ? width : length, stands ? length : width);
    plate.Each([&](int x, int y) {
        const int along = stands ? y : x, across = stands ? x : y;
        // One texel on each side stays clear, as Outline can put ink only on clear texels within
        // the plate.
        if (along < 1 || across < 1 || along > length - 2 || across > width - 2)
            return;
        const double grain = Hills(x / 3.0, y / 3.0, 99, 99, 5, 2) - 0.5;
        const int toEdge = std::min({along - 1, across - 1, length - 2 - along, width - 2 - across});
        const bool isLit = stands ? x < 4 || y < 3 : y < 4 || x < 3;
        const double edge = toEdge == 0 ? (isLit ? 0.3 : -0.28) : toEdge == 2 ? -0.1 : 0;
        plate.Paint(x, y, Leather, 0.5 + grain * 0.3 + edge);

        // The studs sit at 7 and 30, the same distance from both ends of a strap of 38 texels.
        const double end = along < length / 2 ? 7 : length - 8;
        // These run along and across the strap, not right and down. Facing gets them swapped for
        // an upright strap, so that the light comes from the upper left on both.
        const double u = along - end, v = across - (width - 1) / 2.0;
        const double far = std::hypot(u, v);
        if (far < 4.2 && far >= 3.4)
            plate.Set(x, y, Ink);
        else if (far < 3.4)
            plate.Paint(x, y, Brass, 0.62 + Facing(stands ? v : u, stands ? u : v) * 0.17);
    });
    plate.Outline();
    return plate;
}

Plate Disc()
{
    Plate plate(64, 64);
    plate.Each([&](int x, int y) {
        const double u = (x - 31.5) / 30.5, v = (y - 31.5) / 30.5, far = std::hypot(u, v);
        if (far > 1)
            return;
        // Dividing by the distance leaves only the direction, so the rim is lit equally strongly
        // all around. The groove takes the slope with the opposite sign and looks cut in.
        const double slope = Facing(u, v) / std::max(far, 0.01);
        // Taking off 0.53, the base of SlabLight, leaves only its variation, here at less than
        // half strength. The last term darkens the disc towards its edge.
        double light = 0.56 + (SlabLight(x + 40, y + 20) - 0.53) * 0.45 - 0.1 * far * far;
        if (far > 0.89)
            light += slope * 0.3; // the rim
        else if (far > 0.84)
            light -= 0.2 + slope * 0.08; // the groove
        plate.Paint(x, y, Slab, light);
    });
    plate.Outline();
    return plate;
}

/// Marble sunk into a frame of slab.
Plate Socket()
{
    constexpr int size = 64, frame = 5;
    Plate plate(size, size);
    plate.Each([&](int x, int y) {
        const int left = std::min(x, y), right = size - 1 - std::max(x, y), edge = std::min(left, right);
        // Both distances are equal on the diagonal from lower left to upper right. There the half
        // above the centre counts as upper, so the bevel changes sides cleanly at the corners.
        const bool isUpper = left < right || (left == right && y < x);
        if (edge == 0)
            return plate.Set(x, y, Ink);
        if (edge < frame) {
            // The outer edge is bright above and dark below, the inner edge the other way round.
            // This makes the frame stand out and the marble lie deeper.
            const double bevel = edge == 1 ? (isUpper ? 0.26 : -0.2) : edge == frame - 1 ? (isUpper ? -0.14 : 0.2) : 0;
            return plate.Paint(x, y, Slab, SlabLight(x + 150, y + 90) + bevel);
        }
        // The frame's shadow falls on the marble from the upper sides only and fades within six
        // texels. The first row beside the frame is fully dark.
        const double shade = isUpper ? Smooth(frame + 6, frame, edge) * 0.22 : 0;
        plate.Paint(x, y, Marble, edge == frame && isUpper ? 0 : MarbleLight(x + 30, y + 60) - shade);
    });
    return plate;
}

/// A groove between two thin rings of brass.
Plate Ring()
{
    constexpr int size = 440;
    // The middle of the groove is 170 texels from the centre, so the groove reaches from 155 to
    // 185, and the rings lie just inside and outside of it.
    constexpr double middle = size * 17 / 44.0, half = 15;
    Plate plate(size, size);
    plate.Each([&](int x, int y) {
        const double u = x - (size - 1) / 2.0, v = y - (size - 1) / 2.0, far = std::hypot(u, v);
        const double from = far - middle, facing = Facing(u, v) / std::max(far, 1.0);
        const bool isOuter = from > 0;
        // Negative within the groove, and 0 to 3.5 across a ring: ink up to 0.9, brass up to 2.5,
        // then ink again.
        const double beyond = std::abs(from) - half;
        if (beyond > 3.5)
            return;
        if (beyond > 2.5 || (beyond > 0 && beyond <= 0.9))
            return plate.Set(x, y, Ink);
        // The comparison picks the half of the wire farther from the centre, on both rings. That
        // half is lit by its direction, the other weakly the opposite way.
        if (beyond > 0) // the rings are round wires
            return plate.Paint(x, y, Brass, 0.42 + facing * (beyond > 1.7 == isOuter ? 0.4 : -0.1) + 0.12);
        // The walls of the groove: the one that turns from the light is dark.
        const double wall = Smooth(-6, 0, beyond) * facing * (isOuter ? -0.3 : 0.3);
        plate.Paint(x, y, Marble, 0.07 + std::max(0.0, wall) + MarbleLight(x, y) * 0.12);
    });
    return plate;
}

/// One page of an open book between its boards, and its shadow.
Plate Book()
{
    constexpr int width = 544, height = 384, shadow = 12;
    constexpr int right = width - shadow - 1, bottom = height - shadow - 1; // the edges of the boards
    constexpr int board = 9, leaves = 6;
    Plate plate(width, height);
    plate.Each([&](int x, int y) {
        if (x > right || y > bottom) { // the shadow falls to the lower right
            // The shadow also fades over the first ten texels from the left and from the top, so
            // it seems to begin a little way in from the corners.
            const double u = std::max({0, x - right, 10 - x}), v = std::max({0, y - bottom, 10 - y});
            constexpr int steps = 7;
            const double dark = 1 - std::hypot(u, v) / shadow;
            // Three texels beyond the right edge, dark is 0.75, which gives step 5 and an alpha of
            // 100. Where the step is 0 the plate stays clear.
            if (const int step = Floor(dark * steps); step > 0)
                plate.Set(x, y, Pixel{16, 18, 26, static_cast<std::uint8_t>(step * 20)});
            return;
        }
        const int toEdge = std::min({x, y, right - x, bottom - y});
        if (toEdge == 0)
            return plate.Set(x, y, Ink);
        const bool isUpper = toEdge == x || toEdge == y;

        // The corners have clasps.
        const int fromLeft = std::min(x, right - x), fromTop = std::min(y, bottom - y);
        if ((fromLeft < 27 && fromTop < board) || (fromTop < 27 && fromLeft < board)) {
            const bool isRim = (fromLeft == 26 && fromTop < board) || (fromTop == 26 && fromLeft < board) ||
                               (fromLeft >= board - 1 && fromTop == board - 1) ||
                               (fromTop >= board - 1 && fromLeft == board - 1);
            const double u = fromLeft - 4.5, v = fromTop - 4.5, far = std::hypot(u, v);
            const double lit = toEdge == 1 ? (isUpper ? 0.3 : -0.2) : 0;
            if (isRim)
                return plate.Set(x, y, Ink);
            // The folded distances are turned back for Facing, or the nails on the right and at
            // the bottom would be lit from the wrong side. Any limit between the clasps would do
            // for 99.
            if (far < 3.4) // a nail
                return plate.Paint(x, y, Brass,
                                   far > 2.6 ? 0.15 : 0.75 + Facing(x < 99 ? u : -u, y < 99 ? v : -v) * 0.12);
            return plate.Paint(x, y, Brass, 0.5 + lit);
        }
        if (toEdge < board) {
            const double grain = Hills(x / 3.0, y / 3.0, 999, 999, 5, 2) - 0.5;
            const double edge = toEdge == 1 ? (isUpper ? 0.22 : -0.16) : toEdge == board - 1 ? -0.3 : 0;
            return plate.Paint(x, y, Leather, 0.4 + grain * 0.26 + edge);
        }
        // Other leaves show below and at the right.
        const int below = bottom - board - y, beside = right - board - x;
        // Neither distance is negative here, because the boards have been dealt with above. Even
        // leaves are dark edges, from 0.36 to 0.44, and odd ones are bright paper.
        if (const int leaf = std::min(below, beside); leaf < leaves)
            return plate.Paint(x, y, Paper, leaf % 2 == 0 ? 0.36 + leaf * 0.02 : 0.7);
        const double spine = Smooth(board + 44, board - 10, x) * 0.42;
        // Wear darkens the top, right and bottom of the page within 14 texels. The left side is
        // left out, as the spine's shadow is there already.
        const double worn = Smooth(14, 0, std::min({y - board, below - leaves, beside - leaves})) * 0.14;
        // Four sheets repeat only after 1152 by 640 texels, more than the whole book, so no stain
        // is seen twice.
        plate.Paint(x, y, Paper, PaperLight(x, y, 4) - spine - worn);
    });
    return plate;
}

} // namespace

std::vector<Picture> Stones()
{
    // Each factor multiplies the size of the plate: the slab of 288 by 160 becomes 864 by 480, the
    // ring of 440 becomes 880.
    return {
        {"slab", Surface(Slab, SlabLight).Enlarged(3)},
        {"marble", Surface(Marble, MarbleLight).Enlarged(3)},
        {"parchment", Surface(Paper, [](int x, int y) { return PaperLight(x, y); }).Enlarged(3)},
        {"strap-h", Strap(false).Enlarged(3)},
        {"strap-v", Strap(true).Enlarged(3)},
        {"disc", Disc().Enlarged(4)},
        {"socket", Socket().Enlarged(4)},
        {"ring", Ring().Enlarged(2)},
        {"book", Book().Enlarged(3)},
    };
}

} // namespace Quillmere::Tools::Art
