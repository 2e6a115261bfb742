/*
 * Reads the same bytes through a Stream over a file and one over memory, then decodes numbers and
 * byte blocks with BinaryReader. The Stream keeps the position and the reader takes its bytes from
 * there, so seeking the stream moves the reader too. Where too little is left, Read returns a
 * shorter count, while ReadExactly and the reader throw and take nothing.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Stream, AFileReadsLikeABlockInMemory)
{
    Data data(200'000);
    // The second term shifts the pattern after each 256 bytes, so neighbouring blocks of that size
    // differ and a read from the wrong one is noticed.
    for (std::size_t i = 0; i < data.size(); i++)
        data[i] = static_cast<std::byte>(i * 7 + i / 256);
    const TestFolder folder;
    WriteFile(folder / "x", data);
    Stream file = Stream::Open(folder / "x");
    Stream memory(data);
    for (Stream* stream : {&file, &memory}) {
        EXPECT_EQ(stream->Length(), 200'000);
        // Small and large reads, back and forth, across the ends of buffers and of the file.
        for (const auto& [at, count] : std::vector<std::pair<int, int>>{
                 {0, 3}, {3, 600}, {65'530, 12}, {65'000, 70'000}, {10, 1}, {199'998, 5}, {199'999, 1}, {300'000, 4}}) {
            SCOPED_TRACE(at);
            stream->Seek(at);
            Data read(static_cast<std::size_t>(count));
            // Near the end Read gives less: at 199998 two of the 5 bytes are left. At 300000 the
            // difference is negative, so 0 are expected and the position stays where it was put.
            const std::size_t expected = static_cast<std::size_t>(std::clamp(200'000 - at, 0, count));
            ASSERT_EQ(stream->Read(read), expected);
            EXPECT_TRUE(std::equal(read.begin(), read.begin() + static_cast<long>(expected), data.begin() + at));
            EXPECT_EQ(stream->Position(), at + static_cast<int>(expected));
        }
        EXPECT_THROW(stream->Seek(-1), Errors::InputOutput);
        stream->Seek(199'999);
        Data two(2);
        EXPECT_THROW(stream->ReadExactly(two), Errors::EndOfStream);
        EXPECT_EQ(stream->Position(), 199'999);
    }
}

TEST(BinaryReader, NumbersAreLowByteFirst)
{
    Stream stream(Bytes({0xFF, 0xFE, 1, 2, 0xFE, 0xFF, 1, 0, 0, 0x80, 0xFF, 0xFF, 0xFF, 0xFF, 9}));
    BinaryReader reader(stream);
    EXPECT_EQ(reader.U8(), 255);
    EXPECT_EQ(reader.I8(), -2);
    EXPECT_EQ(reader.U16(), 0x201);
    EXPECT_EQ(reader.I16(), -2);
    EXPECT_EQ(reader.U32(), 0x80000001u);
    EXPECT_EQ(reader.I32(), -1);
    EXPECT_EQ(reader.Left(), 1);
    EXPECT_THROW(reader.U16(), Errors::EndOfStream);
    EXPECT_EQ(reader.U8(), 9); // a read that failed took nothing
    EXPECT_TRUE(reader.AtEnd());
}

TEST(BinaryReader, ACountFromAFileIsComparedWithWhatIsLeft)
{
    Stream stream(Bytes({1, 2, 3}));
    BinaryReader reader(stream);
    // The largest 64-bit count has to be refused before memory is asked for.
    EXPECT_THROW(reader.Bytes(0xFFFFFFFFFFFFFFFF), Errors::EndOfStream);
    EXPECT_EQ(reader.Bytes(3), Bytes({1, 2, 3}));
    EXPECT_EQ(reader.Bytes(0), Data());
    // Past the end nothing is left; 3 - 100 taken as an unsigned number would look like plenty.
    stream.Seek(100);
    EXPECT_THROW(reader.Bytes(1), Errors::EndOfStream);
}
