/*
 * Measures complete pictures of three places, two peaceful and one with a fight, each in the plain
 * and the enhanced look. A saved game is loaded, the party is moved to the place and six seconds
 * are played before the timing starts. Each round then runs one frame and reads a pixel back.
 */
#include "engine/base/Random.hpp"
#include "engine/graphics/Renderer.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {

/// All that the window shows at a place at 8:00, drawn to its end. Counts the time of all threads: without a graphics
/// card several of them draw.
void WholePicture(benchmark::State& state, const char* place, bool isFight)
{
    EngineRandom() = Random(1); // the same fight each time
    GameOptions::Enhanced.Set(state.range(0) != 0);
    HeadlessGame game([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); }, 1280, 960);
    game.Finish(game.services.Get<IGameFlow>().LoadSave(SampleSave(2).string()));
    GameSession& session = game.services.Get<GameSession>();
    StandAt(session, place);
    // The session's place must be set before this, since the hotspots below are activated from its
    // position.
    game.services.Get<WorldRuntime>().Party()->SyncToCamera();
    game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    game.Play(6);
    // A picture of the wrong situation would give a figure that can't be compared, so the run is
    // given up.
    if (game.services.Get<IFightInView>().FightInProgress() != isFight)
        state.SkipWithError(isFight ? "Nobody fights." : "There is a fight.");

    const auto draw = [&, &renderer = game.services.Get<Renderer>()] {
        game.Frames(1);
        return renderer.ReadScreen(Rect{0, 0, 1, 1}).pixels[0]; // waits for the whole picture
    };
    // This first picture is drawn before the timing starts, so work that is done only once doesn't
    // count.
    if (draw() == Pixel{})
        state.SkipWithError("Nothing is drawn. Run this one by itself, with GALLIUM_NOOP=0.");
    for (auto _ : state)
        draw();
    // The option is static and outlives the game, so it is put back for the benchmarks that follow
    // in the same process.
    GameOptions::Enhanced.Set(false);
}

void InBothLooks(benchmark::internal::Benchmark* picture)
{
    // The two arguments arrive as state.range(0): 0 is the plain look, 1 the enhanced one.
    picture->ArgName("enhanced")->Arg(0)->Arg(1)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(WholePicture, forest, "1/10,16:22,28", false)->Apply(InBothLooks);
BENCHMARK_CAPTURE(WholePicture, village, "1/11,15:12,20", false)->Apply(InBothLooks);
BENCHMARK_CAPTURE(WholePicture, fight, "1/12,15:22,20", true)->Apply(InBothLooks);

} // namespace
