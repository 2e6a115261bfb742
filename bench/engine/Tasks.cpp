/*
 * Times coroutine tasks: plain calls that finish at once, flows that wait for the next frame or
 * for a test, and a long queue of changes. Forget starts flows that nobody awaits, and FrameLoop's
 * Frame moves the waiting ones on.
 */
#include "engine/base/ProcessWide.hpp"
#include "engine/tasks/Completion.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <benchmark/benchmark.h>

#include <queue>

using namespace Quillmere;

namespace {

// Not inlined, so that the call and its coroutine stay in the timing.
[[gnu::noinline]] Task<int> Answer(int value)
{
    co_return value;
}

// Gives the same kind of answer as the free function, but from a member of a shared object that
// derives from OwnsFlows. Comparing the two benchmarks shows what that adds.
class Asker final : public OwnsFlows {
public:
    [[gnu::noinline]] Task<int> Answer() { co_return _value; }

private:
    int _value = 7;
};

/// Runs changes one after another, as the stack of screens does. The first flow to find the queue idle works it off.
class Queue final : public OwnsFlows {
public:
    Task<> Do(std::function<Task<>()> change)
    {
        const auto done = std::make_shared<Completion<>>();
        _changes.push([change = std::move(change), done]() -> Task<> {
            co_await change();
            done->Set();
        });
        if (!std::exchange(_isBusy, true)) {
            // Popped only after the await, because the running lambda still uses its captures,
            // which live in the queue's front element. Changes pushed meanwhile are picked up by
            // the same loop.
            for (; !_changes.empty(); _changes.pop())
                co_await _changes.front()();
            _isBusy = false;
        }
        // Already set for the flow that ran the loop. The others wait here until that flow has
        // reached their change.
        co_await done->AsTask();
    }

private:
    std::queue<std::function<Task<>()>> _changes;
    bool _isBusy = false;
};

void StartFinishAndAwait(benchmark::State& state)
{
    Forget([&]() -> Task<> {
        for (auto _ : state)
            benchmark::DoNotOptimize(co_await Answer(5));
    });
}
BENCHMARK(StartFinishAndAwait);

void TheSameOfAKeptObject(benchmark::State& state)
{
    const auto asker = std::make_shared<Asker>();
    Forget([&]() -> Task<> {
        for (auto _ : state)
            benchmark::DoNotOptimize(co_await asker->Answer());
    });
}
BENCHMARK(TheSameOfAKeptObject);

void WaitOneFrameAndEnd(benchmark::State& state)
{
    constexpr int Flows = 1000;
    for (auto _ : state) {
        // The lambda captures nothing, so its coroutine can go on after the temporary lambda is
        // gone.
        for (int i = 0; i < Flows; ++i)
            Forget([]() -> Task<> { co_await NextUpdate(); }());
        FrameLoop::Current().Frame(0.01);
    }
    state.SetItemsProcessed(state.iterations() * Flows);
}
BENCHMARK(WaitOneFrameAndEnd);

void WakeAThousandEachFrame(benchmark::State& state)
{
    for (int i = 0; i < 1000; ++i) {
        Forget([]() -> Task<> {
            for (;;)
                co_await NextUpdate();
        }());
    }
    for (auto _ : state)
        FrameLoop::Current().Frame(0.01);
    ResetProcess();
}
BENCHMARK(WakeAThousandEachFrame)->Unit(benchmark::kMicrosecond);

void AskAThousandTestsEachFrame(benchmark::State& state)
{
    bool isOver = false;
    for (int i = 0; i < 1000; ++i)
        Forget(Task<>(Until([&] { return isOver; })));
    for (auto _ : state)
        FrameLoop::Current().Frame(0.01);
    // The flows' tests refer to the local isOver, so none may be asked after this function
    // returns.
    ResetProcess();
}
BENCHMARK(AskAThousandTestsEachFrame)->Unit(benchmark::kMicrosecond);

void HundredThousandQueuedChanges(benchmark::State& state)
{
    for (auto _ : state) {
        const auto queue = std::make_shared<Queue>();
        Completion<> start;
        // The first change waits for start and keeps the queue busy, so the 100,000 that follow
        // pile up until Set.
        Forget(queue->Do([&] { return start.AsTask(); }));
        // Passed as a parameter, the pointer is copied into the coroutine. A capture would end
        // with the temporary lambda.
        for (int i = 0; i < 100'000; ++i)
            Forget([](std::shared_ptr<Queue> queue) -> Task<> { co_await queue->Do([] { return Task<>(); }); }(queue));
        start.Set();
        FrameLoop::Current().Frame(0.01);
    }
}
BENCHMARK(HundredThousandQueuedChanges)->Unit(benchmark::kMillisecond);

} // namespace
