/*
 * Checks in which order a Telling lets the events of a fight be seen. Each event takes a place
 * under a beat, waits for its turn and gives the place up when it is done. The tests cover the
 * order of beats, the warning about a place that is held too long, and what becomes of waiting
 * tasks when the Telling is destroyed.
 */
#include "game/combat/staging/Telling.hpp"

#include "engine/scene/Scene.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

using enum Telling::Beat;

struct TellingTest : testing::Test, TestLoop {
    Scene scene{FrameLoop::Current()};
    Telling& telling = scene.Create("Arena").Add<Telling>();
    std::vector<std::string> seen;

    /// Something that takes three frames once it is its turn.
    Task<> Tell(Telling::Beat beat, std::string what)
    {
        return Quillmere::Start([this, beat, what]() -> Task<> {
            // Runs as soon as Tell is called, so the order of calls is the order of asking. The
            // place lives until the coroutine ends, which is what holds back later beats.
            const auto place = telling.Take(beat, what);
            co_await telling.TurnOf(place);
            seen.push_back(what);
            co_await NextUpdate(3);
            seen.push_back("/" + what);
        });
    }
};

TEST_F(TellingTest, WhateverIsAskedForFirstIsSeenInItsOrder)
{
    const std::vector<Task<>> all = {Tell(Fall, "first falls"), Tell(Fall, "second falls"), Tell(Number, "12"),
                                     Tell(Effect, "sparks"), Tell(Flight, "quarrel")};
    EXPECT_TRUE(telling.IsBusy());
    EXPECT_EQ(telling.Describe(), "first falls, second falls, 12, sparks, quarrel");
    // Five tellings of three frames, one after another, need at least 15 frames.
    Frames(40);
    EXPECT_EQ(seen, (std::vector<std::string>{"quarrel", "/quarrel", "sparks", "/sparks", "12", "/12", "first falls",
                                              "/first falls", "second falls", "/second falls"}));
    EXPECT_FALSE(telling.IsBusy());
}

TEST_F(TellingTest, NobodyWalksBeforeThePushWhateverWaitsBesideIt)
{
    const std::vector<Task<>> all = {Tell(Effect, "sparks"), Tell(Push, "storm"), Tell(Board, "places")};
    Frames(20);
    // The effect and the push overlap, as both start before either ends, while the board waits for
    // both.
    EXPECT_EQ(seen, (std::vector<std::string>{"sparks", "storm", "/sparks", "/storm", "places", "/places"}));
}

TEST_F(TellingTest, WhatKeepsTheFightForTooLongIsNamedOnce)
{
    const LogLines log;
    const auto place = telling.Take(Fall, "a newt's fall");
    // 700 steps of 0.1 make 70, with the same place held throughout, and still only one line is
    // logged.
    Frames(700, 0.1);
    EXPECT_EQ(log.All().size(), 1u);
    EXPECT_NE(log.Text().find("a newt's fall"), std::string::npos);
}

TEST_F(TellingTest, AStormOfManyStrikesIsNoReasonToWarn)
{
    const LogLines log;
    std::list<Telling::Place> strikes;
    for (int i = 0; i < 25; i++)
        strikes.push_back(telling.Take(Effect, "lightning"));
    // Each strike gives up its place after 30 * 0.1 = 3, so all 25 take 75. That is longer than
    // the single fall above, but no one place is held for long.
    for (; !strikes.empty(); strikes.pop_front())
        Frames(30, 0.1);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(TellingTest, WhoWaitsInAFightThatIsLeftIsToldSo)
{
    const auto place = telling.Take(Blow, "a blow");
    const Task<> number = Tell(Number, "12");
    // The blow's place is still held, so the number is waiting when its Telling goes; the task
    // must end as cancelled and not wait for ever.
    scene.Destroy(&telling.Object());
    Frames(2);
    EXPECT_EQ(number.Status(), TaskStatus::Cancelled);
    EXPECT_TRUE(seen.empty());
}

} // namespace Quillmere
