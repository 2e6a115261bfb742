/*
 * Bakes tiles out of made-up pictures and compares the pixels that come back. Slope supplies
 * pictures whose grey can be worked out from row and column, so that levelling, wrapping and
 * orientation show in the numbers. Chance enters through the Random that is passed in, so a fixed
 * seed makes a result repeatable.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Random.hpp"
#include "game/assets/ScxTileBaker.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
using ScxTileBaker::Bake;

/// Each row of the picture is a grey of its own, brighter from left to right.
std::vector<Rgba> Slope(float down, float across)
{
    std::vector<Rgba> picture;
    for (int y = 0; y < ScxTileBaker::ScxHeight; y++) {
        for (int x = 0; x < ScxTileBaker::ScxWidth; x++) {
            const float grey = static_cast<float>(y) * down + static_cast<float>(x) * across;
            picture.push_back({grey, grey, grey, 1});
        }
    }
    return picture;
}
} // namespace

TEST(ScxTileBaker, LevelsTheRowsAndWrapsThemAround)
{
    Random random(42);
    // Rows 100 to 110 hold the greys 100 to 110, whose mean is 105, and the levelled tile is that
    // one grey throughout.
    const auto level = Bake(Slope(1.f / 255, 0), {0, 100, 16, 11}, 0, random);
    EXPECT_EQ(level->Pixels().pixels, std::vector(16 * 16, Pixel{105, 105, 105, 255}));
    EXPECT_EQ(level->Kind().tiling, Tiling::Repeat);

    const auto wrapped = Bake(Slope(0, 1.f / 255), {100, 0, 16, 16}, 0, random);
    const auto& pixels = wrapped->Pixels().pixels;
    for (std::size_t row = 0; row < 16; row++) {
        std::vector<int> greys;
        for (std::size_t x = 0; x < 16; x++) {
            greys.push_back(pixels[row * 16 + x].r);
            // Wherever a row starts, it runs through the 16 greys 100 to 115 and begins again:
            // after a start at 110, x = 5 gives 115 and x = 6 gives 100.
            EXPECT_EQ(greys[x], 100 + (greys[0] - 100 + static_cast<int>(x)) % 16);
        }
    }
}

TEST(ScxTileBaker, StandsUpright)
{
    auto picture = Slope(0, 0);
    for (std::size_t x = 0; x < 8; x++) // a spot in each row of the upper half
        picture[x * ScxTileBaker::ScxWidth + x] = White;
    Random random(42);
    const auto pixels = Bake(picture, {0, 0, 16, 16}, 0, random)->Pixels().pixels;
    const auto isWhite = [](Pixel pixel) { return pixel.r > 200; };
    EXPECT_EQ(std::count_if(pixels.begin(), pixels.begin() + 5 * 16, isWhite), 0); // the bottom rows
    EXPECT_GE(std::count_if(pixels.end() - 5 * 16, pixels.end(), isWhite), 5);
}

TEST(ScxTileBaker, TheSameSeedGivesTheSameTile)
{
    const auto bake = [](std::uint64_t seed) {
        // Each call needs a fresh Random, or the second bake would go on from where the first left
        // the dice.
        Random random(seed);
        return Bake(Slope(0.002f, 0.001f), {10, 10, 32, 20}, 0.1f, random)->Pixels().pixels;
    };
    EXPECT_EQ(bake(42), bake(42));
    EXPECT_NE(bake(42), bake(43));
}

TEST(ScxTileBaker, SaysWhatIsMissing)
{
    const LogLines log;
    EXPECT_TRUE(ScxTileBaker::LoadPixels(Assets(), "Z01L.SCX", "Z01.PAL").empty());
    EXPECT_EQ(log.Text(), "Warning: ScxTileBaker: Z01L.SCX / Z01.PAL not available.");
    Random random(42);
    EXPECT_THROW(Bake(Slope(0, 0), {300, 0, 21, 10}, 0, random), Errors::ArgumentOutOfRange);
}
