/*
 * Measures how long a creature takes from a folder on disk to a texture. One creature of the
 * sample game is exported once in the wanted pixel format; each pass then reads that folder again,
 * sets the scale and makes the sheet's texture.
 */
#include "game/combat/creatures/CreaturePackages.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/creatures/CreatureExporter.hpp"
#include "game/resources/creatures/CreaturePackageReader.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {

/// Loads a creature's package from a folder into a texture. Must stay below 100 ms.
void PackageOpened(benchmark::State& state, CreatureExporter::Pixels pixels, float scale)
{
    const TestFolder folder;
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    const auto written = CreatureExporter::Export(*files, "25", folder, pixels);
    for (auto _ : state) {
        // Read inside the loop, because the files are part of the cost.
        CreaturePackage package = CreaturePackageReader::ReadFolder("25", written.front().Folder);
        package.Scale = scale;
        benchmark::DoNotOptimize(CreaturePackages::SheetTexture(package, {}));
    }
}

} // namespace

BENCHMARK_CAPTURE(PackageOpened, plain, CreatureExporter::Pixels::Indexed, 1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PackageOpened, smooth, CreatureExporter::Pixels::Rgba, 2)->Unit(benchmark::kMillisecond);
