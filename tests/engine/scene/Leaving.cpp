/*
 * Ends a screen or the whole process at each wait of a flow and checks what the flow leaves
 * behind. Each test gives LeaveAtEachWait a function that builds a fresh scene and returns a
 * Scenario: the flow to run and the way to end it. The helper calls it anew for each run, so the
 * runs share only what the test resets itself.
 */
#include "engine/base/ProcessWide.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/Completion.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// Fades in, waits for an answer and shows it for a moment. Meanwhile a layer keeps clicks from what lies below.
class Question : public Component {
public:
    Task<int> AskAsync(std::shared_ptr<int> layers)
    {
        ++*layers;
        co_return co_await Finally(
            [this]() -> Task<int> {
                co_await Delay(0.2, Clock::Frame, Life());
                // This wait takes no token, so Life() can't end it. OnDestroy cancels _answer
                // instead.
                const int answer = co_await _answer.Ask();
                co_await NextUpdate(3, Life());
                Object().SetActive(false);
                co_return answer;
            },
            [=] { --*layers; });
    }
    // The delay goes without Life(), so the flow wakes after the component is destroyed and
    // Object() throws. The second test expects that very error.
    Task<> ForgetToLookAsync()
    {
        co_await Delay(0.2);
        Object().SetActive(false);
    }
    void Update() override
    {
        if (++_frames == 30)
            _answer.Set(5);
    }
    void OnDestroy() override { _answer.Cancel(); }

private:
    Completion<int> _answer;
    int _frames = 0;
};

} // namespace

TEST(Leaving, AScreenOrTheGameAtEachWait)
{
    const auto layers = std::make_shared<int>();
    int runs = 0;
    for (const bool endsGame : {false, true}) {
        const auto begin = [&] {
            ++runs;
            *layers = 0;
            const auto scene = std::make_shared<Scene>(FrameLoop::Current());
            Question& question = scene->Create("question").Add<Question>();
            // The end function holds the shared scene, which keeps it and question there for the
            // run.
            return Scenario{.flow = Start([=, &question]() -> Task<> { co_await question.AskAsync(layers); }),
                            .end = [=, &question] { endsGame ? ResetProcess() : scene->Destroy(&question.Object()); }};
        };
        // Destroying the object runs the cleanup and takes the count back to 0. After ResetProcess
        // the layer raised at the start is still counted, hence 1.
        LeaveAtEachWait(begin, [&] { EXPECT_EQ(*layers, endsGame ? 1 : 0); });
        EXPECT_EQ(*layers, 0); // the last run comes to its end
    }
    // Three waits and the run that gets through make four runs, once for each way to end.
    EXPECT_EQ(runs, 2 * 4);
}

TEST(Leaving, FindsAFlowThatForgetsToLook)
{
    const auto begin = [] {
        const auto scene = std::make_shared<Scene>(FrameLoop::Current());
        Question& question = scene->Create("question").Add<Question>();
        return Scenario{.flow = question.ForgetToLookAsync(),
                        .end = [=, &question] { scene->Destroy(&question.Object()); }};
    };
    EXPECT_NONFATAL_FAILURE(LeaveAtEachWait(begin), "The component is destroyed.");
}
