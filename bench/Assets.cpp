/*
 * Measures how pictures, fonts and mod files get from the disk to the screen. Four of the
 * benchmarks share one sample game, which is written to a temporary folder at first use; its
 * locator and provider serve the keys from there. Because its caches outlive a benchmark, those
 * that want a cold start clear them at the top of each pass. The search through mods uses a folder
 * of its own and needs no game.
 */
#include "engine/assets/Assets.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/assets/FntTrueType.hpp"
#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/assets/overrides/OverrideFiles.hpp"
#include "game/assets/overrides/OverrideResourceLocator.hpp"
#include "game/log/LogManager.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/ImageSet.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/TestFolder.hpp"

#include <benchmark/benchmark.h>
#include <fstream>
#include <malloc.h>

using namespace Quillmere;

namespace {
/// The made-up game, with its log in a file.
class Game {
public:
    Game()
    {
        // The members are made before this body runs, so the folder exists when the log file is
        // opened in it.
        LogManager::Initialize(folder / "bench.log");
        assets.locators.push_back(std::make_shared<OrvResourceLocator>(files));
        assets.providers.push_back(provider);
    }
    ~Game()
    {
        // The sink goes first, so nothing is written to bench.log while its folder is removed.
        SetLogSink({});
        std::filesystem::remove_all(folder);
    }

    // The order of these members matters: the folder is filled before `files` opens it, and
    // `provider` takes both `assets` and `files`.
    const Path folder = WriteFiles();
    const std::shared_ptr<const IResourceProvider> files = ResourceProviderFactory::CreateResourceProvider(folder);
    Assets assets;
    std::shared_ptr<OrvResourceProvider> provider = std::make_shared<OrvResourceProvider>(assets, files);

private:
    static Path WriteFiles()
    {
        Path folder = std::filesystem::temp_directory_path() / "quillmere-bench";
        std::filesystem::create_directories(folder);
        Sample::MakeGame(Sample::SampleSources()).WriteTo(folder);
        return folder;
    }
};

Game& TheGame()
{
    // Made at the first call, so a run of KeyOfNoMod alone never writes the game's files.
    static Game game; // takes a moment to make
    return game;
}

/// A picture that was loaded before, asked for by a screen that opens again.
void CachedLoad(benchmark::State& state)
{
    Game& game = TheGame();
    AddressableResourceProviderService service(game.assets);
    for (auto _ : state)
        benchmark::DoNotOptimize(service.Load<const Sprite>("BICONS1.BMX#1"));
}

/// The options screen with all its buttons and its pointers: from the archive to the first frame.
void MenuScreen(benchmark::State& state)
{
    Game& game = TheGame();
    Renderer renderer(1600, 1200);
    for (auto _ : state) {
        // Without this only the first pass would read from the archive.
        game.provider->ClearCaches();
        // A new panel for each pass, or the pictures of earlier passes would pile up in the
        // screen.
        Ui::Panel panel;
        const Ui::ElementPtr screen = panel.Open("menu", 0);
        const auto show = [&](const std::string& key) {
            const auto picture = std::make_shared<Ui::Element>();
            picture->Style()
                .Width(Ui::Px(10))
                .Height(Ui::Px(10))
                .BackgroundImage(*game.assets.Load<const Sprite>(key).Result());
            screen->Add(picture);
        };
        show("OPTIONS0.SCX");
        for (const std::string set : {"BICONS1.BMX", "BICONS2.BMX", "POINTERG.BMX"}) {
            const std::size_t count = game.assets.Load<const ImageSet>(set).Result()->Images.size();
            for (std::size_t i = 0; i < count; i++)
                show(fmt::format("{}#{}", set, i));
        }
        panel.Update();
        renderer.BeginFrame();
        panel.Draw(renderer);
    }
}

/// Shows each picture of the game once. The counter tells how much memory is held afterwards.
void AllPictures(benchmark::State& state)
{
    Game& game = TheGame();
    for (auto _ : state) {
        game.provider->ClearCaches();
        // Taken after the caches are cleared. Big blocks are mapped by malloc outside its heaps
        // and counted in hblkhd alone, so both figures are needed.
        const std::size_t before = mallinfo2().uordblks + mallinfo2().hblkhd;
        for (const std::string& key : game.assets.locators.front()->Keys()) {
            if (key.ends_with(".SCX"))
                game.assets.Load<const Sprite>(key);
            // Keys of other kinds leave a null set, and the loop below then ends at once. A set of
            // three is asked for as #0, #1 and #2.
            const auto set = key.ends_with(".BMX") ? game.assets.Load<const ImageSet>(key).Result() : nullptr;
            for (std::size_t i = 0; set && i < set->Images.size(); i++)
                game.assets.Load<const Sprite>(fmt::format("{}#{}", key, i));
        }
        // The division makes mebibytes: 3,145,728 bytes more than before are reported as 3.
        state.counters["HeldMB"] = static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd - before) / (1 << 20);
    }
}

void BuildFont(benchmark::State& state)
{
    // Loaded outside the loop, so that only the conversion is timed.
    const auto font = TheGame().assets.Load<const FontResource>("BOOK.FNT").Result();
    for (auto _ : state)
        benchmark::DoNotOptimize(FntTrueType::Build(*font, "Book"));
}
} // namespace

static std::shared_ptr<const OverrideFiles> TenMods()
{
    const TestFolder folder;
    std::vector<Path> mods;
    for (int mod = 0; mod < 10; mod++) {
        // The path is put together from the new element at once, so no reference into the vector
        // is left when it grows.
        const Path pictures = mods.emplace_back(folder / std::to_string(mod)) / "BMX/THINGS";
        std::filesystem::create_directories(pictures);
        for (int picture = 0; picture < 2000; picture++)
            std::ofstream(pictures / fmt::format("{}.png", picture)); // empty files will do
    }
    return std::make_shared<OverrideFiles>(mods); // lists the mods' files once
}

/// A key that none of ten mods has, each with 2,000 pictures.
static void KeyOfNoMod(benchmark::State& state)
{
    // The library may call this function several times to find a good number of passes; static
    // keeps it from writing the 20,000 files each time.
    static const auto files = TenMods();
    OverrideResourceLocator locator(files);
    for (auto _ : state)
        benchmark::DoNotOptimize(locator.Locate("OTHERS.BMX#3@OPTIONS.PAL", &TypeOf<Texture>()));
}

BENCHMARK(KeyOfNoMod)->Unit(benchmark::kMicrosecond);
BENCHMARK(CachedLoad)->Unit(benchmark::kMicrosecond);
BENCHMARK(MenuScreen)->Unit(benchmark::kMillisecond);
BENCHMARK(AllPictures)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(BuildFont)->Unit(benchmark::kMicrosecond);
