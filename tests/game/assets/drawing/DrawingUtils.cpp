/*
 * Checks the arithmetic behind drawing with plain numbers and no surface: how a picture is cut to
 * the clip area and which part of it is then read, how thick borders come out, and how areas are
 * scaled to whole pixels.
 */
#include "game/assets/drawing/DrawingUtils.hpp"

#include "engine/base/Records.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

using enum Orientation;

static void ExpectNear(const Rect& rect, const Rect& expected)
{
    EXPECT_NEAR(rect.x, expected.x, 1e-4);
    EXPECT_NEAR(rect.y, expected.y, 1e-4);
    EXPECT_NEAR(rect.width, expected.width, 1e-4);
    EXPECT_NEAR(rect.height, expected.height, 1e-4);
}

TEST(DrawingUtils, PicturesAreCutToTheClipArea)
{
    const ClipArea screen;
    // Source rectangles are fractions of the picture, with y counted from the bottom and a
    // negative size along a mirrored axis. A picture 100 wide at x = -20 loses a fifth: plain, it
    // is read from 0.2 onwards; mirrored, from 0.8 back to 0.
    const struct {
        const char* what;
        Rect picture;
        ClipArea clip;
        Orientation orientation;
        Rect source, destination;
    } cases[] = {
        {"whole", {10, 20, 100, 50}, screen, Normal, {0, 0, 1, 1}, {10, 20, 100, 50}},
        {"upside down", {10, 20, 100, 50}, screen, Rotated180, {1, 1, -1, -1}, {10, 20, 100, 50}},
        {"on the left", {-20, 0, 100, 50}, screen, Normal, {0.2f, 0, 0.8f, 1}, {0, 0, 80, 50}},
        {"on the left, mirrored", {-20, 0, 100, 50}, screen, FlippedHorizontally, {0.8f, 0, -0.8f, 1}, {0, 0, 80, 50}},
        {"on the right", {50, 0, 100, 50}, {0, 0, 99, 99}, Normal, {0, 0, 0.5f, 1}, {50, 0, 50, 50}},
        {"below", {0, 1150, 100, 100}, screen, Normal, {0, 0.5f, 1, 0.5f}, {0, 1150, 100, 50}},
        {"below, mirrored", {0, 1150, 100, 100}, screen, FlippedVertically, {0, 0.5f, 1, -0.5f}, {0, 1150, 100, 50}},
        {"above, mirrored", {0, -25, 100, 100}, screen, FlippedVertically, {0, 1, 1, -0.75f}, {0, 0, 100, 75}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto rects = DrawingUtils::CalculateRects(c.picture, c.clip, c.orientation);
        ExpectNear(rects.source, c.source);
        ExpectNear(rects.destination, c.destination);
    }
    EXPECT_LE(DrawingUtils::CalculateRects({1600, 0, 100, 50}, screen, Normal).destination.width, 0);
}

TEST(DrawingUtils, BordersAreAsThickAsAnOldPixel)
{
    using Borders = DrawingUtils::BorderRects;
    // At full scale a border is 5 wide and 6 high, as 1600 / 320 = 5 and 1200 / 200 = 6.
    EXPECT_EQ(DrawingUtils::GetBorderRects({0, 0, 320, 200}, {1, 1}),
              (Borders{{0, 0, 320, 6}, {0, 194, 320, 6}, {0, 0, 5, 200}, {315, 0, 5, 200}}));
    EXPECT_EQ(DrawingUtils::GetBorderRects({0, 0, 320, 200}, {0.5f, 0.5f}),
              (Borders{{0, 0, 160, 3}, {0, 97, 160, 3}, {0, 0, 2, 100}, {158, 0, 2, 100}}));
    // 5 * 0.1 is half a pixel, yet a border keeps at least one.
    EXPECT_EQ(DrawingUtils::GetBorderRects({10, 10, 10, 10}, {0.1f, 0.1f}),
              (Borders{{1, 1, 1, 1}, {1, 1, 1, 1}, {1, 1, 1, 1}, {1, 1, 1, 1}}));
}

TEST(DrawingUtils, ScaledAreasCoverWhatTheyTouch)
{
    // The scaled area runs from 1.2 to 2.4 and so touches pixels 1 and 2.
    EXPECT_EQ(AreaExtensions::Scale({1, 1, 1, 1}, {1.2f, 1.2f}), (Area{1, 1, 2, 2}));
    EXPECT_EQ(AreaExtensions::Scale({0, 0, 1600, 1200}, {0.25f, 0.25f}), (Area{0, 0, 400, 300}));
    // The float nearest to 1.2 is a little larger, so the product lies just above 1920 and plain
    // rounding up would give 1921.
    EXPECT_EQ(AreaExtensions::Scale({0, 0, 1600, 5}, {1920 / 1600.f, 1}), (Area{0, 0, 1920, 5})) << "not a pixel more";
    EXPECT_EQ(AreaExtensions::InverseY({0, 10, 5, 20}, 100), 70);
}

} // namespace Quillmere
