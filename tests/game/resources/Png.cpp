/*
 * Checks writing and reading of PNG pictures: what the encoder writes must come back unchanged
 * through the indexed reader and also open in the general decoder. For the reader, files are also
 * put together by hand: Parts holds raw pieces with readable defaults, Chunk frames a piece, and
 * File packs the rows and joins everything. A refused case differs from the defaults in one piece,
 * so the refusal has one cause.
 */
#include "engine/base/Errors.hpp"
#include "engine/graphics/Image.hpp"
#include "game/resources/IndexedPng.hpp"
#include "game/resources/PngEncoder.hpp"
#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>
#include <zlib.h>

using namespace Quillmere;

namespace {
// Pen 0 comes first, since 0 * 0 / 50 % 7 is 0. Alpha covers pens 0 and 1; the pens behind its end
// count as opaque.
IndexedImage Draw()
{
    IndexedImage image{.Width = 40, .Height = 30, .Indices = Data(1200), .Palette = std::vector<Color>(7)};
    for (std::size_t i = 0; i < image.Indices.size(); i++)
        image.Indices[i] = static_cast<std::byte>(i * i / 50 % 7);
    for (std::uint8_t pen = 0; pen < 7; pen++)
        image.Palette[pen] = Color::FromRgb(pen, 100, 255);
    image.Alpha = Bytes({0, 128});
    return image;
}

/// A chunk without a valid check sum: readers don't look at it.
Data Chunk(std::string_view type, const Data& data)
{
    Data chunk = Bytes({0, 0, static_cast<int>(data.size() >> 8), static_cast<int>(data.size() & 255)});
    for (const Data& part : {Bytes(type), data, Bytes({1, 2, 3, 4})})
        chunk.insert(chunk.end(), part.begin(), part.end());
    return chunk;
}

struct Parts {
    // Width 3, height 5, eight bits a pixel, colour type 3 (with a palette), then compression,
    // filter and interlacing. The cases below overwrite these bytes by position.
    Data header = Bytes({0, 0, 0, 3, 0, 0, 0, 5, 8, 3, 0, 0, 0});
    Data palette = Data(3 * 20);
    Data rows = Bytes({0, 1, 2, 3,   // as they are
                       1, 1, 1, 1,   // added to the left one: 1 2 3
                       2, 1, 0, 0,   // to the one above: 2 2 3
                       3, 1, 1, 1,   // to the mean of both: 2 3 4
                       4, 1, 1, 1}); // to the nearest of the three: 3 4 5
    Data after;                      // behind the last chunk
};

Data File(const Parts& parts)
{
    Data packed(1000);
    // compress reads the room from size and puts the packed length there, so the buffer is cut to
    // it afterwards.
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(parts.rows.data()),
             parts.rows.size());
    packed.resize(size);
    packed.back() ^= std::byte{1}; // the check sum of the packed data
    Data file = Bytes("\x89PNG\r\n\x1A\n");
    // No end chunk is written, and the reader must do without one. It must also pass over the
    // empty tEXt chunk.
    for (const Data& part : {Chunk("IHDR", parts.header), Chunk("tEXt", {}), Chunk("PLTE", parts.palette),
                             Chunk("IDAT", packed), parts.after})
        file.insert(file.end(), part.begin(), part.end());
    return file;
}
} // namespace

TEST(Png, IndexedPicturesComeBackAsTheyWere)
{
    const IndexedImage image = Draw();
    const Data png = PngEncoder::Indexed(image);
    EXPECT_EQ(IndexedPng::TryRead(png), image);

    // Other programs read it, too.
    const auto decoded = DecodeImage(png);
    ASSERT_TRUE(decoded);
    // The decoder's pixels begin with the bottom row: 29 * 40 is the top left one, drawn with the
    // clear pen 0, and 39 is the bottom right one, Indices[1199]. There 1199 * 1199 / 50 % 7 gives
    // pen 3, which is opaque.
    EXPECT_EQ(decoded->pixels[29 * 40], (Pixel{0, 100, 255, 0}));
    const auto pen = std::to_integer<std::uint8_t>(image.Indices[1199]);
    EXPECT_EQ(decoded->pixels[39], (Pixel{pen, 100, 255, static_cast<std::uint8_t>(pen == 1 ? 128 : 255)}));
}

TEST(Png, ColouredPicturesAreReadByOthers)
{
    const auto decoded = DecodeImage(PngEncoder::Rgba(2, 1, Bytes({1, 2, 3, 4, 5, 6, 7, 8})));
    ASSERT_TRUE(decoded);
    EXPECT_EQ(decoded->pixels, (std::vector{Pixel{1, 2, 3, 4}, Pixel{5, 6, 7, 8}}));
    EXPECT_THROW(PngEncoder::Rgba(2, 1, Data(7)), Errors::Argument);
}

TEST(Png, WritesOnlyWhatFits)
{
    for (const std::size_t colors : {0, 257}) {
        IndexedImage image = Draw();
        image.Palette.resize(colors);
        EXPECT_THROW(PngEncoder::Indexed(image), Errors::Argument) << colors;
    }
    IndexedImage image = Draw();
    image.Width++;
    EXPECT_THROW(PngEncoder::Indexed(image), Errors::Argument);
}

TEST(Png, UndoesEachFilter)
{
    const auto image = IndexedPng::TryRead(File({}));
    ASSERT_TRUE(image);
    EXPECT_EQ(image->Indices, Bytes({1, 2, 3, 1, 2, 3, 2, 2, 3, 2, 3, 4, 3, 4, 5}));
}

TEST(Png, ReadsNothingButWholePicturesWithAPalette)
{
    // Replaces one header byte. Height is in bytes 4 to 7, high byte first, so 255 at 6 makes
    // 0xFF05, or 65285 rows.
    const auto header = [](std::size_t at, int value) {
        Parts parts;
        parts.header[at] = static_cast<std::byte>(value);
        return parts;
    };
    // The highest pen in the rows is 5, so five colours, 0 to 4, are too few. Seven bytes behind
    // the picture can't even hold a chunk's length and type and are ignored, whereas a chunk that
    // has begun must be whole.
    const struct {
        const char* what;
        Parts parts;
        bool isRead;
    } cases[] = {
        {"as it should be", {}, true},
        {"something behind it", {.after = Bytes("1234567")}, true},
        {"four bits a pixel", header(8, 4), false},
        {"colours without a palette", header(9, 6), false},
        {"interlaced", header(12, 1), false},
        {"no width", header(3, 0), false},
        {"a negative width", header(0, 255), false},
        {"too many pixels", header(1, 255), false},
        {"more pixels than the data can hold", header(6, 255), false},
        {"a row less than it says", header(7, 6), false},
        {"a row more than it says", header(7, 4), false},
        {"a palette of 256 colours", {.palette = Data(768)}, true},
        {"half a colour", {.palette = Data(61)}, false},
        {"no colours", {.palette = {}}, false},
        {"fewer colours than pens", {.palette = Data(3 * 5)}, false},
        {"an unknown filter", {.rows = Bytes({5, 1, 2, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0})}, false},
        {"a chunk that is cut off", {.after = Bytes({0, 0, 0, 9, 'a', 'b', 'c', 'd', 1})}, false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(IndexedPng::TryRead(File(c.parts)).has_value(), c.isRead) << c.what;

    // Even a cut inside the last check sum must be noticed, though its value doesn't matter.
    const Data whole = File({});
    for (std::size_t size = 0; size < whole.size(); size++)
        EXPECT_FALSE(IndexedPng::TryRead(std::span(whole).first(size))) << size;
}
