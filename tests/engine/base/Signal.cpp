/*
 * Raises signals whose handlers end, add and replace connections or throw, and compares who was
 * heard.
 */
#include "engine/base/Signal.hpp"

#include "tests/support/LogLines.hpp"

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

    // The first handler ends the second before its turn, and the one it adds is not called by the
    // raise already under way.
    signal.Raise(1);
    EXPECT_EQ(calls, "first 1, ");
    signal.Raise(2);
    EXPECT_EQ(calls, "first 1, first 2, "); // assigned anew: the late one of the first time has ended
}

TEST(Signal, AnErrorInOneStopsNoOther)
{
    const LogLines log;
    Signal<> signal;
    int heard = 0;
    const Connection first = signal.Connect([] { throw std::runtime_error("No picture."); });
    const Connection second = signal.Connect([&] { heard++; });
    // The exception ends up in the log, and the raise goes on.
    signal.Raise();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(log.Text(), "Error: No picture.");
}
