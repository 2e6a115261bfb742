#include "game/resources/SaveGameExtractor.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

static void SaveDecoded(benchmark::State& state)
{
    const Data body(SaveGameOffsets::BodySize, std::byte{1});
    for (auto _ : state) {
        Stream stream = Stream::Over(body);
        benchmark::DoNotOptimize(SaveGameExtractor::Extract("STARTUP.GAM", stream));
    }
}
BENCHMARK(SaveDecoded)->Unit(benchmark::kMillisecond);
