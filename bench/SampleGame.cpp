#include "sample/art/Gallery.hpp"
#include "sample/writer/GameFiles.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {

/// Draws all pictures of the made-up game.
void DrawSamplePictures(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(Sample::DrawAll());
}

/// Makes all files of the made-up game from their sources.
void MakeSampleGame(benchmark::State& state)
{
    const Sample::Sources& sources = Sample::SampleSources();
    for (auto _ : state)
        benchmark::DoNotOptimize(Sample::MakeGame(sources));
}

} // namespace

BENCHMARK(DrawSamplePictures)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(MakeSampleGame)->Unit(benchmark::kMillisecond)->UseRealTime();
