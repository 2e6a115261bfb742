/*
 * Checks pictures from the file to their size on the screen: sets, full screens, cursors and the
 * helpers that stretch or flip them. Most tests draw a small picture, encode it with the sample
 * writer, read it back and compare every pixel. The pixels themselves are never stretched; only
 * the width and height are, by 5 and 6 for game pictures and by 2 and 960 / 350 for the book.
 * Damaged files are written by hand or spoiled after encoding, and their exact messages are
 * compared.
 */
#include "sample/writer/Pictures.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Random.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/BitmapExtractor.hpp"
#include "game/resources/ImageTransforms.hpp"
#include "game/resources/ScreenExtractor.hpp"
#include "game/resources/screens/CursorExtractor.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using Sample::SetPacking;

namespace {
// Pens come in runs of three, which gives the packers something to do, and each row is shifted by
// 7, so that a wrong row length shows. With 16 pens every value fits into four bits.
Sample::Picture Draw(int width, int height, int pens = 256)
{
    Sample::Picture picture(width, height);
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++)
            picture.Set(x, y, static_cast<Sample::Pen>((x / 3 + y * 7) % pens));
    }
    return picture;
}

// Compares the stored pixels, not the stretched size. A picture kept by columns has pixel (1, 0)
// of a 3 by 2 picture at 1 * 2 + 0 = 2, not at 1. A failed assertion leaves only this helper; the
// calling test goes on.
void ExpectPixels(const ImageResource& image, const Sample::Picture& old, bool byColumns = false)
{
    ASSERT_EQ(std::pair(image.Columns(), image.Rows()), std::pair(old.width, old.height));
    for (int y = 0; y < old.height; y++) {
        for (int x = 0; x < old.width; x++)
            ASSERT_EQ(std::to_integer<int>(image.BitMapData.at(
                          static_cast<std::size_t>(byColumns ? x * old.height + y : y * old.width + x))),
                      old.At(x, y))
                << x << ", " << y;
    }
}

/// An old picture whose pixels are drawn 5 wide and 6 high.
void ExpectScaled(const BmImage& image, const Sample::Picture& old)
{
    EXPECT_EQ(std::pair(image.Width, image.Height), std::pair(5 * old.width, 6 * old.height));
    // The picture's own flag says how its pixels lie, so the test needn't know which ones were
    // written by columns.
    ExpectPixels(image, old, image.Has(ImageFlags::ReversedRowColumn));
}

// Runs an extractor under the file name "X", which is why that name turns up in the expected
// messages.
template <class Extract>
std::string ErrorOf(Extract extract, const Data& file)
{
    Stream stream(file);
    try {
        extract("X", stream);
    } catch (const Error& error) {
        return error.what();
    }
    return "no error";
}
} // namespace

TEST(AspectCorrection, ScalesPicturesOfTheBook)
{
    // Heights are multiplied by 960 / 350 and rounded to the nearest: 2 gives 5.49 and so 5, 200
    // gives 548.57 and so 549.
    for (const auto& [old, scaled] : {std::pair(0, 0), {1, 3}, {2, 5}, {7, 19}, {100, 274}, {200, 549}, {350, 960}}) {
        ImageResource image{.Width = 3, .Height = old};
        AspectCorrection::CorrectEga(image);
        EXPECT_EQ(std::pair(image.Width, image.Height), std::pair(6, scaled));
        // Columns and rows still describe the stored pixels after the size has been corrected.
        EXPECT_EQ(std::pair(image.Columns(), image.Rows()), std::pair(3, old));
    }
}

TEST(BitmapExtractor, ReadsSetsAsTheyWereWritten)
{
    // The set mixes a plain picture, one packed by itself, one stored by columns and one of a
    // single pixel, so an error in one of them shifts those behind it.
    const std::vector<Sample::SetPicture> pictures = {{Draw(16, 10)},
                                                      {.picture = Draw(31, 7), .packed = true},
                                                      {.picture = Draw(3, 2), .byColumns = true},
                                                      {Draw(1, 1)}};
    for (const SetPacking packing : {SetPacking::Block, SetPacking::Lzss, SetPacking::Rle, SetPacking::None}) {
        SCOPED_TRACE(static_cast<int>(packing));
        Stream stream(Sample::EncodeImageSet(pictures, packing));
        const ImageSet set = BitmapExtractor::Extract("FOO.BMX", stream);
        EXPECT_EQ(set.Id, "FOO.BMX");
        ASSERT_EQ(set.Images.size(), pictures.size());
        for (std::size_t i = 0; i < pictures.size(); i++)
            ExpectScaled(set.Images[i], pictures[i].picture);
        EXPECT_EQ(set.Images[2].Id, "FOO.BMX[2]");
        EXPECT_EQ(set.Images[0].ScaleX, 0.05);
        EXPECT_EQ(set.Images[0].ScaleY, 0.05);
        // The set hands out its own picture, not a copy.
        EXPECT_EQ(&set.GetSubResource(3), &set.Images[3]);
        EXPECT_THROW(set.GetSubResource(4), Errors::IndexOutOfRange);
        EXPECT_THROW(set.GetSubResource(-1), Errors::IndexOutOfRange);
    }
}

/// The word for the packed size holds its lower half only.
TEST(BitmapExtractor, ReadsSetsOfAnySize)
{
    // The seed is fixed, so that a failure can be repeated.
    Random random(7);
    // Three pictures of 40000 bytes make 120000, more than 16 bits can count. Noise hardly packs,
    // so the packed size is too large for its word as well.
    std::vector<Sample::SetPicture> pictures(3, {Sample::Picture(200, 200)});
    for (Sample::SetPicture& noise : pictures)
        std::ranges::generate(noise.picture.pens, [&] { return static_cast<Sample::Pen>(random.Next(256)); });
    for (const SetPacking packing : {SetPacking::Lzss, SetPacking::Rle}) {
        Stream stream(Sample::EncodeImageSet(pictures, packing));
        // The last picture lies beyond the first 65536 bytes, so it comes out right only if the
        // reader doesn't trust the word.
        ExpectScaled(BitmapExtractor::Extract("FOO.BMX", stream).Images.at(2), pictures[2].picture);
    }
}

TEST(BitmapExtractor, APictureThatCantBeReadCostsNoOther)
{
    constexpr int heads = 12, head = 8, size = 4; // an editor has filled its width and height with blanks
    const LogLines log;
    const std::vector<Sample::SetPicture> pictures(3, {Draw(16, 10)});
    Data file = Sample::EncodeImageSet(pictures);
    // This is the width and height of picture 1. Two blanks read as one number are 0x2020, or
    // 8224. Its size of 160 bytes stays right, so the picture behind it can still be found.
    std::fill_n(file.begin() + heads + head + size, 4, std::byte{' '});
    Stream stream = Stream::Over(file);
    const ImageSet set = BitmapExtractor::Extract("FOO.BMX", stream);
    ExpectScaled(set.Images.at(0), pictures[0].picture);
    ExpectScaled(set.Images.at(2), pictures[2].picture);
    // The unreadable picture keeps an empty place, so that the numbers of the others don't shift.
    EXPECT_TRUE(set.Images[1].BitMapData.empty());
    EXPECT_EQ(set.Images[1].Width, 0);
    EXPECT_EQ(log.Text(),
              "Information Copy: FOO.BMX is read without picture 1: Image 1 has a size of 160 bytes but should be "
              "8224 * 8224 = 67634176 bytes.");
}

TEST(BitmapExtractor, ReadsSetsOfSixteenPens)
{
    const std::vector<Sample::Picture> pictures = {Draw(5, 3, 16), Draw(4, 4, 16)}; // the first ends in half a byte
    // 15 pixels of four bits take seven and a half bytes, so the second picture shows whether the
    // reader goes on at the right place.
    Stream stream(Sample::EncodeSixteenPenSet(pictures));
    const ImageSet set = BitmapExtractor::Extract("FOO.BMX", stream);
    ASSERT_EQ(set.Images.size(), 2U);
    ExpectScaled(set.Images[0], pictures[0]);
    ExpectScaled(set.Images[1], pictures[1]);
}

TEST(BitmapExtractor, MeasuresTheBookByItsOwnScreen)
{
    Stream stream(Sample::EncodeImageSet(std::vector<Sample::SetPicture>{{Draw(64, 35)}}));
    // The picture has to be copied, because the set it belongs to is gone at the end of this
    // statement.
    const BmImage image = BitmapExtractor::Extract("book2.bmx", stream).GetSubResource(0);
    EXPECT_EQ(image.Width, 128);
    // 35 rows * 960 / 350 = 96.
    EXPECT_EQ(image.Height, 96);
    EXPECT_EQ(image.ScaleX, 0.1);
    EXPECT_EQ(image.ScaleY, 0.1);
}

TEST(BitmapExtractor, SaysWhatIsWrongWithAFile)
{
    // Writes the head of a set and of one picture, then a stored block. A count of 9999 therefore
    // runs out of data while the heads are still being read.
    const auto plain = [](int method, int count, int size, int flags, int width, int height) {
        ByteWriter file;
        file.U16(0x1066).U16(method).U16(count).U16(0).U32(0);
        return file.U16(size)
            .U16(flags)
            .U16(width)
            .U16(height)
            .Bytes(Bytes({0, 3, 0, 0, 0, 'a', 'b', 'c', 'd'}))
            .Take();
    };
    const std::string tooShort = "The data end too early.";
    // The signature is read with the lower byte first, so 'P' (0x50) and 'K' (0x4B) are reported
    // as 4B50. A tag without a colon is reported with all its four letters.
    const struct {
        const char* what;
        Data file;
        std::string error;
    } cases[] = {
        {"another file", Bytes("PK"), "Invalid BMX signature '4B50' in file 'X'"},
        {"a wrong section", Bytes("BMP:....INFO"), "Invalid tag 'INFO', expected 'INF'"},
        {"more pictures than there are", plain(7, 9999, 4, 0, 2, 2), tooShort},
        {"nothing", {}, tooShort},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(ErrorOf(BitmapExtractor::Extract, c.file), c.error);
    }
}

TEST(BitmapExtractor, SplitsTheIdOfAPicture)
{
    using BitmapExtractor::GetNameAndIndex;
    // The number is split off only if a name stands before the bracket. Without a number the first
    // picture is meant, but one that isn't a number is an error.
    EXPECT_EQ(GetNameAndIndex("FOO.BMX[12]"), std::pair(std::string("FOO.BMX"), 12));
    EXPECT_EQ(GetNameAndIndex("FOO.BMX"), std::pair(std::string("FOO.BMX"), 0));
    EXPECT_EQ(GetNameAndIndex("[3]"), std::pair(std::string("[3]"), 0));
    EXPECT_THROW(GetNameAndIndex("FOO.BMX[x]"), Errors::Format);
}

TEST(ScreenExtractor, ReadsBothOldScreens)
{
    for (const auto packing :
         {Sample::Packing::None, Sample::Packing::Rle, Sample::Packing::Lzw, Sample::Packing::Lzss}) {
        // 320 * 5 = 1600 and 200 * 6 = 1200. The book's screen further down comes to 640 * 2 =
        // 1280 and 350 * 960 / 350 = 960.
        const Sample::Picture old = Draw(320, 200);
        Stream stream(Sample::EncodeScreen(old, packing));
        const BackgroundImage image = ScreenExtractor::Extract("FRAME.SCX", stream);
        EXPECT_EQ(image.Id, "FRAME.SCX");
        ASSERT_EQ(std::pair(image.Width, image.Height), std::pair(1600, 1200));
        EXPECT_EQ(std::pair(image.ScaleX, image.ScaleY), std::pair(1.0, 1.0));
        ExpectPixels(image, old);
    }

    const Sample::Picture old = Draw(640, 350, 16);
    Stream stream(Sample::EncodeScreen(old));
    const BackgroundImage image = ScreenExtractor::Extract("BOOK.SCX", stream);
    ASSERT_EQ(std::pair(image.Width, image.Height), std::pair(1280, 960));
    ExpectPixels(image, old);
}

TEST(ScreenExtractor, LeavesTheRestOfTheScreenBlack)
{
    // The block holds the two bytes that it announces, but the screen needs 320 * 200 = 64000. The
    // rest is filled with zeros.
    Stream stream(Bytes({0xB6, 0x27, 0, 2, 0, 0, 0, 'a', 'b'}));
    const BackgroundImage image = ScreenExtractor::Extract("LOW.SCX", stream);
    EXPECT_EQ(image.Height, 1200);
    ASSERT_EQ(image.BitMapData.size(), 64000U);
    EXPECT_EQ(image.BitMapData[1], std::byte{'b'});
    EXPECT_EQ(image.BitMapData[2], std::byte{});
}

TEST(ScreenExtractor, RefusesDamagedPictures)
{
    // Without the two leading bytes of the other screen this is read as the book's: 640 * 350 =
    // 224000 pixels, two to a byte.
    EXPECT_EQ(ErrorOf(ScreenExtractor::Extract, Bytes({0, 2, 0, 0, 0, 'a', 'b'})),
              "224000 pixels of four bits take 112000 bytes; there are 2.");
    // Here the header itself is wrong: 250 * 256 = 64000 bytes are announced, but the run 0x83
    // gives only three. That is refused, unlike a short block with an honest header.
    EXPECT_EQ(ErrorOf(ScreenExtractor::Extract, Bytes({0xB6, 0x27, 1, 0, 250, 0, 0, 0x83, 'a'})),
              "A packed block holds 3 bytes; its header says 64000.");
}

TEST(CursorExtractor, LetsTheFirstTwoPointWithTheirCorner)
{
    Stream stream(Sample::EncodeImageSet(std::vector<Sample::SetPicture>(3, {Draw(9, 11)})));
    const CursorSet set = CursorExtractor::Extract("POINTER.BMX", stream);
    // 9 by 11 pixels become 45 by 66. From the third cursor on the middle points, and half of 45
    // is rounded down to 22.
    const CursorSet expected = {"POINTER", "POINTER.BMX", {{0, 45, 66, 0, 0}, {1, 45, 66, 0, 0}, {2, 45, 66, 22, 33}}};
    EXPECT_EQ(set, expected);
}

TEST(ImageTransforms, TurnsPicturesUpsideDown)
{
    using ImageTransforms::FlipVerticalRows;
    EXPECT_EQ(FlipVerticalRows(Bytes("aabbcc"), 2, 3), Bytes("ccbbaa"));
    // Only the 1 * 2 pixels of the picture are flipped. The result is as long as the input, with
    // zeros behind the picture.
    EXPECT_EQ(FlipVerticalRows(Bytes("abXY"), 1, 2), Bytes({'b', 'a', 0, 0}));
    EXPECT_THROW(FlipVerticalRows(Bytes("ab"), 0, 0), Errors::ArgumentOutOfRange);
    // 65536 * 65536 is 0 in 32 bits, so a product of that width would seem to fit into two bytes.
    EXPECT_THROW(FlipVerticalRows(Bytes("ab"), 65536, 65536), Errors::Argument);
}
