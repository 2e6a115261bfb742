/*
 * Times two jobs of the platform layer: saving a store of a hundred bindings after one change, and
 * starting a web request up to the first poll after it. Waiting for the request to fail isn't
 * timed.
 */
#include "engine/platform/PreferenceStore.hpp"
#include "engine/platform/WebClient.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

static void FlushPreferences(benchmark::State& state)
{
    const Path file = std::filesystem::temp_directory_path() / "quillmere-bench.json";
    PreferenceStore store(file);
    for (int i = 0; i < 100; i++)
        store.Set(fmt::format("input binding {}", i), "<Keyboard>/upArrow");
    int changes = 0;
    for (auto _ : state) {
        // A new number in each round, so that Flush has a change to write.
        store.Set("changes", ++changes);
        store.Flush();
    }
    std::filesystem::remove(file);
}
// Wall-clock time, since processor time would leave out any waiting for the disk.
BENCHMARK(FlushPreferences)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// The cost of a web request for its frame; nobody listens at that address.
static void AskTheWeb(benchmark::State& state)
{
    WebClient web;
    for (auto _ : state) {
        const auto answer = web.Get("http://127.0.0.1:1/", std::chrono::minutes(1), 100);
        web.Poll();
        state.PauseTiming();
        while (!answer.IsDone())
            web.Poll();
        try {
            answer.Result();
        } catch (const Errors::InputOutput&) { // expected, so not reported
        }
        state.ResumeTiming();
    }
}
BENCHMARK(AskTheWeb)->Unit(benchmark::kMicrosecond);
