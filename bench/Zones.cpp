/*
 * Measures the world itself: building zones, drawing them, probing the ground and moving the
 * party. Most benchmarks stand on a Land, whose constructor begins the sample game and builds the
 * first zone, so this is done before any timing. The place always travels through the session:
 * Enter writes it there, and the world is then built from it. A second resource provider
 * multiplies the things in each tile to load the builder far more heavily.
 */
#include "engine/assets/Assets.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/model/scene/ZoneSceneBuilder.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <benchmark/benchmark.h>
#include <ctime>
#include <malloc.h>

using namespace Quillmere;

namespace {

constexpr const char* Meadow = "1/10,16:12,10";

/// The made-up game with a party that stands in a zone.
class Land : public HeadlessGame {
public:
    explicit Land(std::string_view place = Meadow)
        : HeadlessGame([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); }, 1280, 960)
    {
        BeginSampleGame(session);
        Enter(place);
    }

    // The build takes no argument, so the session must hold the new place before it starts. Finish
    // then waits for the task, and the zone stands when this returns.
    void Enter(std::string_view place)
    {
        const auto at = Sample::Place::Parse(place, "bench");
        session.Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        session.Place.PositionX = at.X();
        session.Place.PositionY = at.Y();
        session.Place.Rotation = 0; // north
        Finish(world.BuildAsync());
    }
    void Leave()
    {
        // A frame follows the teardown so that work put off until the next frame is done before
        // the caller goes on.
        world.Teardown();
        Frames(1);
    }
    void Look()
    {
        // The target is made at the first look and kept, so later looks measure drawing and not
        // the making of a target.
        if (!world.Camera()->target)
            world.Camera()->target = std::make_shared<Target>("view", 1280, 528, Target::For::World);
        services.Get<Renderer>().DrawView(*world.Camera());
    }

    // Both references are bound after the base class is constructed and before the constructor's
    // body runs, which already uses them.
    GameSession& session = services.Get<GameSession>();
    WorldRuntime& world = services.Get<WorldRuntime>();
};

/// The valley with each thing twelve times: 20,000 in all.
class CrowdedValley final : public IResourceProviderService {
public:
    explicit CrowdedValley(std::shared_ptr<const Assets> pictures) : _pictures(std::move(pictures)) {}

protected:
    // Pictures come from the game's own assets, and everything else from the sample's files. A key
    // that the files don't have gives null.
    std::shared_ptr<void> Get(const std::string& key, const TypeInfo& type) override
    {
        if (type == TypeOf<Sprite>())
            return _pictures->Load(key, type).Result();
        return _files->CanProvideResource(key) ? Read(key, type) : nullptr;
    }

private:
    std::shared_ptr<void> Read(const std::string& key, const TypeInfo& type) const
    {
        auto record = _files->GetResource(type, key);
        if (key.ends_with(".WLD")) {
            // The cast relies on every record under a .WLD key being a WorldTile.
            auto& items = static_cast<WorldTile*>(record.get())->Items;
            // The copy is needed: inserting a vector's own range into itself isn't allowed, and
            // the list would grow with each pass.
            const std::vector<WorldItem> once = items;
            // Starts at 1 because the original items count as the first of the twelve.
            for (int i = 1; i < 12; i++)
                items.insert(items.end(), once.begin(), once.end());
        }
        return record;
    }

    const std::shared_ptr<const Assets> _pictures;
    std::shared_ptr<IResourceProvider> _files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
};

/// Must stay below a second.
void ZoneBuilt(benchmark::State& state, const char* place)
{
    // The zone is already built once here, so each timed round builds it again over the standing
    // one, without leaving it first.
    Land land(place);
    for (auto _ : state)
        land.Enter(place);
}
BENCHMARK_CAPTURE(ZoneBuilt, valley, Meadow)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ZoneBuilt, mine, "2/20,20:10,10")->Unit(benchmark::kMillisecond);

/// Must stay below five seconds.
void CrowdedZoneBuilt(benchmark::State& state)
{
    Land land;
    // This builder works beside the land's own world and shares its scene, assets and session.
    // Only the resources differ.
    const auto builder = std::make_shared<ZoneSceneBuilder>(ZoneSceneBuilder::Needs{
        .World = land.services.Share<Scene>(),
        .Assets = land.services.Share<Assets>(),
        .Resources = std::make_shared<CrowdedValley>(land.services.Share<Assets>()),
        .Session = land.services.Share<GameSession>(),
        .Preferences = land.services.Share<IPreferencesService>(),
    });
    for (auto _ : state)
        state.counters["things"] =
            static_cast<double>(land.Finish(builder->BuildZoneAsync(1))->Collision->Placements().size());
}
BENCHMARK(CrowdedZoneBuilt)->Unit(benchmark::kMillisecond);

/// Percent by which memory has grown since the third of a hundred builds. Must stay below 2.
void MemoryAfterAHundredZones(benchmark::State& state)
{
    // The third build is the baseline, so that what is loaded once and kept doesn't count as
    // growth. Both readings are taken after a zone has been left. With 200 MB in use after the
    // third and 203 MB after the hundredth, the result is 1.5.
    Land land;
    land.Leave();
    for (auto _ : state) {
        std::size_t third = 0;
        for (int i = 1; i <= 100; i++) {
            land.Enter(i % 2 == 0 ? "2/20,20:10,10" : Meadow);
            land.Leave();
            if (i == 3)
                third = mallinfo2().uordblks;
        }
        state.counters["growth"] = 100 * (static_cast<double>(mallinfo2().uordblks) / static_cast<double>(third) - 1);
    }
}
BENCHMARK(MemoryAfterAHundredZones)->Unit(benchmark::kMillisecond)->Iterations(1);

/// What the processor does for a picture of the world. Must stay below 4 ms.
void ZoneDrawn(benchmark::State& state)
{
    Land land;
    land.Look(); // sends pictures and shapes to the GPU
    for (auto _ : state)
        land.Look();
}
BENCHMARK(ZoneDrawn)->Unit(benchmark::kMillisecond);

/// Asks what ground lies ahead, each time at a new place. Must stay below 0.5 ms.
void GroundAtANewPlace(benchmark::State& state)
{
    Land land;
    const GameSession& party = land.session;
    int step = 0;
    for (auto _ : state) {
        // The step is taken modulo 64 first and then multiplied: the offsets run 400, 800 and so
        // on up to 25,200, then 0, and begin again.
        const int x = party.Place.PositionX + ++step % 64 * 400;
        const auto ground = land.world.Scene()->Collision->From(x, party.Place.PositionY, DetailLevel{});
        benchmark::DoNotOptimize(ground->ProbeWalkable(x, party.Place.PositionY, 0, 400));
    }
}
BENCHMARK(GroundAtANewPlace)->Unit(benchmark::kMillisecond);

/// A single step. Must stay below 1 ms.
void Step(benchmark::State& state)
{
    Land land;
    bool isForward = false; // a pond lies behind the party
    for (auto _ : state) {
        // Flipped before use, so the first step goes forward and each later one undoes the one
        // before. The party never gets far from its start, however many rounds are run.
        isForward = !isForward;
        const bool hasMoved = isForward ? land.world.Party()->MoveForward() : land.world.Party()->MoveBackward();
        if (!hasMoved)
            state.SkipWithError("the party doesn't move");
    }
}
BENCHMARK(Step)->Unit(benchmark::kMillisecond);

double ProcessorMilliseconds()
{
    // This is the processor time of the whole process, all threads together, so time spent asleep
    // doesn't count. The multiplication is done in double, which keeps fractions of a millisecond.
    return static_cast<double>(std::clock()) * 1000 / CLOCKS_PER_SEC;
}

/// The longest frame of a walk over 200 borders of tiles, drawing included. Must stay below 16 ms.
void GlideOverBorders(benchmark::State& state)
{
    Land land("1/10,16:12,1");
    const GameSession& party = land.session;
    land.Look();
    for (auto _ : state) {
        double longest = 0;
        int way = -1;
        for (int borders = 0, y = party.Place.WorldY(); borders < 200;) {
            // Each frame is timed by hand, because the benchmark's own figure covers the whole
            // walk and would hide a single slow frame.
            const double before = ProcessorMilliseconds();
            land.Frames(1);
            land.world.Party()->Glide(way, TestLoop::Step, 4);
            land.Look();
            longest = std::max(longest, ProcessorMilliseconds() - before);
            if (std::exchange(y, party.Place.WorldY()) != y) {
                // Turning round at a border sends the party back over the same one, so 200
                // crossings need only a small stretch of land.
                way = -way;
                borders++;
            }
        }
        state.counters["longest"] = longest;
    }
}
// One round already holds 200 crossings; the counter is the figure that matters.
BENCHMARK(GlideOverBorders)->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace
