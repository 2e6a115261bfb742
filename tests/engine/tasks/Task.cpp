/*
 * Checks how flows run, end and keep things alive. A coroutine, or a lambda given to Start or
 * Forget, runs on the caller's stack to its first real wait; frames of the loop then move it on,
 * and its result or error goes to whoever awaits the task. Errors that nobody awaits go to the
 * log, which the tests read through LogLines. The later tests show what a flow may refer to:
 * objects that own flows are kept to its end, while captures and parameters that could die before
 * it are refused.
 */
#include "engine/tasks/Task.hpp"

#include "engine/tasks/Completion.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

#include <pthread.h>
#include <queue>

using namespace Quillmere;

// With 0 frames it doesn't wait at all and has ended when the call returns.
static Task<int> Count(int frames)
{
    for (int i = 0; i < frames; ++i)
        co_await NextUpdate();
    co_return frames;
}

// The text is a value because it is read after the wait, when the caller's string may be gone.
// With 0 frames the error is in the task as soon as the call returns.
static Task<> FailAfter(int frames, std::string text)
{
    if (frames > 0)
        co_await NextUpdate(frames);
    throw Errors::InvalidData(text);
}

TEST(Task, RunsOnTheCallersStackToItsFirstRealWait)
{
    std::string steps;
    const Task<> flow = Start([&]() -> Task<> {
        steps += "start ";
        for (int i = 0; i < 1000; ++i)
            co_await Count(0); // what has ended costs no frame
        // An empty task counts as one that has ended.
        co_await Task<>();
        steps += "wait ";
        co_await NextUpdate();
        steps += "end";
    });
    EXPECT_EQ(steps, "start wait ");
    // Asking for the result of a flow that still waits throws instead of blocking.
    EXPECT_THROW(flow.Result(), Errors::InvalidOperation);
    TestLoop().Frames(1);
    EXPECT_EQ(steps, "start wait end");
    EXPECT_EQ(flow.Status(), TaskStatus::Succeeded);
}

TEST(Task, WaitersGoOnInTheSameFrameButNotInsideSet)
{
    std::string steps;
    Completion<int> answer;
    const auto wait = [&](std::string name) -> Task<> {
        steps += name + std::to_string(co_await answer.AsTask()) + " ";
    };
    Forget(Start([&] { return wait("first"); }));
    Forget(Start([&] { return wait("second"); }));
    Forget([&]() -> Task<> {
        co_await NextUpdate();
        // Set doesn't run those who wait. They go on once this flow waits itself, in the order in
        // which they asked and before the late phase, so "set" comes first.
        EXPECT_TRUE(answer.Set(5));
        EXPECT_FALSE(answer.Set(6)); // the first answer wins
        steps += "set ";
        co_await AfterUpdates();
        steps += "late";
    });
    TestLoop().Frames(1);
    EXPECT_EQ(steps, "set first5 second5 late");
}

TEST(Task, AnswersFromOutsideAFlowAreHeardWithTheNextPhase)
{
    FrameLoop& loop = FrameLoop::Current();
    std::string steps;
    Completion<> inInput;
    Completion<> atTheEnd;
    Forget([&]() -> Task<> {
        co_await inInput.AsTask();
        steps += "heard ";
        co_await atTheEnd.AsTask();
        steps += fmt::format("frame {}", loop.Now().frame);
    });
    const Connection input = loop.Each(FramePhase::Input, [&] { inInput.Set(); });
    const Connection update = loop.Each(FramePhase::Update, [&] { steps += "update "; });
    // Set by a handler of the frame's last phase, and still heard while the frame number is 1.
    const Connection end = loop.Each(FramePhase::EndOfFrame, [&] { atTheEnd.Set(); });
    loop.Frame(0.1);
    EXPECT_EQ(steps, "heard update frame 1");
}

/// Runs a function on a thread whose stack is small.
static void RunOnStackOf(std::size_t bytes, void (*run)())
{
    pthread_attr_t attributes;
    pthread_attr_init(&attributes);
    ASSERT_EQ(pthread_attr_setstacksize(&attributes, bytes), 0);
    pthread_t thread;
    // Captures nothing, so it converts to the plain function pointer that pthread_create wants.
    // The function to run travels as the thread's argument.
    const auto start = [](void* function) -> void* {
        reinterpret_cast<void (*)()>(function)();
        return nullptr;
    };
    ASSERT_EQ(pthread_create(&thread, &attributes, start, reinterpret_cast<void*>(run)), 0);
    pthread_join(thread, nullptr);
    pthread_attr_destroy(&attributes);
}

TEST(Task, AHundredThousandWaitersNeedNoStack)
{
    // A constant can be used in the lambda without a capture. With a capture, the lambda wouldn't
    // convert to the plain pointer that RunOnStackOf takes.
    constexpr int Many = 100'000;
    // 256 KiB among 100,000 waiters is less than 3 bytes each, so going on by nested calls would
    // overflow the stack.
    RunOnStackOf(256 * 1024, [] {
        // Changes of the screen stack: whoever finds the queue at rest works it off, also for those who come meanwhile.
        std::queue<std::function<Task<>()>> changes;
        bool isBusy = false;
        int done = 0;
        const auto change = [&](Task<> work) -> Task<> {
            Completion<> ended;
            // Refers to work and ended in the frame of this flow. Both last long enough, because
            // the flow waits for ended before it returns.
            changes.push([&]() -> Task<> {
                co_await work;
                ended.Set();
            });
            // The first change finds the queue at rest and begins to work it off. Its own work
            // waits for an update, so the others pile up behind it.
            if (!std::exchange(isBusy, true)) {
                // Pops after the wait, not before: the function at the front holds the captures
                // that its running flow uses. Pushing to the queue meanwhile leaves that element
                // where it is.
                for (; !changes.empty(); changes.pop())
                    co_await changes.front()();
                // Nothing waits between finding the queue empty and this, so no change can slip in
                // and be left without somebody to work it off.
                isBusy = false;
            }
            co_await ended.AsTask();
            ++done;
        };
        Forget(Start([&] { return change(NextUpdate()); }));
        for (int i = 0; i < Many; ++i)
            Forget(Start([&] { return change({}); }));
        TestLoop().Frames(1);
        EXPECT_EQ(done, Many + 1);

        // A chain, where each awaits the one before.
        Task<> last = NextUpdate();
        // Each lambda takes the task before as a value and captures nothing, so calling it in
        // place leaves no captures to die. One update must then end the whole chain within the
        // frame.
        for (int i = 0; i < Many; ++i)
            last = [](Task<> before) -> Task<> { co_await before; }(last);
        TestLoop().Frames(1);
        EXPECT_TRUE(last.IsDone());
    });
}

TEST(Task, ErrorsTravelToEveryoneWhoAwaits)
{
    const LogLines log;
    int caught = 0;
    const Task<> failing = FailAfter(1, "Spoilt.");
    const auto look = [&]() -> Task<> {
        try {
            co_await failing;
        } catch (const Errors::InvalidData&) {
            ++caught;
        }
    };
    Forget(look);
    Forget(look);
    TestLoop().Frames(2);
    // The task has failed already, so this flow catches the error without a frame.
    Forget(look); // late
    EXPECT_EQ(caught, 3);
    EXPECT_EQ(failing.Status(), TaskStatus::Faulted);
    // An error that somebody awaited isn't logged as lost.
    EXPECT_EQ(log.Text(), "");
}

TEST(Task, AnErrorThatNobodyAwaitsIsReportedWhenTheLastTaskIsGone)
{
    const LogLines log;
    std::string lost;
    SetLostErrorListener([&](const std::exception_ptr& error) { lost += TextOf(error); });

    // Has failed before Forget gets it, so the report comes at once, under the name of the given
    // log.
    Forget(FailAfter(0, "At once."), Log("Game"));
    EXPECT_EQ(log.Text(), "Error Game: At once.");
    Forget(FailAfter(1, "Later."), Log("Game"));
    // While the task is held somebody may still ask for its error, so nothing is logged until it
    // is let go below.
    Task<> kept = FailAfter(1, "Kept.");
    TestLoop().Frames(1);
    EXPECT_EQ(log.Text(), "Error Game: At once.\nError Game: Later.");
    kept = {};
    EXPECT_EQ(log.All().back(), "Error: Kept.");
    Forget(FailAfter(0, "Without a log."));
    EXPECT_EQ(log.All().back(), "Error: Without a log.");
    EXPECT_EQ(lost, "At once.Later.Kept.Without a log.");

    Forget([]() -> Task<> { // a cancellation that nobody awaits is no error
        co_await NextUpdate();
        throw Errors::Cancelled();
    });
    TestLoop().Frames(1);
    EXPECT_EQ(log.All().size(), 4U);
}

namespace {
// An owner of flows that notes when it goes, so the order of its end and that of its flow can be
// compared.
class Door final : public OwnsFlows {
public:
    explicit Door(std::string& steps) : _steps(steps) {}
    ~Door() { _steps += "gone"; }

    Task<> Open()
    {
        co_await NextUpdate();
        _steps += "open ";
    }

private:
    std::string& _steps;
};
} // namespace

TEST(Task, AFlowKeepsItsObjectToTheEnd)
{
    std::string steps;
    auto door = std::make_shared<Door>(steps);
    const Task<> opening = door->Open();
    // Drops the last owner outside; from here the waiting flow alone keeps the door.
    door.reset();
    EXPECT_EQ(steps, "");
    TestLoop().Frames(1);
    EXPECT_EQ(steps, "open gone"); // though the task is still held

    // An object on the stack has no shared owner that a flow could join, so the flow is refused,
    // and the error is found in its task.
    Door unheld(steps);
    EXPECT_THROW(unheld.Open().Result(), Errors::InvalidOperation);
}

namespace {
// Starts flows from a method, from a static function and from its destructor. The first two keep
// the lamp; in the destructor it is too late for that.
class Lamp final : public OwnsFlows {
public:
    Lamp(int light, std::string& steps) : _light(light), _steps(steps) {}
    ~Lamp() { Forget(LightAsync(), Log("Lamp")); }

    void Light()
    {
        Forget([this]() -> Task<> { // hides the function outside, which wouldn't keep the lamp
            co_await NextUpdate();
            _steps += fmt::format("light {} ", _light);
        });
    }
    Task<> LightAsync()
    {
        return Start([this] { _steps += "light "; });
    }
    // Takes lamps by reference and by pointer, and both are kept while it waits. A null pointer is
    // allowed and noted as 0.
    static Task<> LightBoth(Lamp& one, const Lamp* other)
    {
        co_await NextUpdate();
        one._steps += fmt::format("lights {} {} ", one._light, other ? other->_light : 0);
    }

private:
    const int _light;
    std::string& _steps;
};
} // namespace

TEST(Task, AFlowKeepsWhatItWasGiven)
{
    const LogLines log;
    std::string steps;
    // The temporary pointer goes at the end of the statement. The empty log shows that the lamp
    // hasn't, since its destructor would have written an error.
    std::make_shared<Lamp>(1, steps)->Light();
    EXPECT_EQ(log.Text(), "");
    Forget(Lamp::LightBoth(*std::make_shared<Lamp>(2, steps), std::make_shared<Lamp>(3, steps).get()));
    Forget(Lamp::LightBoth(*std::make_shared<Lamp>(4, steps), nullptr));
    TestLoop().Frames(1);
    // The functions that the destructors tried to start left no note, so none of them ran. The log
    // has one error from each of the four lamps instead.
    EXPECT_EQ(steps, "light 1 lights 2 3 lights 4 0 ");
    // Nobody can keep an object that goes. That is no reason to end the program.
    EXPECT_EQ(log.All().size(), 4U);
    EXPECT_TRUE(log.Text().starts_with("Error Lamp: An object with flows must be held"));
}

TEST(Task, ParametersAreValuesOrAreKept)
{
    using namespace Flows;
    // Neither owns flows nor can be copied, so a flow has no way to keep one that it gets by
    // reference or pointer.
    struct Service {
        Service(const Service&) = delete;
    };
    const auto lambda = [] {};
    static_assert(AreSafeParameters<> && AreSafeParameters<const decltype(lambda)&, std::string>);
    // References and pointers to an owner of flows pass, because the flow keeps the owner. Values
    // pass as they are.
    static_assert(AreSafeParameters<Door&, const Door&, Door*, std::string, std::shared_ptr<const int>, const char*>);
    static_assert(AreSafeParameters<const TypeInfo&>);
    static_assert(!AreSafeParameters<Service&> && !AreSafeParameters<Door&, const Service&>);
    static_assert(!AreSafeParameters<Service*> && !AreSafeParameters<Door&, Service*>);
    static_assert(!AreSafeParameters<const std::string&> && !AreSafeParameters<std::string&&>);
    static_assert(!AreSafeParameters<int&> && !AreSafeParameters<Door&, const std::unique_ptr<int>&>);
    // Views and spans are values, but they point into memory that the flow doesn't keep.
    static_assert(!AreSafeParameters<std::string_view> && !AreSafeParameters<Door&, int, std::span<int>>);
    static_assert(!AreSafeParameters<std::initializer_list<int>>);
    static_assert(
        AreSafeParameters<std::vector<std::shared_ptr<Door>>, std::map<int, std::string>, std::set<const char*>>);
    // Containers are judged by their elements. Even Door*, which passes as a parameter of its own,
    // is refused inside one.
    static_assert(!AreSafeParameters<std::vector<Door*>> && !AreSafeParameters<std::map<int, const Service*>>);
    static_assert(!AreSafeParameters<std::optional<std::string_view>>);
}

TEST(Task, ALambdaIsKeptAndItsCallRefused)
{
    const LogLines log;
    std::string steps;
    const auto captured = std::make_shared<std::string>("kept");
    // Forget gets the lambda itself, not its call, and keeps it with its captures until the flow
    // ends.
    Forget([=, &steps]() -> Task<> {
        co_await NextUpdate();
        steps += *captured;
    });
    TestLoop().Frames(1);
    EXPECT_EQ(steps, "kept");

    // Whatever the flow waits for may refer to its captures as well, so all of it must go.
    const auto call = [&] {
        // The lambda is a temporary that dies with this statement, while the flow it began still
        // waits. The inner lambda reaches the text through it, so neither may go on.
        return [=, &steps]() -> Task<> {
            co_await Start([&]() -> Task<> {
                co_await NextUpdate();
                steps += *captured;
            });
        }();
    };
    Task<> kept;
    EXPECT_THROW(kept = call(), Errors::InvalidOperation);
    std::vector<Task<>> all;
    EXPECT_THROW(all.push_back(call()), Errors::InvalidOperation);
    EXPECT_EQ(log.Text(), "");
    // Forget reports the refusal in the log, where keeping the task threw it.
    Forget(call(), Log("Door"));
    EXPECT_TRUE(log.Text().starts_with("Error Door: The captures of a lambda that waits die with it")) << log.Text();
    TestLoop().Frames(2);
    EXPECT_EQ(steps, "kept");
    // Every refused flow has let go of its copy, and the frames before added nothing to the text.
    EXPECT_EQ(captured.use_count(), 1);

    Forget([=, &steps]() -> Task<> { // one that doesn't wait may be called
        steps += " called";
        co_return;
    }());
    EXPECT_EQ(steps, "kept called");
}

TEST(Task, ALambdaThatWaitsEndsWithItsTask)
{
    const LogLines log;
    int steps = 0;
    const auto play = [&]() -> Task<> {
        std::vector<int> scene(1000);
        // The music counts in a vector of the flow around it, so going on after that flow's end
        // would write to freed memory.
        const Task<> music = Start([&]() -> Task<> {
            for (;; scene.at(500)++) {
                steps++;
                co_await NextUpdate();
            }
        });
        co_await NextUpdate();
        throw Errors::Cancelled(); // nobody awaits the music any more
    };
    Forget(play);
    TestLoop().Frames(5);
    // One step at the start and one in the first frame, where the music waited first and so goes
    // on before play throws. The four frames left add none.
    EXPECT_EQ(steps, 2);
    EXPECT_EQ(log.Text(), "Error: A lambda still waited when its task went away. Await the task, or give the lambda to "
                          "Forget.");
}

TEST(Task, NobodyWaitsForHisOwnEnd)
{
    class Settings final : public OwnsFlows {
    public:
        Task<> Load()
        {
            // The flow waits for an update first, so _loading is set before LoadLanguage awaits
            // it. That closes the circle: the task waits for a flow that waits for the task.
            return _loading = Start([this]() -> Task<> {
                       co_await NextUpdate();
                       co_await LoadLanguage();
                   });
        }

    private:
        Task<> LoadLanguage() { co_await _loading; } // the settings name it
        Task<> _loading;
    };
    // The circle must end in an error, since Finish would otherwise run frames for ever.
    EXPECT_THROW(TestLoop().Finish(std::make_shared<Settings>()->Load()), Errors::InvalidOperation);
}

TEST(Completion, EachRoundWaitsForItsOwnAnswer)
{
    TestLoop game;
    CancelSource left;
    std::string steps;
    Completion<int> choice;
    const Task<> menu = Start([&]() -> Task<> {
        for (;;)
            steps += fmt::format("{} ", co_await choice.Ask(left.Token()));
    });
    for (const int answer : {1, 2}) {
        choice.Set(answer);
        // The second frame would show an answer that was heard twice.
        game.Frames(2);
    }
    Completion<int> moved = std::move(choice);
    // What is left behind counts as cancelled, so nobody waits there for an answer that goes
    // elsewhere.
    EXPECT_EQ(choice.AsTask().Status(), TaskStatus::Cancelled);
    // The open question of the menu moved along, so an answer to the new owner still reaches it.
    moved.Set(3);
    game.Frames(1);
    EXPECT_EQ(steps, "1 2 3 ");
    left.Cancel();
    game.Frames(1);
    EXPECT_EQ(menu.Status(), TaskStatus::Cancelled);
}
