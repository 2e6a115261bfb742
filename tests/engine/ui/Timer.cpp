/*
 * Drives timers by hand through Panel::RunTimers, which is given the seconds that have passed, so
 * no test waits for a real clock. Callbacks write down their runs, and the tests check their rate,
 * their order and their tie to an element on a panel.
 */
#include "engine/ui/Timer.hpp"

#include "engine/ui/Panel.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;
using namespace std::chrono_literals;

TEST(UiTimer, KeepsItsRateWhateverTheFrames)
{
    // The 15th step is due at 15 * 0.038 = 0.57 s and runs in the first frame that ends after it:
    // at 0.583 for 1/60, at 0.6 for 1/30. Counting anew from each frame's end would take 0.05 s a
    // step at 1/60, and end at 0.75.
    for (const double frame : {1 / 60.0, 1 / 30.0}) {
        Panel panel;
        int steps = 0;
        double time = 0, end = 0;
        panel.Root().Every(38ms, [&] {
            if (++steps == 15)
                end = time;
        });
        while (time < 1) {
            time += frame;
            panel.RunTimers(frame);
        }
        EXPECT_NEAR(end, 15 * 0.038 + frame / 2, frame / 2);
    }
}

TEST(UiTimer, RunsInOrderAndForgetsWhatIsTooMuch)
{
    Panel panel;
    std::string told;
    const auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
    panel.Root().After(20ms, tell("c"));
    panel.Root().After(10ms, tell("a"));
    panel.Root().After(20ms, tell("d"));
    panel.Root().After(10ms, [&] {
        told += "b";
        panel.Root().After(0ms, tell("later")); // set during the run: the next frame's
    });
    panel.RunTimers(0.1);
    EXPECT_EQ(std::exchange(told, ""), "abcd");
    panel.RunTimers(0);
    EXPECT_EQ(std::exchange(told, ""), "later");

    panel.Root().Every(10ms, tell("x"));
    panel.Root().Every(-5ms, tell("o")); // once a frame, as 0 would
    // A hundred beats of "x" are due, but few are made up for. The next one still comes at 1.01 s:
    // 1.009 is too early, 1.011 is not.
    panel.RunTimers(1.005);
    EXPECT_EQ(std::exchange(told, ""), "oxxxxxxxx");
    panel.RunTimers(0.004);
    EXPECT_EQ(std::exchange(told, ""), "o");
    panel.RunTimers(0.002); // still on its beat
    EXPECT_EQ(std::exchange(told, ""), "ox");
}

TEST(UiTimer, StandsStillWithoutItsElement)
{
    Panel panel;
    const auto screen = panel.Open("screen", 0);
    const auto element = std::make_shared<Element>();
    int runs = 0;
    const TimerPtr timer = element->Every(100ms, [&] {
        ++runs;
        element->Remove(); // in the middle of several runs
    });
    panel.RunTimers(1);
    EXPECT_EQ(runs, 0);
    screen->Add(element);
    // 0.06 and 0.05 pass the 100 ms together, though on different screens.
    panel.RunTimers(0.06);
    panel.Open("other", 0)->Add(element); // a move takes no time
    panel.RunTimers(0.05);
    EXPECT_EQ(runs, 1);
    panel.RunTimers(1);
    EXPECT_EQ(runs, 1);

    screen->Add(element);
    panel.RunTimers(0.05);
    timer->Cancel();
    panel.RunTimers(1);
    EXPECT_EQ(runs, 1);
}
