/*
 * Sends small pictures through encoding, decoding, scaling and cutting, and compares the results
 * pixel by pixel. Hand-made images go into EncodePng, Scaled and PixelsOf, while a JPEG is kept as
 * hex text and turned into bytes before DecodeImage sees it. Input that cannot be decoded must
 * give no image and exactly one log line, which is counted by a log sink set up for that test.
 */
#include "engine/graphics/Image.hpp"

#include "engine/base/Log.hpp"
#include "engine/graphics/PixelsOf.hpp"
#include "engine/graphics/Texture.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

// Two digits make one byte. An odd digit at the end is dropped, and std::stoi throws if a pair
// does not start with a number.
static Data FromHex(std::string_view text)
{
    Data data;
    for (std::size_t i = 0; i + 1 < text.size(); i += 2)
        data.push_back(static_cast<std::byte>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
    return data;
}

/// 8 by 8 pixels of grey: 40 in the upper half, 200 in the lower.
static Data GreyJpeg()
{
    return FromHex("FFD8FFDB004300010101010101010101010101010101010101010101010101010101010101010101"
                   "01010101010101010101010101010101010101010101010101010101010101FFC0000B0800080008"
                   "01011100FFC40014000100000000000000000000000000000007FFC4001810000203000000000000"
                   "00000000000000001A68A8E7FFDA0008010100003F003F5BB9995DF733FFD9");
}

TEST(Image, PngKeepsEveryByteAndTheOrderOfRows)
{
    // The second pixel is fully clear yet has a colour, which must come back too. The rows all
    // differ, so a flipped picture would fail.
    const Image image{
        2, 3, {{1, 2, 3, 255}, {4, 5, 6, 0}, {7, 8, 9, 1}, {0, 0, 0, 0}, {255, 255, 255, 128}, {200, 100, 50, 254}}};
    const auto again = DecodeImage(EncodePng(image));
    ASSERT_TRUE(again);
    EXPECT_EQ(again->width, 2);
    EXPECT_EQ(again->height, 3);
    EXPECT_EQ(again->pixels, image.pixels);
}

TEST(Image, TheFirstRowOfAJpegIsItsLowest)
{
    const auto image = DecodeImage(GreyJpeg());
    ASSERT_TRUE(image);
    EXPECT_EQ(image->width, 8);
    EXPECT_EQ(image->pixels.front(), (Pixel{200, 200, 200, 255}));
    EXPECT_EQ(image->pixels.back(), (Pixel{40, 40, 40, 255}));
}

TEST(Image, WhatDoesNotDecodeIsMissingWithOneLogLine)
{
    const Data png = EncodePng({2, 2, std::vector<Pixel>(4)});
    const Data jpeg = GreyJpeg();
    // Takes its data by value, so png and jpeg stay whole for the other cases.
    const auto with = [](Data data, std::size_t at, std::initializer_list<int> bytes) {
        for (const int b : bytes)
            data[at++] = static_cast<std::byte>(b);
        return data;
    };
    const struct {
        const char* what;
        Data data;
    } cases[] = {
        {"nothing", {}},
        {"no picture", FromHex("474946383961")},
        {"a PNG cut short", Data(png.begin(), png.end() - 20)},
        {"a JPEG cut short", Data(jpeg.begin(), jpeg.end() - 10)},
        {"a PNG with a bit turned", with(png, png.size() - 20, {0x55})},
        {"a JPEG of 16384 by 16384", with(jpeg, 77, {0x40, 0x00, 0x40, 0x00})},
    };
    int lines = 0;
    SetLogSink([&](LogLevel, std::string_view, std::string_view, const std::exception_ptr&) { lines++; });
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        lines = 0;
        EXPECT_FALSE(DecodeImage(c.data));
        EXPECT_EQ(lines, 1);
    }
}

TEST(Image, ScalingTakesTheMeanOfWhatIsCoveredAndLeavesClearPixelsOut)
{
    const Pixel red{200, 0, 0, 255};
    const Pixel blue{0, 0, 100, 255};
    const Pixel clear{0, 255, 0, 0};
    const Image row{4, 1, {red, blue, red, clear}};
    // Red and blue give (200 + 0) / 2 = 100 and (0 + 100) / 2 = 50. Beside a clear pixel red stays
    // 200 and only alpha is halved, 127.5 becoming 128.
    EXPECT_EQ(Scaled(row, 2, 1).pixels, (std::vector<Pixel>{{100, 0, 50, 255}, {200, 0, 0, 128}}));
    EXPECT_EQ(Scaled({2, 1, {red, blue}}, 4, 2).pixels,
              (std::vector<Pixel>{red, red, blue, blue, red, red, blue, blue}));
    EXPECT_EQ(Scaled({}, 2, 1).pixels, std::vector<Pixel>(2));
}

TEST(Image, HalfOfAnOddPictureEndsWithIt)
{
    const auto texture = std::make_shared<Texture>("odd", Image{3, 1, {{1}, {2}, {3}}});
    // Half of 3 pixels is 1.5: the left half gets two, the right half starts at the third and
    // stops at the picture's edge.
    EXPECT_EQ(PixelsOf({.texture = texture, .part = {0, 0, 0.5f, 1}}).pixels, (std::vector<Pixel>{{1}, {2}}));
    EXPECT_EQ(PixelsOf({.texture = texture, .part = {0.5f, 0, 0.5f, 1}}).pixels, (std::vector<Pixel>{{3}}));
}
