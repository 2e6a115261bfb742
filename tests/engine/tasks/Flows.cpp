/*
 * Checks that Finish drives a flow to its end and returns its result, with three waits taking
 * three frames and a worker's job handing back its value.
 */
#include "engine/tasks/Combine.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/OnWorker.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

static Task<int> Count(int frames)
{
    for (int i = 0; i < frames; ++i)
        co_await NextUpdate();
    co_return frames;
}

TEST(Flows, RunFromWaitToWait)
{
    FrameLoop& loop = FrameLoop::Current();
    EXPECT_EQ(loop.Finish(Count(3)), 3);
    EXPECT_EQ(loop.Now().frame, 3);
    EXPECT_EQ(loop.Finish(OnWorker([](std::stop_token) { return 5; })), 5);
}
