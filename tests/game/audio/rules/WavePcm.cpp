/*
 * Builds small RIFF files in memory and checks what the decoder makes of them: floats between -1
 * and 1, or nothing for a file it can't read.
 */
#include "game/audio/rules/WavePcm.hpp"

#include "engine/base/ByteWriter.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

ByteWriter Wave()
{
    ByteWriter file;
    file.Text("RIFF", 4).U32(0).Text("WAVE", 4);
    return file;
}

// The two zeros stand where WAVE keeps the byte rate and the block size, so the samples must be
// readable without them.
ByteWriter Wave(int bits, int channels = 1, int rate = 8000)
{
    ByteWriter file = Wave();
    file.Text("fmt ", 4).U32(16).U16(7).U16(channels).U32(rate).U32(0).U16(0).U16(bits);
    return file;
}

} // namespace

TEST(WavePcm, ReadsSamplesOfOneAndTwoBytes)
{
    // A byte is centred on 128: 0 gives (0 - 128) / 128 = -1 and 192 gives 0.5.
    const auto bytes = WavePcm::Decode(Wave(8).Text("data", 4).U32(3).U8(0).U8(128).U8(192).Result());
    ASSERT_TRUE(bytes);
    EXPECT_EQ(bytes->rate, 8000);
    EXPECT_EQ(bytes->samples, (std::vector<float>{-1, 0, 0.5}));

    // The LIST chunk says 1 byte but takes 2, as chunks are padded to an even length. Of the 5
    // bytes of data two words count and the odd last byte is dropped: 16384 / 32768 = 0.5.
    const auto words = WavePcm::Decode(
        Wave(16, 2).Text("LIST", 4).U32(1).U16(0).Text("data", 4).U32(5).U16(-32768).U16(16384).U8(9).Result());
    ASSERT_TRUE(words);
    EXPECT_EQ(words->channels, 2);
    EXPECT_EQ(words->samples, (std::vector<float>{-1, 0.5}));
}

TEST(WavePcm, GivesNothingForWhatItCannotRead)
{
    const auto withData = [](ByteWriter file) { return file.Text("data", 4).U32(2).U16(0).Take(); };
    // The last size, 0x80000000, is negative once it is read as a signed 32-bit number.
    const std::pair<const char*, Data> cases[] = {
        {"nothing", {}},
        {"no samples", Wave(8).Result()},
        {"no format", withData(Wave())},
        {"24 bits", withData(Wave(24))},
        {"no channel", withData(Wave(8, 0))},
        {"no rate", withData(Wave(8, 1, 0))},
        {"another kind of file", withData(ByteWriter().Text("RIFX", 4).Zeros(20))},
        {"samples that are cut short", Wave(8).Text("data", 4).U32(2).U8(0).Result()},
        {"a negative size", Wave(8).Text("data", 4).U32(0x80000000).U16(0).Result()},
    };
    for (const auto& [what, file] : cases)
        EXPECT_FALSE(WavePcm::Decode(file)) << what;
}
