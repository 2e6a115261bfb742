/*
 * Checks the ground math in whole numbers: whether a point lies in a region, how high the region
 * is there, and which region of a turned and scaled model lies under a point. One sloped square
 * serves the first three tests, so their results can be worked out from it. The last test pins the
 * turning and distance helpers by themselves.
 */
#include "game/records/world/ProximityMath.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::ProximityMath;

namespace {

/// A square from -100 to 100 that rises by 1 in 4 to the right, from 50 at its left edge on.
GidRegion Ramp()
{
    return {.BaseElevation = 50,
            .SlopeShift = 16,
            .Subedges = {{127, 0, 100, 0}, {-127, 0, -100, 0}, {0, 127, 0, 100}, {0, -127, 0, -100}},
            .Slope = GidSlopePlane{-64, 0, -100, 0}};
}

TEST(ProximityMath, ARegionEndsAtItsEdges)
{
    const GidRegion region = Ramp();
    EXPECT_TRUE(RegionContains(region, 100, -100)); // on its corner
    EXPECT_FALSE(RegionContains(region, 101, 0));
    EXPECT_FALSE(RegionContains(region, 0, -101));
    EXPECT_TRUE(RegionContains(region, 65536, 0)); // far away it begins anew
    EXPECT_FALSE(RegionContains({}, 0, 0));
}

TEST(ProximityMath, ASlopeRisesFromItsAnchor)
{
    GidRegion region = Ramp();
    EXPECT_EQ(RegionHeight(region, -100, 7), 50);
    // This is 200 to the right of the anchor at -100, so a rise of 1 in 4 adds 50 to the base of
    // 50.
    EXPECT_EQ(RegionHeight(region, 100, 7), 100);
    region.Slope.reset();
    EXPECT_EQ(RegionHeight(region, 100, 7), 50);
}

TEST(ProximityMath, AModelIsFoundWhereItIsTurnedTo)
{
    ZoneTableEntry model{.Dat = {.VertexScale = 2}, .Gid = {.XRadius = 100, .YRadius = 20, .Regions = {Ramp()}}};
    // The scale of 2 makes the model four times as large: 399 and 80 come down to 99 and 20, just
    // within the radii of 100 and 20.
    EXPECT_EQ(RegionAt(model, 0, 399, 80), &model.Gid.Regions[0]);
    EXPECT_EQ(RegionAt(model, 0, 80, 399), nullptr);
    EXPECT_EQ(RegionAt(model, 0x4000, 80, 399), &model.Gid.Regions[0]);
    EXPECT_EQ(RegionAt(model, 0x4000, 399, 80), nullptr);

    model.Gid.Regions[0].Subedges.clear();
    EXPECT_EQ(RegionAt(model, 0, 0, 0), nullptr);
    model.Gid.Flags = 1; // the box is enough
    EXPECT_EQ(RegionAt(model, 0, 0, 0), &model.Gid.Regions[0]);
}

TEST(ProximityMath, TurnsAndDistances)
{
    EXPECT_EQ(Rotate(16384, 0, 0x4000), std::pair(0, 16384));
    EXPECT_EQ(Rotate(5, -7, 0), std::pair(5, -7));
    EXPECT_EQ(Rotate(100, 0, -0x4000), std::pair(0, -100));
    EXPECT_EQ(OctagonalDistance(3, 8), 9);
    EXPECT_EQ(OctagonalDistance(-8, 3), 9);
}

} // namespace
