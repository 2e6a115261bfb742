/*
 * Runs the registered benchmarks, with the command line's options, after setting up memory.
 */
#include "engine/platform/System.hpp"

#include <benchmark/benchmark.h>

int main(int count, char** words)
{
    Quillmere::KeepFreedMemory(); // as the game does
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
