/*
 * Times the decoding of a zone table that has been blown up to about a megabyte. The table is
 * built and encoded once before the loop, so that only the extractor is measured.
 */
#include "game/resources/world/ZoneTableExtractor.hpp"
#include "sample/world/Shapes.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Zones.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

/// Repeats the valley's shapes until the table is as large as its pointers reach.
static Data LargestTable()
{
    constexpr std::size_t reach = 1 << 20;
    const ZoneTable shapes = Sample::ShapesOf(Sample::SampleSources(), 1);
    ZoneTable table = shapes;
    // Rounds down to stay within reach: if one set took 100,000 bytes, 1,048,576 / 100,000 would
    // give 10 sets, the first of which is already in the table.
    const std::size_t times = reach / Sample::Encode(table).size();
    for (std::size_t i = 1; i < times; i++)
        table.Entries.insert(table.Entries.end(), shapes.Entries.begin(), shapes.Entries.end());
    return Sample::Encode(table);
}

static void LargestZoneTableDecoded(benchmark::State& state)
{
    const Data file = LargestTable();
    for (auto _ : state) {
        Stream stream = Stream::Over(file);
        benchmark::DoNotOptimize(ZoneTableExtractor::Extract("Z01.TBL", stream));
    }
    state.counters["bytes"] = static_cast<double>(file.size());
}
BENCHMARK(LargestZoneTableDecoded)->Unit(benchmark::kMillisecond);
