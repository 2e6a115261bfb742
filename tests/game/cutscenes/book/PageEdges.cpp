/*
 * Builds a page of 7 by 3 pixels with black beyond its torn right side, and checks where PageEdges
 * finds the edge and which pixels it makes transparent.
 */
#include "game/cutscenes/book/PageEdges.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(PageEdges, OnlyWhatLiesBeyondTheTearIsOpened)
{
    constexpr std::string_view rows = "ppppp.." // the bottom one
                                      "pp.pppp"
                                      "ppp....";
    Image image{7, 3, {}};
    for (const char spot : rows)
        image.pixels.push_back(spot == 'p' ? Pixel{220, 200, 160, 255} : Pixel{0, 0, 0, 255});
    const auto page = std::make_shared<Texture>("page", std::move(image));

    PageEdges edges;
    const PageEdge edge = edges.EdgeOf(page);
    ASSERT_TRUE(edge);
    // Pixels are stored from the bottom row up but edges from the top down. The stored last row
    // has three page pixels of seven, so 3/7 comes first; the middle row reaches the right side,
    // so it gives 1 in spite of its hole.
    EXPECT_EQ(*edge, (std::vector<float>{3 / 7.f, 1, 5 / 7.f})) << "the top row first";

    std::string seen;
    for (const Pixel& pixel : edges.WithTearsOpen(page)->Pixels().pixels)
        seen += pixel.a == 0 ? ' ' : pixel.r == 0 ? '.' : 'p';
    // The black spot inside the middle row stays opaque, because page follows to its right.
    EXPECT_EQ(seen, "ppppp  "
                    "pp.pppp"
                    "ppp    ");
    // Asking twice must give the same texture, not a new copy each time.
    EXPECT_EQ(edges.WithTearsOpen(page), edges.WithTearsOpen(page));
    EXPECT_EQ(edges.EdgeOf(page), edge);
}
