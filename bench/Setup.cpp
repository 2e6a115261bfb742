/*
 * Times two steps of setting up the game: opening a crowded folder in the file dialog, and
 * unpacking the sample game from an installer. Both write their files to a test folder before the
 * loop starts.
 */
#include "engine/platform/Folders.hpp"
#include "game/content/import/GameFilesImport.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "sample/sold/Sold.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <benchmark/benchmark.h>
#include <fstream>

using namespace Quillmere;

namespace {

/// Opens a folder of 20,000 files to choose from. Must stay below 100 ms.
void LargeFolderOpened(benchmark::State& state)
{
    HeadlessGame game;
    const TestFolder folder;
    // As 7919 and 20,000 share no factor, each number comes up exactly once but out of order: 0,
    // 7919, 15838, 3757 and so on.
    for (int i = 0; i < 20'000; i++)
        std::ofstream(folder / fmt::format("Photo {} of the holidays.jpg", i * 7919 % 20'000));
    FileDialog& dialog = game.services.Get<FileDialog>();
    for (auto _ : state) {
        dialog.Pick({.Title = "Browse…", .InitialPath = folder});
        game.panel.Update();
        // Closing the dialog readies the next pass and isn't timed.
        state.PauseTiming();
        dialog.Cancel();
        game.Frames(1);
        state.ResumeTiming();
    }
}
BENCHMARK(LargeFolderOpened)->Unit(benchmark::kMillisecond);

/// Unpacks the made-up game from its installer.
void InstallerUnpacked(benchmark::State& state)
{
    const TestFolder folder;
    Sample::WriteSold(SampleGame(), folder);
    for (auto _ : state)
        benchmark::DoNotOptimize(
            GameFilesImport::FromGogInstaller(folder / "setup_thornwake_1.02.exe", folder / "original"));
}
BENCHMARK(InstallerUnpacked)->Unit(benchmark::kMillisecond);

} // namespace
