/*
 * Checks that convex polygons are subtracted, compared and recognised correctly, down to shared
 * edges and repeated corners.
 */
#include "game/world/model/rules/ConvexClip.hpp"

#include <gtest/gtest.h>
#include <numeric>

using namespace Quillmere;
using namespace ConvexClip;

namespace {

Polygon Square(double x, double y, double size)
{
    return {{x, y}, {x + size, y}, {x + size, y + size}, {x, y + size}};
}

TEST(ConvexClip, CutsAHoleInPieces)
{
    const Polygon large = Square(0, 0, 10), small = Square(4, 4, 2);
    // The hole is given in both windings. Either way 100 - 4 = 96 must remain, and as the areas
    // are signed, the pieces have to keep the large square's winding.
    for (const Polygon& hole : {small, Polygon(small.rbegin(), small.rend())}) {
        const auto pieces = Subtract(large, hole);
        EXPECT_EQ(pieces.size(), 4u);
        const double area = std::accumulate(pieces.begin(), pieces.end(), 0.0,
                                            [](double sum, const auto& piece) { return sum + SignedArea(piece); });
        EXPECT_NEAR(area, 96, 1e-9);
    }
    EXPECT_EQ(Subtract(large, Square(10, 0, 5)), (std::vector<Polygon>{large})) << "they only touch";
    EXPECT_TRUE(Subtract(small, large).empty());
    EXPECT_TRUE(Overlaps(Square(0, 0, 1), Square(0.99, 0, 1)));
    // Corner 1,0 lies on a straight edge and does no harm; in the next shape, corner 1,1 points
    // inwards.
    EXPECT_TRUE(IsConvex(Polygon{{0, 0}, {1, 0}, {2, 0}, {2, 2}, {0, 2}}));
    EXPECT_FALSE(IsConvex(Polygon{{0, 0}, {2, 0}, {2, 1}, {1, 1}, {1, 2}, {0, 2}}));
    // The repeated corner makes an edge without length, which must not cut off a piece of its own.
    Polygon doubled = small;
    doubled.push_back(doubled.back());
    EXPECT_EQ(Subtract(large, doubled).size(), 4u);
}

} // namespace
