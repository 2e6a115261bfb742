/*
 * Checks turns, directions, affine places and rectangles against values worked out by hand, or by
 * undoing a step and comparing with the start. The axes are x to the right, y up and z ahead. Most
 * vectors go through ExpectNear, because float arithmetic seldom comes back exactly.
 */
#include "engine/base/Geometry.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

// The distance must stay below the tolerance, so a result that is not a number fails too.
static void ExpectNear(Vec3 a, Vec3 b, float by = 1e-4f)
{
    EXPECT_LT(Length(a - b), by) << fmt::format("({}, {}, {}) is not ({}, {}, {})", a.x, a.y, a.z, b.x, b.y, b.z);
}

TEST(Geometry, AnglesTurnByZThenXThenY)
{
    ExpectNear(Quaternion::FromDegrees({0, 90, 0}) * Vec3{0, 0, 1}, {1, 0, 0});  // right, as seen from above
    ExpectNear(Quaternion::FromDegrees({90, 0, 0}) * Vec3{0, 0, 1}, {0, -1, 0}); // down
    ExpectNear(Quaternion::FromDegrees({0, 0, 90}) * Vec3{1, 0, 0}, {0, 1, 0});
    // The right hand: up by z, ahead by x, then to the right by y.
    ExpectNear(Quaternion::FromDegrees({90, 90, 90}) * Vec3{1, 0, 0}, {1, 0, 0});
}

TEST(Geometry, AnglesComeBackFromATurn)
{
    // At 90 and 270 degrees about x, the turns by y and z share one axis and cannot be told apart.
    // The cases there have z at 0, the split that is expected back.
    for (const Vec3 angles : {Vec3{10, 20, 30}, Vec3{350, 200, 90}, Vec3{0, 270, 0}, Vec3{90, 40, 0}, Vec3{270, 40, 0}})
        ExpectNear(Quaternion::FromDegrees(angles).Degrees(), angles, 0.1f);
}

TEST(Geometry, EdgesOfTurns)
{
    // Adding 360 to so small a negative angle rounds to exactly 360 in float, which lies outside
    // the range.
    EXPECT_LT(Quaternion::FromDegrees({0, -0.00001f, 0}).Degrees().y, 360);
    EXPECT_EQ(Quaternion::Looking({}), Quaternion()); // at the place where one stands
}

TEST(Geometry, LookingTurnsAheadToTheTarget)
{
    // Straight up and straight down are the hard cases, where the direction runs along the upward
    // axis.
    for (const Vec3 target :
         {Vec3{0, 0, 1}, Vec3{0, 0, -1}, Vec3{1, 0, 0}, Vec3{0.48f, 0.6f, -0.64f}, Vec3{0, 1, 0}, Vec3{0, -1, 0}}) {
        const Quaternion turn = Quaternion::Looking(target * 5);
        ExpectNear(turn * Vec3{0, 0, 1}, target);
        ExpectNear(turn * (turn.Inverse() * Vec3{1, 2, 3}), {1, 2, 3});
    }
    ExpectNear(Quaternion::Looking({1, 0, 0}) * Vec3{0, 1, 0}, {0, 1, 0}); // the head stays up
}

TEST(Geometry, MirroredAndTurnedPlacesComeBack)
{
    // At 41000 neighbouring floats lie about 0.004 apart, hence the wider tolerance of 0.01. The
    // scale of -2 mirrors x.
    const Affine parent = Affine::Of({41000, 3, -7}, Quaternion::FromDegrees({0, 30, 0}), {-2, 1, 1});
    const Affine child = Affine::Of({1, 2, 3}, Quaternion::FromDegrees({15, 0, 0}), {1, 1, 4});
    const Affine both = parent * child;
    ExpectNear(both.Point({5, 6, 7}), parent.Point(child.Point({5, 6, 7})), 0.01f);
    ExpectNear(both.Inverse().Point(both.Point({5, 6, 7})), {5, 6, 7}, 0.01f);
    // A scale of zero cannot be undone; the inverse then gives the origin.
    EXPECT_EQ(Affine::Of({1, 2, 3}, {}, {0, 1, 1}).Inverse().Point({9, 9, 9}), Vec3{});
}

TEST(Geometry, RectanglesThatDoNotMeetShareNothing)
{
    const Rect a{0, 0, 10, 10};
    // x runs from 5 to 10 and y from 0 to 5, so the part above the first rectangle is cut away.
    EXPECT_EQ(a.Intersect({5, -5, 10, 10}), (Rect{5, 0, 5, 5}));
    // A plain subtraction would give 10 - 20 = -10 here.
    EXPECT_EQ(a.Intersect({20, 5, 10, 10}).width, 0);
    EXPECT_TRUE(a.Contains({0, 0}));
    // The left edge belongs to the rectangle, the right one does not.
    EXPECT_FALSE(a.Contains({10, 0}));
}
