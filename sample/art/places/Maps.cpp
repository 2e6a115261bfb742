/*
 * Draws a painted map of the valley, a sketched map in ink and the pictures of a walking figure.
 * The painted map is driven by one table of places: roads and landmarks refer to it by index, and
 * the names are written from it. It is built in layers, from paper, water and grass through roads
 * and landmarks to the names, so the writing stays readable. The sketch is made of shaky strokes
 * between fixed points, and the figure is a Clay model that is posed anew for each picture.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Things.hpp"

// The valley on paper, and the small figure that walks over it.

namespace Quillmere::Sample {

namespace {

/// A place on the map: its tile and its picture. The valley lies aslant on the paper, so that both chapters begin where
/// the old game marks them.
struct Place {
    // The spot in pixels of the map. The name is centred on x + right, so `right` shifts its
    // middle, not its first letter.
    int x = 0;
    int y = 0;
    std::string_view name;
    int right = 0, below = 5; // from the place to its name
};

// The order is part of the data, since roads and landmarks use the index; a place added in the
// middle would move them to other spots. Neighbours in a row of three are 35 columns and 18 rows
// apart, which gives the slant.
constexpr Place Places[] = {
    {116, 75, "Lakeside"},       {151, 93, "Skillet Hill"},         {186, 111, "Goat Pasture", 8},
    {98, 111, "Mill Pond", -12}, {133, 129, "Fennel Cross", 0, 11}, {168, 147, "The Quarry"},
    {80, 147, "Moth Wood", -10}, {115, 165, "Orchard", -9},         {150, 183, "Gravel End", 35, -5},
};
// Eight legs that close into a loop and pass Fennel Cross, number 4, twice. Numbers 2 and 6 have
// no road.
constexpr int Roads[] = {0, 1, 4, 7, 8, 5, 4, 3, 0}; // indices of places, in the order of the road

/// West of the valley
double LakeAt(double onPaperX, double onPaperY)
{
    // Undoes the slant, with Lakeside as the fixed point, so the lake can be described by upright
    // ellipses. The spot 44 columns left of Lakeside becomes about (69, 91), close to the middle
    // of the large ellipse.
    const double right = (onPaperX - 116) / 44, down = (onPaperY - 75) / 44;
    const double x = 116 + 52 * (0.9 * right + 0.45 * down), y = 75 + 36 * (0.9 * down - 0.45 * right);
    const double bay = Clouds(x / 26, y / 20, 41, 4) - 0.5;
    // Either ellipse gives 1 at its centre, 0 on its rim and less outside; the greater of the two
    // joins them into one lake. The noise then makes the shore ragged.
    const double ladle = 1 - std::hypot((x - 52) / 46, (y - 92) / 44);
    const double handle = 1 - std::hypot((x - 62) / 11, (y - 36) / 34);
    return std::max(ladle, handle) + bay * 0.7;
}

void Landmarks(Picture& to)
{
    // Offsets count from the place in pixels of the map, so a landmark follows when its place is
    // moved.
    const auto stand = [&](const Clay& thing, int place, float dx, float dy, float scale) {
        thing.DrawOn(to, {.foot = {static_cast<float>(Places[place].x) + dx, static_cast<float>(Places[place].y) + dy},
                          .scale = scale,
                          .tilt = 12,
                          .outline = 32});
    };
    // The feet come lower on the paper from one mountain to the next, so nearer ones cover those
    // behind them.
    for (int i = 0; i < 8; i++) // the mountains beyond, with names that nobody has written down yet
        Peak(2.0f + 0.5f * static_cast<float>(i % 3), i % 2 == 0)
            .DrawOn(to, {.foot = {146 + 14.f * static_cast<float>(i),
                                  44 + 8.f * static_cast<float>(i) + 5.f * static_cast<float>(i % 2)},
                         .scale = 6,
                         .tilt = 8,
                         .outline = 32});
    stand(Boat(true), 0, -44, 4, 4);
    stand(SmallHouse(Pens::Ember), 0, 8, -5, 5);
    stand(LampTower(false), 1, 9, -5, 3.6f);
    for (const float x : {-4.f, 8.f, 16.f})
        stand(Bush(static_cast<int>(x) + 20), 2, x, -7, 3.2f);
    stand(SmallHouse(Pens::Earth), 3, 9, -5, 5);
    stand(SmallHouse(Pens::Ember), 4, -1, 6, 4);
    stand(SmallHouse(Pens::Red), 4, -14, 9, 5);
    stand(SmallHouse(Pens::Slate), 4, 12, 9, 5);
    stand(Peak(1.5f, false), 5, 10, -5, 6);
    // The offset also serves as the seed, which gives the five pines different shapes.
    for (const Vec2 at : {Vec2{-16, -6}, {-6, -11}, {6, -9}, {15, -5}, {-11, -1}})
        stand(Pine(static_cast<int>(at.x) + 30), 6, at.x, at.y, 2.6f);
    for (const Vec2 at : {Vec2{-10, 1}, {3, 2}, {15, 0}, {-3, -1}})
        stand(Oak(static_cast<int>(at.x) + 30), 7, at.x, at.y, 2.6f);
    stand(SmallHouse(Pens::Slate), 8, -14, 2, 5);
    stand(SmallHouse(Pens::Earth), 8, 3, 3, 4.4f);
}

DRAW("FULLMAP")
{
    Parchment(to, {0, 0, 320, 200}, 0.78, 40);
    for (int y = 6; y < 194; y++) {
        for (int x = 6; x < 314; x++) {
            const double lake = LakeAt(x, y);
            // Above 0.1 is water, which darkens away from the shore until the value reaches 0.8.
            // The narrow band down to 0.06 becomes the inked shoreline, and grass is left for the
            // rest.
            if (lake > 0.1) {
                const double waves = Clouds(x / 12.0, y / 2.0, 42, 3) - 0.5;
                to.Set(x, y, Tone(Pens::Water, 0.78 - 0.7 * std::min(0.8, lake) + waves * 0.3, x, y));
            } else if (lake > 0.06) {
                to.Set(x, y, Pens::Brown);
            } else if (const double green = Clouds(x / 22.0, y / 16.0, 43) - 0.22 -
                                            std::hypot((x - 168) / 120.0, (y - 104) / 84.0) * 0.45;
                       Among(green * 3, x, y)) {
                to.Set(x, y, Tone({76, 79}, 0.5 + (Clouds(x / 6.0, y / 4.0, 44) - 0.5), x, y));
            }
        }
    }
    for (std::size_t i = 1; i < std::size(Roads); i++) {
        const Place& from = Places[Roads[i - 1]];
        const Place& to2 = Places[Roads[i]];
        const double length = std::hypot(to2.x - from.x, to2.y - from.y);
        // Steps of half a pixel leave no gaps in the road. Two places on one spot would give no
        // steps, so `share` is not divided by zero.
        for (double step = 0; step < length; step += 0.5) {
            const double share = step / length;
            // The product of the sines is 0 at both ends and halfway, so the road bends one way
            // and then the other but still meets its places. The bend goes up and down on legs
            // that run mostly sideways, and sideways on the others.
            const double bend = 3 * std::sin(share * 6.28) * std::sin(share * 3.14);
            const bool across = std::abs(to2.x - from.x) > std::abs(to2.y - from.y);
            const int x = static_cast<int>(std::lerp(from.x, to2.x, share) + (across ? 0 : bend));
            const int y = static_cast<int>(std::lerp(from.y, to2.y, share) + (across ? bend : 0));
            Fill(to, {x - 1, y - 1, 3, 2}, Tone(Pens::Straw, 0.5, x, y));
        }
    }
    Landmarks(to);
    for (const Place& place : Places) {
        const int x = place.x + place.right - TextWidth(place.name) / 2, y = place.y + place.below;
        // Nine copies in the colour of the paper, shifted by up to a pixel, clear a rim around the
        // letters before the dark text goes on top.
        for (const int dx : {-1, 0, 1})
            for (const int dy : {-1, 0, 1})
                Write(to, x + dx, y + dy, place.name, Pens::Paper.light);
        Write(to, x, y, place.name, Pens::Shadow);
    }
    Outline(to, {4, 4, 312, 192}, Pens::Brown);
    Outline(to, {6, 6, 308, 188}, Pens::Shadow);

    // A scroll with the valley's name, and a rose of the winds.
    Clay scroll;
    for (float y = -1.1f; y <= 1.11f; y += 0.35f)
        scroll.Limb({-4.9f, y, 0}, {4.9f, y, 0}, 0.35f, 0.35f, Glaze(Pens::Paper, 0.05f));
    for (const float x : {-5.3f, 5.3f})
        scroll.Limb({x, -1.5f, 0.2f}, {x, 1.5f, 0.2f}, 0.42f, 0.42f, Pens::Paper);
    scroll.DrawOn(to, {.foot = {256, 150}, .scale = 7, .tilt = 0, .outline = 16});
    WriteCentred(to, 210, 302, 144, "The Larder", Pens::RedInk, Pens::Paper.At(5), Letters("BOOK"));
    Clay rose;
    for (int i = 0; i < 8; i++) {
        // Arm 2 is the long red one and ends up at about 64 degrees, up and to the right. The
        // letter N is placed by hand beyond its tip and has to move if this angle changes.
        const float angle = 0.7854f * static_cast<float>(i) - 0.46f; // turns the rose to the valley's north
        const float reach = i == 2 ? 2.5f : i % 2 ? 1.0f : 1.9f;
        rose.Limb({0, 0, 0}, {reach * std::cos(angle), reach * std::sin(angle), 0}, 0.3f, 0.02f,
                  i == 2 ? Glaze(Pens::Red) : Glaze(Pens::Straw));
    }
    rose.DrawOn(to, {.foot = {282, 58}, .scale = 7, .tilt = 0, .outline = 16});
    WriteCentred(to, 283, 304, 32, "N", Pens::Shadow, Pens::Paper.At(5));
}

// A note that was left here: the way to the salt, in ink
DRAW("RIFTMAP")
{
    Parchment(to, {0, 0, 320, 200}, 0.7, 50);
    // A stroke in steps of 0.6 pixels. Its ends choose the noise, so strokes tremble differently,
    // and a second pixel below some stretches looks like a heavier pen.
    const auto line = [&](double fromX, double fromY, double toX, double toY, Pen ink) {
        const double length = std::hypot(toX - fromX, toY - fromY);
        for (double step = 0; step < length; step += 0.6) {
            const double share = step / length;
            const double shake = 1.6 * (Noise(step / 9, fromX + toY, 51) - 0.5);
            const int x = static_cast<int>(std::lerp(fromX, toX, share) + shake);
            const int y = static_cast<int>(std::lerp(fromY, toY, share) + shake);
            to.Set(x, y, ink);
            if (Noise(step / 14, 2, 52) > 0.4)
                to.Set(x, y + 1, ink);
        }
    };
    // 14 steps of 0.2244 make half a circle in radians, so the hill leaves row 92, peaks at row 46
    // and comes down to 92 again. The tower's walls start at that peak.
    for (int i = 0; i < 14; i++) { // Skillet Hill, hatched on its far side
        const double x = 40 + 9.0 * i;
        line(x, 92 - 46 * std::sin(i * 0.2244), x + 9, 92 - 46 * std::sin((i + 1) * 0.2244), Pens::Shadow);
        if (i > 7)
            line(x, 96 - 46 * std::sin(i * 0.2244), x - 8, 100 - 20 * std::sin(i * 0.2244), Pens::Brown);
    }
    line(100, 46, 100, 24, Pens::Shadow);
    line(112, 46, 111, 24, Pens::Shadow);
    line(97, 24, 114, 24, Pens::Shadow);
    line(98, 23, 106, 13, Pens::Shadow);
    line(106, 13, 114, 23, Pens::Shadow);
    const Vec2 way[] = {{172, 92}, {196, 104}, {206, 122}, {232, 126}, {244, 144}, {228, 158}, {252, 166}};
    // Draws both sides of the passage, four rows above and four below the points of the way.
    for (std::size_t i = 1; i < std::size(way); i++) {
        line(way[i - 1].x, way[i - 1].y - 4, way[i].x, way[i].y - 4, Pens::Brown);
        line(way[i - 1].x, way[i - 1].y + 4, way[i].x, way[i].y + 4, Pens::Shadow);
    }
    // Two crossing strokes around (270, 166), just past the end of the way, doubled one row lower
    // to make them thicker.
    for (const double tilt : {-8.0, 8.0}) {
        line(262, 166 - tilt, 278, 166 + tilt, Pens::RedInk);
        line(262, 167 - tilt, 278, 167 + tilt, Pens::RedInk);
    }
    Write(to, 180, 78, "Mind the pit.", Pens::Shadow, Letters("BOOK"));
    Write(to, 56, 120, "The good salt lies", Pens::Shadow, Letters("BOOK"));
    Write(to, 56, 134, "behind the newts.", Pens::Shadow, Letters("BOOK"));
    Write(to, 56, 158, "Y.", Pens::RedInk, Letters("BOOK"));
    Things::Mug(Glaze(Pens::Wood), Pens::Wood).DrawOn(to, {.foot = {262, 44}, .scale = 18, .tilt = 20, .outline = 16});
}

// The party on the map, in a red cloak: four steps for each of eight headings, to the left from north. The third stands
// still
PICTURES("FMAP_ICN", {32, 12, 12});
// The remainder by 4 picks the step and the quotient picks the heading: picture 9 is step 1 of
// heading 2, which is turned by 180 + 90 degrees.
DRAW("FMAP_ICN", 0, 31)
{
    constexpr float strides[] = {1, 0.2f, 0, -1};
    Clay walker;
    for (const float side : {-1.f, 1.f}) {
        // The sign of the side sends the feet in opposite directions. A foot is lifted in
        // proportion to its stride, so both rest on the ground in the third picture.
        const float stride = side * strides[number % 4];
        walker.Ball({0.3f * side, 0.15f + 0.12f * std::abs(stride), 0.45f * stride}, {0.24f, 0.2f, 0.3f}, {16, 19});
    }
    walker.Limb({0, 1.2f, 0}, {0, 0.75f, 0}, 0.3f, 0.62f, Glaze(Pens::Red, 0.1f))
        .Ball({0, 1.75f, -0.05f}, 0.52f, Pens::Hair)
        .Ball({0, 1.65f, 0.2f}, {0.42f, 0.36f, 0.42f}, Glaze(Pens::Skin, 0.25f));
    walker.DrawOn(to,
                  {.foot = {6, 11}, .scale = 4.3f, .turn = 180 + 45.f * static_cast<float>(number / 4), .outline = 16});
}

} // namespace

} // namespace Quillmere::Sample
