/*
 * Times three steps in the life of a save: decoding its bytes in memory, loading one from the disk
 * into a running game, and writing one back. Each benchmark prepares its input once, and the loop
 * repeats only the step in question.
 */
#include "engine/base/Files.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

static void SaveDecoded(benchmark::State& state)
{
    // The bytes are all 1 instead of a real save, so this needs no game files and only the size
    // has to be right.
    const Data body(SaveGameOffsets::BodySize, std::byte{1});
    for (auto _ : state) {
        Stream stream = Stream::Over(body);
        benchmark::DoNotOptimize(SaveGameExtractor::ExtractShared("STARTUP.GAM", stream));
    }
}
BENCHMARK(SaveDecoded)->Unit(benchmark::kMillisecond);

// Loads a save from the disk into the running game, with the tables that go with it.
static void SaveLoaded(benchmark::State& state)
{
    // Log lines are swallowed while loading is timed. The former sink is kept to be put back at
    // the end.
    const LogSink printed = SetLogSink([](LogLevel, std::string_view, std::string_view, const std::exception_ptr&) {});
    HeadlessGame game;
    IGameStateLoader& loader = game.services.Get<IGameStateLoader>();
    const std::string path = TestSaves::ExtrasOf(SampleGame()) / "TestSaves/SAVE01.GAM";
    for (auto _ : state) {
        if (!loader.LoadFromFile(path))
            state.SkipWithError("The save was refused");
    }
    // Reached after a refused save, too, since SkipWithError ends the loop but doesn't leave the
    // function.
    SetLogSink(printed);
}
BENCHMARK(SaveLoaded)->Unit(benchmark::kMillisecond);

// Writes a save of the running game to the disk.
static void SaveWritten(benchmark::State& state)
{
    Stream stream = Stream::Open(SampleGame() / "STARTUP.GAM");
    GameSession session;
    session.Initialize(SaveGameExtractor::ExtractShared("STARTUP.GAM", stream), GameSessionSource::LoadSave);
    const TestFolder folder;
    // Each pass writes to the same path, so the folder doesn't fill up however many passes are
    // run.
    for (auto _ : state)
        WriteFile(folder / "SAVE01.GAM", SaveGameWriter::Write(session, "Supper").Bytes);
}
BENCHMARK(SaveWritten)->Unit(benchmark::kMillisecond);
