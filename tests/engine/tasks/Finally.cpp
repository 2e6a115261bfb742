/*
 * Ends bodies in several ways inside Finally and checks that the clean-up then runs and that the
 * awaiting flow ends as the body did. A flow starts on the caller's stack, the frames of a
 * TestLoop move it on, and the test compares what body and clean-up noted. Further tests cover
 * waits inside a clean-up whose token has fired, the end of the program, and Meanwhile, which
 * keeps a flag up while work runs.
 */
#include "engine/tasks/Finally.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/tasks/Completion.hpp"
#include "engine/tasks/Wait.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Finally, CleansUpAfterEveryEnd)
{
    CancelSource cancelled;
    const struct {
        const char* what;
        std::function<Task<int>()> body;
        TaskStatus status;
    } cases[] = {
        {"a return", []() -> Task<int> { co_return 5; }, TaskStatus::Succeeded},
        {"a return after a wait",
         []() -> Task<int> {
             co_await NextUpdate();
             co_return 5;
         },
         TaskStatus::Succeeded},
        {"an error",
         []() -> Task<int> {
             throw Errors::InvalidData();
             // Not reached, but it makes the lambda a coroutine, so the error arises inside a
             // flow. The last case lacks it and throws straight out of the call.
             co_return 5;
         },
         TaskStatus::Faulted},
        {"a cancelled wait",
         [&]() -> Task<int> {
             // The rounds before this case have cancelled the source, so the delay begins with a
             // token that has fired.
             co_await Delay(10, Clock::Frame, cancelled.Token());
             co_return 5;
         },
         TaskStatus::Cancelled},
        {"an error before any flow", []() -> Task<int> { throw Errors::InvalidData(); }, TaskStatus::Faulted},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        std::string steps;
        const auto cleanUp = [&]() -> Task<> {
            steps += "clean ";
            co_await NextUpdate();
            steps += "up";
        };
        const Task<int> flow = Start([&]() -> Task<int> { co_return co_await Finally(c.body, cleanUp); });
        cancelled.Cancel();
        EXPECT_FALSE(flow.IsDone()); // the clean-up waits as well
        TestLoop().Frames(3);
        EXPECT_EQ(steps, "clean up");
        EXPECT_EQ(flow.Status(), c.status);
        if (c.status == TaskStatus::Succeeded)
            EXPECT_EQ(flow.Result(), 5);
        else
            EXPECT_ANY_THROW(flow.Result());
    }
}

TEST(Finally, AnErrorOfTheCleanUpHidesNoOther)
{
    const LogLines log;
    // Neither function waits, so the flow has ended when the call returns and needs no frame.
    const Task<> flow = []() -> Task<> {
        co_await Finally([] { throw Errors::InvalidData("Body."); }, [] { throw Errors::NotFound("Clean-up."); });
    }();
    EXPECT_THROW(flow.Result(), Errors::NotFound);
    EXPECT_EQ(log.Text(), "Error: Body.");
}

TEST(Finally, RunsNothingWhenTheProgramEnds)
{
    bool hasCleanedUp = false;
    const auto memory = std::make_shared<int>();
    // Held here to the end: if the completion went away with the flow, that would end the wait and
    // let the clean-up run.
    const auto never = std::make_shared<Completion<>>();
    Forget(
        [&, memory]() -> Task<> { co_await Finally([&] { return never->AsTask(); }, [&] { hasCleanedUp = true; }); });
    EXPECT_EQ(memory.use_count(), 2);
    ResetProcess();
    EXPECT_EQ(memory.use_count(), 1);
    EXPECT_FALSE(hasCleanedUp);
}

TEST(Finally, ACompletionThatGoesAwayLetsCleanUpRun)
{
    std::string steps;
    Completion<int> choice;
    Forget([&]() -> Task<> {
        co_await Finally([&]() -> Task<> { steps += std::to_string(co_await choice.Ask()); },
                         [&] { steps += "clean"; });
    });
    // Drops the state that the body waits for. The body ends without a number, and the clean-up
    // follows in the next frame.
    choice = {};
    TestLoop().Frames(1);
    EXPECT_EQ(steps, "clean");
    EXPECT_FALSE(choice.IsSet());
}

/// At the end of a fight somebody begins to walk, and then the zone is left.
TEST(Finally, WhatACleanUpForgetsHearsOfItsEnd)
{
    TestLoop game;
    CancelSource zone;
    std::string steps;
    const auto walk = [&](int waits) -> Task<> {
        for (; waits > 0; waits--)
            co_await NextUpdate(5, zone.Token());
        steps += "arrived ";
    };
    // The body ends at once, so all three walks are waiting when the zone is cancelled. The two
    // forgotten ones end there; the awaited one belongs to the clean-up and goes on for 2 x 5
    // updates. Hence a single "arrived".
    Forget([&]() -> Task<> {
        co_await Finally([] {},
                         [&]() -> Task<> {
                             Forget([&] { return walk(1); });
                             Forget([&] { return walk(2); });
                             co_await walk(2);
                             steps += "clean";
                         });
    });
    zone.Cancel();
    game.Frames(20);
    EXPECT_EQ(steps, "arrived clean");
}

TEST(Finally, ACleanUpMayAskWhateverHasEnded)
{
    TestLoop game;
    CancelSource ended;
    ended.Cancel();
    Completion<int> answer;
    const Task<> flow = Start([&]() -> Task<> {
        co_await Finally([] {}, [&]() -> Task<> { EXPECT_EQ(co_await answer.Ask(ended.Token()), 7); });
    });
    // A cancelled wait would end in the first of these frames; the question must outlast both.
    game.Frames(2);
    answer.Set(7);
    game.Frames(1);
    EXPECT_EQ(flow.Status(), TaskStatus::Succeeded);
}

TEST(Finally, AFlagIsUpMeanwhile)
{
    bool isBusy = false;
    Completion<> work;
    const Task<> flow = Start([&]() -> Task<> { co_await Meanwhile(isBusy, [&] { return work.Ask(); }); });
    // The flag is up already, so a second user is refused at once and the flag stays with the
    // first.
    EXPECT_THROW(static_cast<void>(Meanwhile(isBusy, [] {})), Errors::InvalidOperation);
    EXPECT_TRUE(isBusy);
    work.Cancel();
    TestLoop().Frames(1);
    EXPECT_FALSE(isBusy);
    EXPECT_EQ(flow.Status(), TaskStatus::Cancelled);
}
