/*
 * Follows the shape of a turning page from flat to landed, for a spine on either side.
 * TurningPage::At is given a progress from 0 to 1, and the tests compare its columns, light and
 * shadow with plain geometry.
 */
#include "game/cutscenes/book/TurningPage.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

static constexpr Rect Page{100, 0, 400, 300};

TEST(TurningPage, BeginsFlatAndLandsOnTheOtherSide)
{
    for (const bool isSpineLeft : {true, false}) {
        // The width carries a sign, so one formula serves both sides. With the spine at 100, the
        // free edge starts at 100 + 400 = 500 and lands at 100 - 400 = -300; with the spine at 500
        // it goes from 100 to 900.
        const float spine = isSpineLeft ? 100.f : 500.f, width = isSpineLeft ? 400.f : -400.f;
        const TurningPage flat = TurningPage::At(0, Page, isSpineLeft, 6),
                          landed = TurningPage::At(1, Page, isSpineLeft, 6);
        for (std::size_t i = 0; i < flat.Columns.size(); i++) {
            const auto& before = flat.Columns[i];
            const auto& after = landed.Columns[i];
            EXPECT_NEAR(before.X, spine + width * before.Along, 0.1);
            EXPECT_NEAR(after.X, spine - width * after.Along, 0.1);
            EXPECT_NEAR(before.Top, 0, 0.1);
            EXPECT_NEAR(after.Top, 6, 0.1) << "the other page lies lower";
            EXPECT_NEAR(after.Bottom, 306, 0.1);
            EXPECT_FALSE(before.IsBack);
            // The first column lies on the spine and does not go over, so it alone still shows its
            // front.
            EXPECT_EQ(after.IsBack, i > 0);
            EXPECT_NEAR(after.Light, 1, 0.01);
        }
        EXPECT_EQ(flat.Shadow.Dark, 0);
    }
}

TEST(TurningPage, LiftsItsFreeEdgeFirst)
{
    const TurningPage page = TurningPage::At(0.3f, Page, true, 0);
    EXPECT_GT(page.Columns.back().Landed, page.Columns[1].Landed + 0.3f);
    EXPECT_LT(page.Columns.back().Top, 0) << "what is nearer to the eye is larger";
    EXPECT_GT(page.Shadow.Dark, 0);
}

TEST(TurningPage, ItsShadowFadesSlowly)
{
    constexpr int frames = 33;
    float before = 0;
    for (int i = 1; i <= frames; i++) {
        // The shadow may change by 0.15 at most between neighbouring frames, counted from none at
        // the start, so that it does not flash.
        const float dark = TurningPage::At(static_cast<float>(i) / frames, Page, true, 0).Shadow.Dark;
        EXPECT_NEAR(dark, before, 0.15f) << i;
        before = dark;
    }
}
