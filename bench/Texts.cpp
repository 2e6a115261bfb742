/*
 * Times the filling of text templates with named arguments: one with two plain numbers, one with a
 * word and two counts, of which one is 1.
 */
#include "game/text/UiTemplates.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

static void TemplateWithTwoArguments(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(UiTemplates::Format(UiTemplates::HudCurrentOfMax, {{"current", 31}, {"max", 45}}));
}
BENCHMARK(TemplateWithTwoArguments);

static void TemplateWithPlurals(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(UiTemplates::Format(UiTemplates::MoneyProse, {{"case", "both"}, {"s", 12}, {"r", 1}}));
}
BENCHMARK(TemplateWithPlurals);
