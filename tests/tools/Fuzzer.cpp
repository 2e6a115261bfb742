/*
 * Checks the fault finder against four tiny decoders, one that behaves and three that each fail in
 * another way: by an unexpected exception, by a loop without end and by a huge allocation. Each
 * starts from the same five bytes, of which CountIn reads four as a number.
 */
#include "tools/fuzzer/Fuzzer.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

using namespace std::chrono_literals;

// They keep the compiler from leaving out what nobody looks at.
volatile int seen;
const void* volatile taken;

static std::uint32_t CountIn(std::span<const std::byte> data)
{
    Stream stream({data.begin(), data.end()});
    return BinaryReader(stream).U32();
}

TEST(Fuzzer, FindsWhatIsWrongWithADecoder)
{
    const struct {
        const char* what;
        std::function<void(std::span<const std::byte>)> run;
        bool isFault;
    } cases[] = {
        {"nothing", [](auto data) { seen = static_cast<int>(CountIn(data)); }, false},
        {"an error that nobody expects",
         [](auto data) {
             if (CountIn(data) > data.size())
                 throw std::length_error("too long");
         },
         true},
        {"no end",
         [](auto data) {
             // Each round reads the same bytes through a new stream, so the number never changes
             // and the loop can't end once it is above a million.
             while (CountIn(data) > 1'000'000)
                 seen = 1;
         },
         true},
        {"a count that it believes",
         [](auto data) {
             std::vector<int> numbers;
             // A number near 2^32 asks for about 16 GiB where an int has four bytes, though the
             // input has only a few.
             numbers.reserve(CountIn(data));
             taken = numbers.data();
         },
         true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const Fuzz::Target target{"test", c.run, {Data{std::byte{1}, {}, {}, {}, {}}}};
        const auto fault = Fuzz::FindFault(target, c.isFault ? 60s : 300ms, {.time = 2s, .memory = 1 << 29});
        EXPECT_EQ(fault.has_value(), c.isFault);
    }
}
