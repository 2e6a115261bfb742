/*
 * Builds each kind of shape as triangles and compares the area they cover with the one geometry
 * gives. A case adds its shape to an empty Shape, Covered sums up the triangles, and the sum must
 * come close to the expected number.
 */
#include "engine/ui/drawing/Shapes.hpp"

#include <gtest/gtest.h>

#include <numbers>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {
constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255};
constexpr float Pi = std::numbers::pi_v<float>;

/// How many pixels a shape covers, where the soft edge counts by its share. Of one colour only, if it is given.
float Covered(const Shape& shape)
{
    float sum = 0;
    for (std::size_t i = 0; i < shape.indices.size(); i += 3) {
        const auto& a = shape.corners[shape.indices[i]];
        const auto& b = shape.corners[shape.indices[i + 1]];
        const auto& c = shape.corners[shape.indices[i + 2]];
        const Vec2 ab = b.place - a.place, ac = c.place - a.place;
        // Colour runs evenly between the corners, so the mean alpha times the area is just what
        // the triangle covers. In a soft edge, the triangle with alphas 255, 255, 0 counts two
        // thirds and its partner with 255, 0, 0 one third, together half the strip.
        const auto alpha = static_cast<float>(a.color.a + b.color.a + c.color.a) / (3 * 255);
        // Half the cross product is the area; without abs, triangles that turn the other way would
        // cancel out the rest.
        sum += std::abs(ab.x * ac.y - ab.y * ac.x) / 2 * alpha;
    }
    return sum;
}

struct Case {
    const char* what;
    std::function<void(Shape&)> add;
    float covers;
};
} // namespace

/// Too much means that something overlaps and shines through itself, too little means a gap.
TEST(Shapes, CoverTheirAreaOnce)
{
    const Vec2 corner[] = {{0, 0}, {40, 0}, {40, 30}};
    const Vec2 square[] = {{0, 0}, {40, 0}, {40, 40}, {0, 40}};
    std::vector<Vec2> circle;
    for (int i = 0; i < 64; i++)
        circle.push_back(Vec2{std::cos(static_cast<float>(i) * Pi / 32), std::sin(static_cast<float>(i) * Pi / 32)} *
                         50);
    // A corner of radius r loses (1 - Pi / 4) * r * r, so four of radius 10 lose (4 - Pi) * 100.
    // Inside a border of 4 the radius is 6, hence the 36 below.
    const Radii round{Vec2{10, 10}, {10, 10}, {10, 10}, {10, 10}};
    const Rect box{5, 5, 60, 40};

    // At the "corner" the two legs of 40 * 8 and 30 * 8 overlap in a square of 4 * 4, which counts
    // once, and a quarter disc of radius 4, Pi * 4, fills the outside. The "thin line" covers 40
    // and not 4, as if it were a whole pixel wide.
    const Case cases[] = {
        {"box", [&](Shape& s) { AddBox(s, box, {}, Red); }, 2400},
        {"rounded box", [&](Shape& s) { AddBox(s, box, round, Red); }, 2400 - (4 - Pi) * 100},
        {"ellipse", [&](Shape& s) { AddBox(s, box, Radii{Vec2{30, 20}, {30, 20}, {30, 20}, {30, 20}}, Red); },
         Pi * 600},
        {"border", [&](Shape& s) { AddBorder(s, box, {4, 4, 4, 4}, {}, {Red, Red, Red, Red}); }, 2400 - 52 * 32},
        {"bevel", [&](Shape& s) { AddBorder(s, box, {4, 5, 4, 5}, {}, {Red, Red, Blue, Blue}); }, 2400 - 52 * 30},
        {"one side", [&](Shape& s) { AddBorder(s, box, {0, 0, 0, 5}, {}, {Red, Red, Red, Red}); }, 300},
        {"rounded border", [&](Shape& s) { AddBorder(s, box, {4, 4, 4, 4}, round, {Red, Red, Red, Red}); },
         2400 - (4 - Pi) * 100 - (52 * 32 - (4 - Pi) * 36)},
        {"triangle", [&](Shape& s) { AddPolygon(s, corner, Red); }, 600},
        {"the same triangle, drawn backwards",
         [&](Shape& s) { AddPolygon(s, std::vector(std::rbegin(corner), std::rend(corner)), Red); }, 600},
        {"line", [&](Shape& s) { AddStroke(s, std::span(corner, 2), false, 4, Cap::Butt, Red); }, 160},
        {"thin line", [&](Shape& s) { AddStroke(s, std::span(corner, 2), false, 0.1f, Cap::Butt, Red); }, 40},
        {"round ends", [&](Shape& s) { AddStroke(s, std::span(corner, 2), false, 8, Cap::Round, Red); }, 320 + Pi * 16},
        {"corner", [&](Shape& s) { AddStroke(s, corner, false, 8, Cap::Butt, Red); }, 560 - 16 + Pi * 4},
        {"closed", [&](Shape& s) { AddStroke(s, square, true, 8, Cap::Butt, Red); }, 1280 - 4 * (16 - Pi * 4)},
        {"ring", [&](Shape& s) { AddStroke(s, circle, true, 8, Cap::Butt, Red); }, 2 * Pi * 50 * 8},
        {"dot", [&](Shape& s) { AddStroke(s, std::span(corner, 1), false, 8, Cap::Round, Red); }, Pi * 16},
        {"nothing", [&](Shape& s) { AddStroke(s, std::span(corner, 1), false, 8, Cap::Butt, Red); }, 0},
    };
    for (const Case& c : cases) {
        Shape shape;
        c.add(shape);
        // One percent allows for arcs made of straight pieces; the half pixel leaves some room
        // where nothing is expected.
        EXPECT_NEAR(Covered(shape), c.covers, 0.01f * c.covers + 0.5f) << c.what;
    }
}
