#include "game/resources/Compression.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Random.hpp"
#include "sample/writer/Compression.hpp"
#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum CompressionType;

namespace {
/// Codes of a given width, the lowest bits first.
Data Codes(int width, std::initializer_list<int> codes)
{
    Data data;
    std::size_t bit = 0;
    for (const int code : codes) {
        for (int i = 0; i < width; i++, bit++) {
            data.resize(bit / 8 + 1);
            data[bit / 8] |= static_cast<std::byte>((code >> i & 1) << bit % 8);
        }
    }
    return data;
}

Data Join(Data first, const Data& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

/// What the old files hold: flat areas, patterns, noise, and enough of it to run out of codes.
std::vector<Data> Samples()
{
    Random random(7);
    Data noise(20000), pattern(70000), flat(100000, std::byte{5});
    for (std::byte& b : noise)
        b = static_cast<std::byte>(random.Next(256));
    for (std::size_t i = 0; i < pattern.size(); i++)
        pattern[i] = static_cast<std::byte>(random.Next(40) == 0 ? random.Next(256) : i / 9 % 30);
    return {{}, Bytes("a"), Bytes("aaaaaaaa"), noise, pattern, flat};
}
} // namespace

TEST(Compression, ReadsEachMethodAsItIsStored)
{
    const struct {
        const char* what;
        CompressionType type;
        Data packed, unpacked;
    } cases[] = {
        {"a run", Rle, Bytes({0x83, 'A'}), Bytes("AAA")},
        {"a copy", Rle, Bytes({0x02, 'A', 'B'}), Bytes("AB")},
        {"128 is a copy, not a run", Rle, Join(Bytes({0x80}), Data(128, std::byte{7})), Data(128, std::byte{7})},
        {"0 ends the data", Rle, Bytes({0x81, 'A', 0x00, 0x81, 'B'}), Bytes("A")},
        {"what is missing at the end reads as 255", Rle, Bytes({0x03, 'A'}), Bytes({'A', 255, 255})},
        {"literals", Lzss, Join(Bytes({0xFF}), Bytes("ABCDEFGH")), Bytes("ABCDEFGH")},
        {"a piece from the start", Lzss, Join(Bytes({0x1F}), Join(Bytes("ABCDE"), Bytes({0, 0, 0}))),
         Bytes("ABCDEABCDE")},
        {"a piece that goes on into its own copy", Lzss, Bytes({0x03, 'A', 'B', 0, 0, 0}), Bytes("ABABABA")},
        {"a string that was learned", Lzw, Codes(9, {'A', 'B', 257}), Bytes("ABAB")},
        {"a string that is being learned", Lzw, Codes(9, {'A', 257, 258}), Bytes("AAAAAA")},
        // Of the group of 9 bytes 2 are used, for the very first code isn't counted.
        {"a clear code", Lzw, Join(Join(Codes(9, {'A', 256}), Data(7)), Codes(9, {'B', 'C', 257})), Bytes("ABCBC")},
        {"nothing", Lzw, {}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(Decompress(c.type, c.packed, c.packed.size()), c.unpacked);
    }
}

TEST(Compression, UnpacksWhatAPackerWrote)
{
    for (const CompressionType type : {None, Rle, Lzw, Lzss}) {
        for (const Data& data : Samples()) {
            SCOPED_TRACE(fmt::format("method {}, {} bytes", static_cast<int>(type), data.size()));
            const Data block = Sample::CompressedBlock(static_cast<Sample::Packing>(type), data);
            Stream stream(Join(block, Bytes("more")));
            BinaryReader reader(stream);
            EXPECT_EQ(CompressedBlock::Read(reader, std::ssize(block)), data);
            EXPECT_EQ(stream.Position(), std::ssize(block));
        }
    }
}

TEST(Compression, RefusesDamagedData)
{
    EXPECT_THROW(Decompress(None, Bytes("ab"), 3), Errors::EndOfStream);
    EXPECT_THROW(Decompress(Lzss, Bytes({0xFE, 0, 0, 0}), 4), Errors::EndOfStream); // nothing to repeat yet
    EXPECT_THROW(Decompress(Lzw, Bytes({1}), 1), Errors::EndOfStream);
    try {
        Decompress(static_cast<CompressionType>(4), {}, 0);
        FAIL();
    } catch (const Errors::InvalidOperation& error) {
        EXPECT_STREQ(error.what(), "Invalid compression type '4'");
    }

    // The block claims four gigabytes.
    Stream lie(Bytes({1, 255, 255, 255, 255, 0x83, 'A'}));
    BinaryReader reader(lie);
    EXPECT_THROW(CompressedBlock::Read(reader), Errors::EndOfStream);

    // Each code stands for a longer string than the one before: a small file that would unpack without end.
    Data bomb(12'000'000, std::byte{0xFF});
    bomb[0] = bomb[1] = {};
    EXPECT_THROW(Decompress(Lzw, bomb, bomb.size()), Errors::InvalidData);

    // Runs of 127 bytes, the last of which ends just behind 16 MiB.
    const Data runs(2 * ((16 << 20) / 127 + 1), std::byte{0xFF});
    EXPECT_THROW(Decompress(Rle, runs, runs.size()), Errors::InvalidData);
}
