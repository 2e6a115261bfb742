#include "engine/base/Signal.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Signal, HandlersComeAndGoWhileItIsRaised)
{
    Signal<int> signal;
    std::string calls;
    Connection second;
    Connection late;
    const Connection first = signal.Connect([&](int value) {
        calls += fmt::format("first {}, ", value);
        second.End();
        late = signal.Connect([&](int) { calls += "late, "; });
    });
    second = signal.Connect([&](int) { calls += "second, "; });

    signal.Raise(1);
    EXPECT_EQ(calls, "first 1, ");
    signal.Raise(2);
    EXPECT_EQ(calls, "first 1, first 2, "); // assigned anew: the late one of the first time has ended
}
