/*
 * Times the drawing of all sample pictures and the making of the whole sample game from sources
 * fetched beforehand.
 */
#include "sample/art/Gallery.hpp"
#include "sample/writer/GameFiles.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {

void DrawSamplePictures(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(Sample::DrawAll());
}

void MakeSampleGame(benchmark::State& state)
{
    const Sample::Sources& sources = Sample::SampleSources();
    for (auto _ : state)
        benchmark::DoNotOptimize(Sample::MakeGame(sources));
}

} // namespace

// Goes by the wall clock instead of the main thread's CPU time.
BENCHMARK(DrawSamplePictures)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(MakeSampleGame)->Unit(benchmark::kMillisecond)->UseRealTime();
