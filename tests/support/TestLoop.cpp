/*
 * Drives the current frame loop by hand: for a number of frames, for a time of play, or until a
 * condition holds.
 */
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

void TestLoop::Frames(int count, double seconds)
{
    for (int i = 0; i < count; ++i)
        FrameLoop::Current().Frame(seconds);
}

void TestLoop::Play(double seconds)
{
    FrameLoop& loop = FrameLoop::Current();
    const double end = loop.Now().handSeconds + seconds;
    loop.FramesUntil([&] { return loop.Now().handSeconds >= end; });
}

void TestLoop::PlayUntil(const std::function<bool()>& done)
{
    constexpr double Longest = 600;
    FrameLoop& loop = FrameLoop::Current();
    const double end = loop.Now().realSeconds + Longest;
    // The condition and the limit are parameters because those live in the coroutine's own frame,
    // whereas captures live only as long as the lambda.
    loop.Finish([](std::function<bool()> done, double end) -> Task<> {
        co_await Until([&] { return done() || FrameLoop::Current().Now().realSeconds > end; });
    }(done, end));
    // The wait also ends at the limit, so the condition is asked again to tell which of the two
    // ended it.
    if (!done())
        FAIL() << "Nothing has come after ten minutes of play. Who waits:\n" << loop.Describe();
}

} // namespace Quillmere
