#include "engine/base/Numbers.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Things.hpp"

#include <numbers>

// The frame around the view of the world, and what moves in it.

namespace Quillmere::Sample {

namespace {

constexpr Area Screen{0, 0, 320, 200};
constexpr Area Stones{196, 142, 109, 45}; // six of them

void Nail(Picture& to, int x, int y)
{
    Clay()
        .Ball({0, 0, 0}, 0.3f, Glaze(Pens::Straw, 0, 0.6f))
        .DrawOn(to, {.foot = {static_cast<float>(x), static_cast<float>(y)}, .scale = 7, .tilt = 0, .outline = 16});
}

/// A hollow in the stone for something that is drawn later.
void Bed(Picture& to, Area area)
{
    Fill(to, area, Pens::Slate.At(1));
    Bevel(to, area.Inside(-1), Pens::Slate, true);
}

void Board(Picture& to, Area area, int seed)
{
    const bool across = area.width > area.height;
    for (int y = area.y; y < area.Bottom(); y++) {
        for (int x = area.x; x < area.Right(); x++) {
            const double grain = across ? Clouds(x / 24.0, y / 1.6, seed) : Clouds(x / 1.6, y / 24.0, seed);
            const double round = across ? (y - area.y + 0.5) / area.height : (x - area.x + 0.5) / area.width;
            to.Set(x, y, Tone(Pens::Wood, 0.62 - 0.42 * round + (grain - 0.5) * 0.6, x, y));
        }
    }
}

/// Stone below, a wooden frame round the view.
void Chrome(Picture& to)
{
    Stone(to, Screen, Pens::Slate, 0.44, 5);
    Bevel(to, Screen, Pens::Slate);
    Board(to, {3, 3, 314, 7}, 1);
    Board(to, {3, 113, 314, 4}, 2);
    Board(to, {3, 10, 9, 103}, 3);
    Board(to, {308, 10, 9, 103}, 4);
    Outline(to, {2, 2, 316, 116}, Pens::Wood.dark);
    for (const int x : {8, 312})
        for (const int y : {7, 114})
            Nail(to, x, y);
    Bed(to, LandView);
    Outline(to, LandView.Inside(-1), Pens::Wood.dark);
    Bed(to, Stones);
    Nail(to, 8, 194);
    Nail(to, 312, 194);
}

/// The keystone below the view.
void Plate(Picture& to, int height)
{
    const Area plate{121, 113, 78, height - 1};
    Stone(to, plate, Pens::Linen, 0.4, 9);
    Bevel(to, plate, Pens::Linen);
}

/// The arrows stand round the compass, on a plate of their own.
void CompassPlate(Picture& to)
{
    Plate(to, 30);
    Bed(to, {144, 121, 31, 10});
}

DRAW("FRAME")
{
    Chrome(to);
    for (int i = 0; i < 3; i++)
        Bed(to, {15 + 56 * i, 142, 56, 45});
    CompassPlate(to);
    for (const float x : {85.f, 235.f}) { // two sprigs of what grows in the valley
        Clay sprig;
        sprig.Limb({-3.2f, 0, 0}, {3.2f, 0, 0}, 0.12f, 0.1f, Pens::Leaf);
        for (int i = -5; i <= 5; i++) {
            const float side = i % 2 ? 1.f : -1.f;
            sprig.Ball({0.6f * static_cast<float>(i), 0.32f * side, 0}, {0.42f, 0.2f, 0.12f}, Glaze(Pens::Leaf, 0.1f),
                       Quaternion::Around({0, 0, 1}, 35 * side));
        }
        sprig.Ball({0, 0, 0.3f}, 0.26f, Glaze(Pens::Ember, 0.1f, 0.4f));
        sprig.DrawOn(to, {.foot = {x, 129}, .scale = 8, .tilt = 0});
    }
}

/// A hollow that is empty while foes act.
void Niche(Picture& to, Area area, int seed)
{
    Bed(to, area);
    Stone(to, area, Pens::Slate, 0.2, seed);
}

DRAW("CFRAME")
{
    Chrome(to);
    Niche(to, {14, 142, 56, 45}, 21);
    Niche(to, {73, 129, 116, 58}, 22);
    for (int i = 0; i < 6; i++)
        Niche(to, {Stones.x + i % 3 * 37, Stones.y + i / 3 * 23, 35, 21 + i / 3}, 23 + i);
    Plate(to, 15);
    Things::Crossbow(Pens::Wood, Pens::Iron, true)
        .DrawOn(to, {.foot = {160, 119}, .scale = 5.5f, .tilt = 0, .outline = 16});
    Things::Shield(Pens::Iron, Pens::Red, Glaze(Pens::Straw, 0, 0.5f))
        .DrawOn(to, {.foot = {42, 129}, .scale = 9, .tilt = 0, .outline = 16});
    Things::Sword().DrawOn(to, {.foot = {250, 129}, .scale = 9, .tilt = 0, .outline = 16});
}

/// The hall behind a fight that has no land around it.
DRAW("FCOMBAT")
{
    Stone(to, Screen, Pens::Slate, 0.3, 31);
}

/// The table for the ring of powers: planks, a rim, and a groove for the gems.
void RoundTable(Picture& to)
{
    constexpr double middleX = 71, middleY = 62, ringX = 55, ringY = 46;
    for (int y = LandView.y; y < LandView.Bottom(); y++) {
        for (int x = LandView.x; x < 132; x++) {
            const double far = std::hypot((x - middleX) / ringX, (y - middleY) / ringY);
            if (far > 1.06)
                continue;
            const double grain = Clouds(x / 24.0, y / 1.6, 6) - 0.5;
            const double gap = y % 13 == 10 ? -0.16 : 0;
            const double rim = far > 1.03 ? (x + y < middleX + middleY ? 0.3 : -0.1) : 0;
            const double groove = std::abs(far - 1) < 0.018 ? -0.2 : 0;
            to.Set(x, y, Tone({16, 21}, 0.34 + 0.35 * grain + gap + rim + groove - 0.12 * far, x, y));
        }
    }
}

/// The page for the text about a spell, which is pale with a shadow.
void SpellPage(Picture& to)
{
    constexpr Area page{131, 14, 173, 95};
    Picture paper = to;
    Parchment(paper, page, 0.28, 7);
    for (int y = page.y; y < page.Bottom(); y++) {
        const int left = page.x + Floor(3 * Clouds(y / 6.0, 1, 8));
        const int right = page.Right() - Floor(3 * Clouds(y / 6.0, 2, 9));
        Copy(to, paper, {left, y, right - left, 1});
        to.Set(left, y, Pens::Paper.dark);
        to.Set(right, y, Pens::Ink);
    }
    Fill(to, {page.x + 2, page.Bottom(), page.width - 3, 1}, Pens::Ink);
}

DRAW("CAST")
{
    Chrome(to);
    Stone(to, LandView, Pens::Slate, 0.1, 12);
    Board(to, {3, 110, 314, 3}, 2); // the spell map shows only this strip of the frame
    RoundTable(to);
    SpellPage(to);
    for (int i = 0; i < 5; i++) // stars in the wood, for the spell that looks far
        Clay()
            .Ball({0, 0, 0}, 0.28f, Glaze(Pens::Magic, 0.3f, 0.5f))
            .DrawOn(to, {.foot = {static_cast<float>(60 + 50 * i), 7}, .scale = 7, .tilt = 0, .outline = 16});
    CompassPlate(to);
}

// The panel of a fight's texts
PICTURES("PARCH", {1, 116, 58});
DRAW("PARCH", 0)
{
    Parchment(to, {0, 0, to.width, to.height}, 0.74, 8);
    Outline(to, {0, 0, to.width, to.height}, Pens::Brown);
}

// The card of the compass, once round from the north by the east
PICTURES("COMPASS", {1, 256, 10});
DRAW("COMPASS", 0)
{
    for (int x = 0; x < to.width; x++)
        for (int y = 0; y < to.height; y++)
            to.Set(x, y,
                   Tone(Pens::Paper,
                        0.82 - 0.3 * std::abs(y - 4.5) / 5 + (Clouds(x / 16.0, y / 3.0, 4, 3, 16) - 0.5) * 0.2, x, y));
    constexpr std::string_view winds[] = {"N", "NE", "E", "SE", "S", "SW", "W", "NW"};
    for (int i = 0; i < 32; i++) {
        const int x = (15 + 8 * i) % 256;
        if (i % 4 == 0) // the window shows 31 pixels, and north stands in their middle
            Write(to, x - TextWidth(winds[i / 4]) / 2, 1, winds[i / 4], i % 8 == 0 ? Pens::RedInk : Pens::Shadow);
        else
            Fill(to, {x, 7, 1, i % 2 == 0 ? 3 : 2}, Pens::Brown);
    }
}

// Where the party stands on the overhead map: sixteen headings, to the left from north.
// A slim dart is bright at its point
PICTURES("MAPICONS", {16, 17, 15});
DRAW("MAPICONS", 0, 15)
{
    constexpr double point = 6.6, tail = -6, halfWidth = 3.6, notch = 2.4;
    const double angle = number * std::numbers::pi / 8;
    const auto ahead = [&](double x, double y) { return -y * std::cos(angle) - x * std::sin(angle); };
    const auto isInside = [&](double x, double y) {
        const double aside = std::abs(x * std::cos(angle) - y * std::sin(angle)) / halfWidth;
        return aside < (point - ahead(x, y)) / (point - tail) && ahead(x, y) > tail + notch * (1 - aside);
    };
    const auto share = [&](int column, int row) {
        int inside = 0;
        for (int i = 0; i < 64; i++)
            inside += isInside((column - 8 + (i % 8 - 3.5) / 8) / 1.2, row - 7 + (i / 8 - 3.5) / 8);
        return inside / 64.0;
    };
    for (int y = 0; y < to.height; y++)
        for (int x = 0; x < to.width; x++)
            if (share(x, y) > 0.45)
                to.Set(x, y, Pens::Ember.At(std::clamp(static_cast<int>(5 + 0.5 * ahead((x - 8) / 1.2, y - 7)), 1, 7)));
            else if (std::max({share(x - 1, y), share(x + 1, y), share(x, y - 1), share(x, y + 1)}) > 0.45)
                to.Set(x, y, Pens::Outline);
}

// Spells that go on: a slot in the frame for their signs, held by brass at its ends
PICTURES("CAST", {1, 64, 9});
DRAW("CAST", 0)
{
    const Area slot{0, 0, to.width, to.height};
    Stone(to, slot, {176, 178}, 0.3, 2, 0.6);
    Bevel(to, slot, {16, 21}, true);
    for (const int x : {0, to.width - 2})
        for (int y = 0; y < to.height; y++)
            Fill(to, {x, y, 2, 1}, Pens::Straw.At(y == 0 ? 7 : y == to.height - 1 ? 1 : x == 0 ? 5 : 3));
}

} // namespace

} // namespace Quillmere::Sample
