/*
 * Moves the frame loop on by frames of chosen length and checks what happens in which order:
 * phases, posted calls, waits, clocks, the end of a game and jobs on worker threads. A test begins
 * waits or flows, which run at once to their first real wait, then steps the loop and looks at the
 * tasks or at a string of noted steps. TestLoop and FrameLoop::Current() move the same waits.
 * Several tests count frames and seconds from zero, so they need a loop that no earlier test has
 * moved on.
 */
#include "engine/tasks/FrameLoop.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/tasks/Completion.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Generation.hpp"
#include "engine/tasks/OnWorker.hpp"
#include "engine/tasks/Pace.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

#include <regex>
#include <thread>

using namespace Quillmere;

TEST(FrameLoop, AFrameHasAnOrder)
{
    FrameLoop& loop = FrameLoop::Current();
    std::string steps;
    const auto note = [&](std::string step) { return [&steps, step] { steps += step + " "; }; };
    const auto after = [&](Wait wait, std::string step) -> Task<> {
        co_await wait;
        steps += step + " ";
    };
    // Connected from the last phase to the first, so the expected text can't come from the order
    // of connecting. Within one phase that order does count, as the two Input handlers show.
    const Connection phases[] = {
        loop.Each(FramePhase::EndOfFrame, note("end")),   loop.Each(FramePhase::Draw, note("draw")),
        loop.Each(FramePhase::Layout, note("layout")),    loop.Each(FramePhase::LateUpdate, note("late")),
        loop.Each(FramePhase::Update, note("update")),    loop.Each(FramePhase::Input, note("input")),
        loop.Each(FramePhase::Input, note("more input")),
    };
    // The test in Until fails while the text is empty and holds once "input " with its 6
    // characters is there. It is then tried in its turn, between [first] and [third].
    const Task<> flows[] = {after(EndOfFrame(), "[end]"), after(AfterUpdates(), "[late]"),
                            after(NextUpdate(), "[first]"), after(Until([&] { return steps.size() > 5; }), "[second]"),
                            after(NextUpdate(), "[third]")};
    loop.Post(note("posted"));
    loop.Frame(0.1);
    // Posted calls run between Input and the waits for an update. In each phase that has waits,
    // these go on before the handlers of the phase.
    EXPECT_EQ(steps, "input more input posted [first] [second] [third] update [late] late layout draw [end] end ");
}

TEST(FrameLoop, ClocksOfALongFrame)
{
    FrameLoop& loop = FrameLoop::Current();
    loop.Frame(0.05);
    loop.Frame(3);
    EXPECT_EQ(loop.Now().frame, 2);
    // A frame adds at most 0.1 s to the game's clock, so 0.05 and 3 make 0.15, while the real
    // clock gets the full 3.05.
    EXPECT_DOUBLE_EQ(loop.Now().step, 0.1);
    EXPECT_DOUBLE_EQ(loop.Now().seconds, 0.15);
    EXPECT_DOUBLE_EQ(loop.Now().realSeconds, 3.05);
}

TEST(FrameLoop, StandsStillExceptForWhatBeginsMeanwhile)
{
    FrameLoop& loop = FrameLoop::Current();
    int updates = 0, layouts = 0;
    const Connection phases[] = {loop.Each(FramePhase::Update, [&] { updates++; }),
                                 loop.Each(FramePhase::Layout, [&] { layouts++; })};
    const auto frames = [&](int count) {
        for (int i = 0; i < count; i++)
            loop.Frame(0.1);
    };
    const Task<> waitsForTime = Delay(0.25, Clock::Real), waitsForUpdates = NextUpdate(2);
    Task<> question;
    frames(1);
    // Posted after the first frame. The second is halted in its Input phase, before posted calls
    // have their turn, so the 100 must wait until the loop goes on.
    loop.Post([&] { updates += 100; });

    const Connection closing = loop.Each(FramePhase::Input, [&] {
        if (loop.Now().frame != 2)
            return;
        loop.StandStill();
        // Begun after the halt, so it counts the updates of the frames that stand still, unlike
        // the two older waits.
        question = NextUpdate(3);
    });
    frames(5);
    EXPECT_TRUE(question.IsDone());
    EXPECT_FALSE(waitsForTime.IsDone() || waitsForUpdates.IsDone());
    EXPECT_EQ(updates, 1);
    // Layout runs on while the loop stands still: once before the halt and in each of the five
    // frames after it.
    EXPECT_EQ(layouts, 6);

    loop.GoOn();
    frames(1);
    EXPECT_TRUE(waitsForUpdates.IsDone());
    EXPECT_FALSE(waitsForTime.IsDone());
    // The one update from before, the 100 that was held back, and the update of this frame.
    EXPECT_EQ(updates, 102);
    EXPECT_DOUBLE_EQ(loop.Now().seconds, 0.2) << "the frame that was stopped counts once";
    // The older delay has counted 0.2 of its 0.25 s so far; this frame makes it 0.3.
    frames(1);
    EXPECT_TRUE(waitsForTime.IsDone());
}

TEST(FrameLoop, HowLongWaitsLast)
{
    const auto now = [] { return FrameLoop::Current().Now(); };
    // The last two fields are the length of each frame in seconds and the number of frames until
    // the wait ends. With frames of 0.1 s, 0.31 s needs a fourth one. With frames of 2 s, the
    // frame clock counts 0.1 each and takes three for 0.3 s, while the real clock passes 3 s with
    // the second.
    const struct {
        const char* what;
        // Called when the turn of the case comes, so the wait starts from the frame reached by
        // then; the last case works out its end frame in the same call.
        std::function<Wait()> begin;
        double frame;
        int frames;
    } cases[] = {
        {"no time is still an update", [] { return Delay(0); }, 0.1, 1},
        {"less than a frame", [] { return Delay(0.01); }, 0.1, 1},
        {"three frames, however their sum is rounded", [] { return Delay(0.3); }, 0.1, 3},
        {"a little more", [] { return Delay(0.31); }, 0.1, 4},
        {"long frames count a tenth of a second", [] { return Delay(0.3); }, 2, 3},
        {"on the wall they count whole", [] { return Delay(3, Clock::Real); }, 2, 2},
        {"four updates", [] { return NextUpdate(4); }, 0.1, 4},
        {"a test that holds already", [] { return Until([] { return true; }); }, 0.1, 0},
        {"a test", [&] { return Until([=, end = now().frame + 5] { return now().frame >= end; }); }, 0.1, 5},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const Task<> wait = c.begin();
        int frames = 0;
        // Asks before the first frame, so a wait that is over at once counts 0.
        for (; !wait.IsDone(); ++frames)
            FrameLoop::Current().Frame(c.frame);
        EXPECT_EQ(frames, c.frames);
    }
}

TEST(FrameLoop, ACancelledWaitThrowsAtTheNextUpdate)
{
    FrameLoop& loop = FrameLoop::Current();
    CancelSource cancel;
    const CancelToken token = cancel.Token();
    // One wait of each kind. None would end by itself in the next Update: AfterUpdates and
    // EndOfFrame belong to later phases.
    const Task<> waits[] = {NextUpdate(5, token), Delay(5, Clock::Real, token), Until([] { return false; }, token),
                            AfterUpdates(token), EndOfFrame(token)};
    const auto areDone = [&] { return std::ranges::count_if(waits, &Task<>::IsDone); };

    int heard = 0;
    const Connection hears = token.OnCancelled([&] { ++heard; });
    // Ended before the cancellation, so it isn't called. The two that are heard come from the
    // listener that stays and the one that is late.
    token.OnCancelled([&] { ++heard; }).End();
    cancel.Cancel();
    const Connection hearsLate = token.OnCancelled([&] { ++heard; }); // has fired: called at once
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(areDone(), 0);

    long doneInUpdate = 0;
    // Handlers of Update run after its waits, so a count of 5 here shows that the waits for later
    // phases have ended too.
    const Connection update = loop.Each(FramePhase::Update, [&] { doneInUpdate = areDone(); });
    loop.Frame(0.1);
    EXPECT_EQ(doneInUpdate, 5);
    for (const Task<>& wait : waits)
        EXPECT_EQ(wait.Status(), TaskStatus::Cancelled);

    const Task<> late = Until([] { return true; }, token); // nothing goes on once it is cancelled
    EXPECT_FALSE(late.IsDone());
    loop.Frame(0.1);
    EXPECT_EQ(late.Status(), TaskStatus::Cancelled);
}

TEST(FrameLoop, AFailingTestFailsItsFlowAlone)
{
    // A delay that is no number is refused to the caller at once, instead of failing a task that
    // Forget would only log.
    EXPECT_THROW(Forget(Task<>(Delay(std::nan("")))), Errors::Argument);
    // The first try, made when the wait begins, gives false; the second, made by the loop, throws.
    // The error therefore arises inside a frame, with another flow still to be served.
    const Task<> failing =
        Until([first = true]() mutable { return std::exchange(first, false) ? false : throw Errors::NotFound(); });
    const Task<> other = NextUpdate();
    TestLoop().Frames(1);
    EXPECT_THROW(failing.Result(), Errors::NotFound);
    EXPECT_TRUE(other.IsDone());
}

TEST(FrameLoop, APaceLosesNoTime)
{
    const auto play = [](int steps, double seconds) -> Task<double> {
        const double start = FrameLoop::Current().Now().seconds;
        Pace pace;
        for (int i = 0; i < steps; ++i)
            co_await pace.Hold(seconds);
        co_return FrameLoop::Current().Now().seconds - start;
    };
    TestLoop game;
    // 17 x 0.059 s is 1.003 s, and the whole run may be off by one step at most. Each hold must
    // therefore carry over what the one before lasted too long.
    EXPECT_NEAR(game.Finish(play(17, 0.059)), 17 * 0.059, TestLoop::Step);
    EXPECT_NEAR(game.Finish(play(30, 0.001)), 30 * TestLoop::Step, 1e-9); // each lasts a frame

    // Time spent elsewhere isn't made up for.
    const Task<double> pause = Start([&]() -> Task<double> {
        Pace pace;
        co_await pace.Hold(0.1);
        co_await Delay(5);
        const double start = FrameLoop::Current().Now().seconds;
        // Reckoned from the first hold, this one would be over long ago, yet it has to last its
        // full 0.1 s.
        co_await pace.Hold(0.1);
        co_return FrameLoop::Current().Now().seconds - start;
    });
    EXPECT_NEAR(game.Finish(pause), 0.1, TestLoop::Step);
}

TEST(FrameLoop, TheNewestTurnWins)
{
    std::string drawn;
    auto generation = std::make_unique<Generation>();
    const auto redraw = [&](std::string what, int frames) -> Task<> {
        // Taken before the wait, so turns follow the order of the calls. A turn stops being
        // current when a later one is taken or its generation goes.
        const Turn turn = generation->Next();
        co_await NextUpdate(frames);
        if (turn.IsCurrent())
            drawn += what;
    };
    // A braced list is evaluated from left to right, so "old" takes its turn first and then ends
    // last.
    const Task<> redraws[] = {redraw("old", 3), redraw("new", 1)};
    TestLoop().Frames(3);
    EXPECT_EQ(drawn, "new");
    const Task<> late = redraw("late", 1);
    // After its wait the flow asks only its turn, which must still answer when the generation is
    // gone.
    generation.reset();
    TestLoop().Frames(1);
    EXPECT_EQ(drawn, "new");
}

TEST(FrameLoop, AnErrorInAHandlerStopsNobodyElse)
{
    const LogLines log;
    FrameLoop& loop = FrameLoop::Current();
    int calls = 0;
    const Connection failing = loop.Each(FramePhase::Update, [] { throw Errors::NotFound("No cursor."); });
    const Connection next = loop.Each(FramePhase::Update, [&] { ++calls; });
    loop.Post([] { throw Errors::NotFound("No news."); });
    loop.Post([&] { ++calls; });
    loop.Frame(0.1);
    // One call comes from the post and one from the handler, each behind one that threw. Frame
    // itself doesn't pass the errors on.
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(log.Text(), "Error: No news.\nError: No cursor.");
}

TEST(FrameLoop, FinishesOnlyOutsideOfFlows)
{
    FrameLoop& loop = FrameLoop::Current();
    const Task<> flow = Start([&]() -> Task<> {
        loop.Finish(NextUpdate().operator Task<>());
        // Makes the lambda a coroutine, so that Finish is called inside a flow and its error ends
        // up in the task.
        co_return;
    });
    EXPECT_THROW(flow.Result(), Errors::InvalidOperation);
    // The check sits inside the posted call because the loop catches and logs what escapes from
    // there.
    loop.Post([&] { EXPECT_THROW(loop.Frame(0.1), Errors::InvalidOperation); });
    loop.Frame(0.1);
}

TEST(FrameLoop, TellsWhoWaits)
{
    Completion<> answer;
    const Task<> shown = Start([&]() -> Task<> { co_await answer.AsTask(); });
    const Task<> test = Until([] { return false; });
    TestLoop().Frames(2, 0.5);
    const std::string text = FrameLoop::Current().Describe();
    // A dot matches no line break and the whole text must match, so there are three lines, in this
    // order. Two frames of 0.5 s give 1.0 s, which shows that waits are told in uncapped time.
    // Renaming the test or moving it to another file changes the second line.
    const std::regex expected(".*Start.*Task.hpp:[0-9]+. waits for another flow, 1.0 s\n"
                              ".*TellsWhoWaits.*FrameLoop.cpp:[0-9]+. waits for an answer, 1.0 s\n"
                              ".*Wait.cpp:[0-9]+. waits for a test, 1.0 s\n");
    EXPECT_TRUE(std::regex_match(text, expected)) << text;
}

TEST(FrameLoop, AtTheEndOfAGameFlowsCleanUp)
{
    FrameLoop& loop = FrameLoop::Current();
    std::string steps;
    const auto play = [&](std::string name, double seconds) -> Task<> {
        // Taken once and copied into both functions, since after EndFlows the loop hands out a
        // token that hasn't fired.
        const CancelToken quitting = loop.Quitting();
        co_await Finally([=] { return Delay(100, Clock::Frame, quitting); },
                         [&, quitting]() -> Task<> {
                             co_await Delay(seconds, Clock::Frame, quitting); // its token has fired, but not for this
                             steps += name;
                         });
    };
    Forget(Start([&] { return play("faded and saved", 0.5); }));
    Forget(Start([&] { return play("never", 5); }));
    // Listens to no token and never holds, so EndFlows has to throw it away.
    Forget(Task<>(Until([] { return false; })));
    loop.Run([&] { return loop.Now().frame < 3; });
    // Fires the quitting token and runs on for the clean-ups, but not without limit: the one of
    // 0.5 s ends, the one of 5 s is given up with the clock near 1 s.
    loop.EndFlows();
    EXPECT_EQ(steps, "faded and saved");
    EXPECT_NEAR(loop.Now().seconds, 1, 0.2);
    EXPECT_EQ(loop.Describe(), "");
    EXPECT_FALSE(loop.Quitting().IsCancelled()); // another game may follow
    loop.Post([&] { EXPECT_THROW(loop.EndFlows(), Errors::InvalidOperation); });
    loop.Frame(0.1);
}

TEST(FrameLoop, ACleanUpAtTheEndMayWaitForAWorker)
{
    FrameLoop& loop = FrameLoop::Current();
    bool isDone = false;
    Forget([&]() -> Task<> {
        co_await Finally([&] { return Delay(100, Clock::Frame, loop.Quitting()); },
                         [&]() -> Task<> {
                             // The flow waits for a thread here, not for game time, and EndFlows
                             // has to stay until that thread is through.
                             co_await OnWorker([](const std::stop_token&) {
                                 std::this_thread::sleep_for(std::chrono::milliseconds(100)); // a slow disk
                             });
                             isDone = true;
                         });
    });
    loop.EndFlows();
    EXPECT_TRUE(isDone);
}

TEST(OnWorker, GivesWhatTheJobReturnsOrThrows)
{
    const auto main = std::this_thread::get_id();
    std::string progress;
    const Task<std::string> job = OnWorker([&](std::stop_token) -> std::string {
        // Runs on the worker, but the posted functions run in the loop, so the text is touched by
        // the main thread alone and needs no lock.
        for (const char* const step : {"read ", "unpacked "})
            FrameLoop::Current().Post([&, step] { progress += step; });
        return std::this_thread::get_id() == main ? "here" : "elsewhere";
    });
    EXPECT_EQ(FrameLoop::Current().Finish(job), "elsewhere");
    EXPECT_EQ(progress, "read unpacked ");
    EXPECT_THROW(TestLoop().Finish(OnWorker([](std::stop_token) { throw Errors::InvalidData(); })),
                 Errors::InvalidData);
}

TEST(OnWorker, AJobIsStoppedAndWaitedForWhenItsFlowIsThrownAway)
{
    std::atomic<bool> hasEnded = false;
    Forget(OnWorker([&](const std::stop_token& stop) {
        // Ends only when asked to stop. The flag lives on this test's stack, so ResetProcess must
        // ask and then wait for the thread before it returns.
        while (!stop.stop_requested())
            std::this_thread::yield();
        hasEnded = true;
    }));
    TestLoop().Frames(2);
    ResetProcess();
    EXPECT_TRUE(hasEnded);
}
