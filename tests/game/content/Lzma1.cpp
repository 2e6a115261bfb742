/*
 * Packs a run of one repeated letter with liblzma's raw LZMA1 encoder, then has Lzma1::Decode
 * unpack it through a callback that collects the blocks. What varies is the number of bytes wanted
 * and how much of the packed data is there. The helper turns an Error into its message, so text
 * and failures are compared alike.
 */
#include "game/content/import/Lzma1.hpp"
#include "engine/base/Errors.hpp"
#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>
#include <lzma.h>

using namespace Quillmere;

TEST(Lzma1, GivesJustAsMuchAsItIsAskedFor)
{
    const std::string soup(100'000, 's');
    lzma_options_lzma options;
    lzma_lzma_preset(&options, 1);
    const lzma_filter filters[] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
    Data packed(1000);
    std::size_t size = 0;
    ASSERT_EQ(lzma_raw_buffer_encode(filters, nullptr, reinterpret_cast<const std::uint8_t*>(soup.data()), soup.size(),
                                     reinterpret_cast<std::uint8_t*>(packed.data()), &size, packed.size()),
              LZMA_OK);
    packed.resize(size);
    // The raw encoder writes no header, so the decoder needs these five bytes separately; the last
    // four are the dictionary size, little-endian: 0x00100000.
    const Data props = Bytes({0x5D, 0, 0, 0x10, 0}); // the usual bits, and a dictionary of 1 MB
    const auto decode = [&](std::span<const std::byte> data, std::int64_t wanted) -> std::string {
        Stream input = Stream::Over(data);
        std::string text;
        try {
            Lzma1::Decode(
                input,
                [&text](std::span<const std::byte> block) {
                    text.append(reinterpret_cast<const char*>(block.data()), block.size());
                },
                props, wanted);
        } catch (const Error& error) {
            return error.what();
        }
        return text;
    };
    EXPECT_TRUE(decode(packed, std::ssize(soup)) == soup);
    // Stops after three bytes although the stream holds 100,000.
    EXPECT_EQ(decode(packed, 3), "sss");
    EXPECT_EQ(decode(packed, std::ssize(soup) + 1), "LZMA stream ended early.");
    EXPECT_EQ(decode(std::span(packed).first(size / 2), std::ssize(soup)), "Corrupt LZMA stream.");
    EXPECT_NE(decode(packed, -1).find("outSize"), std::string::npos);
}
