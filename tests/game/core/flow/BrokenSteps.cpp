/*
 * Runs eight flows of GameFlow again and again, each time with another step failing, and checks
 * that the player ends on the title or the travel screen with the flow no longer busy. The doubles
 * of loader, world, dialogue, scenes and screens hold a reference to one Steps, so assigning to
 * that object resets them all at once. What else the flow needs comes from a HeadlessGame, which
 * must therefore exist first.
 */
#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/flow/GameFlow.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// What a flow does to the game, step by step. One of them breaks.
struct Steps {
    // Counted from 0. With -1 no step breaks, as the count never has that value.
    int breaksAt = -1;
    int taken = 0;
    std::string broken;

    void Take(const char* name)
    {
        // Compares the count before raising it, so breaksAt = 0 hits the first step. The count
        // passes that value just once, so the steps by which a flow recovers go through.
        if (taken++ != breaksAt)
            return;
        broken = name;
        throw Errors::InvalidData(name);
    }
    Task<> TakeAsync(const char* name)
    {
        // The step is taken inside the function given to Start, whereas the loader and the world
        // throw straight at their caller. The name is kept as a bare pointer, which is fine for
        // the literals used here.
        return Start([this, name] { Take(name); });
    }
    template <class T>
    Task<T> TakeAsync(const char* name, T answer)
    {
        return Start([this, name, answer] {
            Take(name);
            return answer;
        });
    }
};

// Counts a step and then lets the real loader do its work, so the session holds a proper game
// afterwards.
struct Loader final : IGameStateLoader {
    Steps& steps;
    const std::shared_ptr<IGameStateLoader> real;

    Loader(Steps& steps, std::shared_ptr<IGameStateLoader> real) : steps(steps), real(std::move(real)) {}
    bool LoadNewGame() override
    {
        steps.Take("new game");
        return real->LoadNewGame();
    }
    bool ApplyChapterStart(int chapter) override
    {
        steps.Take("chapter");
        return real->ApplyChapterStart(chapter);
    }
    // Loads a new game whatever the name, so SAVE00.GAM need not exist. It counts as the step "new
    // game".
    bool LoadFromSave(const std::string&) override { return LoadNewGame(); }
    bool LoadFromFile(const std::string&) override { return LoadNewGame(); }
};

struct World final : IWorldRuntime {
    Steps& steps;
    bool isBuilt = false;

    explicit World(Steps& steps) : steps(steps) {}
    Task<> BuildAsync() override
    {
        // Taken before the flag is set: a build that breaks leaves no world behind.
        steps.Take("build");
        isBuilt = true;
        return {};
    }
    void Teardown() override
    {
        // The flag falls before the step, the other way round from BuildAsync, so even a teardown
        // that breaks leaves the world gone. The test later compares this flag with the screen
        // shown.
        isBuilt = false;
        steps.Take("teardown");
    }
    bool IsBuilt() const override { return isBuilt; }
    bool Underground() const override { return false; }
    std::shared_ptr<const ZoneDefinition> Zone() const override { return {}; }
    WorldCamera* Camera() const override { return nullptr; }
    PartyMovement* Party() const override { return nullptr; }
    void RefreshTravelFov() override {}
    void RedrawEncounterActors() override {}
    Connection TurnToSpeaker(int) override { return {}; }
    Connection CutNearSprites() override { return {}; }
    void ExposeStash(RuntimeContainer&) override {}
};

struct Dialogs final : IDialogManager {
    Steps& steps;
    // Borrowed from the session and set once the game exists. It must be set before a flow runs,
    // as RunChapterSetup uses it unchecked.
    PartyMembers* party = nullptr;

    explicit Dialogs(Steps& steps) : steps(steps) {}
    Task<int> ShowById(int, CancelToken) override { return steps.TakeAsync("dialogue", 0); }
    void RunChapterSetup(int) override
    {
        steps.Take("set-up");
        // Leaves a party of one, member 0, as the chapter's own script does not run here.
        party->SetActiveParty(1, std::array<std::uint8_t, 1>{});
    }
    void ClearDialog() override { steps.Take("clear"); }
};

// One object serves as both interfaces, so films, scripts, books and credits draw on the same
// count.
struct Scenes final : ICutscenePresenter, IBookScreens {
    Steps& steps;

    explicit Scenes(Steps& steps) : steps(steps) {}
    ScreenPtr View() override { return {}; }
    // Answers false for the intro and true for other films.
    Task<bool> PlayCutsceneAsync(std::string, bool isIntro) override { return steps.TakeAsync("scene", !isIntro); }
    Task<bool> PlayCutsceneTagsAsync(CutsceneTags) override { return steps.TakeAsync("scripts", true); }
    std::optional<SlotPicture> TryGetSlotResources(int) const override { return {}; }
    void Cancel() override {}
    Task<bool> ShowBookAsync(std::string) override { return steps.TakeAsync("book", true); }
    Task<bool> PlayCreditsAsync(int) override { return steps.TakeAsync("credits", false); }
    Task<> OpenContentsAsync() override { return {}; }
    Task<> ShowMapNoteAsync(int) override { return {}; }
};

// Only showing is a step. Hiding does nothing and cannot break.
struct Screen final : IScreen {
    Steps& steps;

    explicit Screen(Steps& steps) : steps(steps) {}
    Task<> ShowAsync(bool) override { return steps.TakeAsync("screen"); }
    Task<> HideAsync(bool) override { return {}; }
};

} // namespace

TEST(GameFlow, ABrokenStepLeadsToAScreenThatWorks)
{
    Steps steps;
    const auto scenes = std::make_shared<Scenes>(steps);
    const auto dialogs = std::make_shared<Dialogs>(steps);
    // Put in while the game is being set up, so that its own services get these doubles too.
    HeadlessGame game([&](Services& s) {
        s.Put<IDialogManager, IChapterSetup>(dialogs);
        s.Put<ICutscenePresenter>(scenes);
        s.Put<IBookScreens>(scenes);
    });
    Services& s = game.services;
    const auto title = std::make_shared<Screen>(steps), travel = std::make_shared<Screen>(steps);
    const auto world = std::make_shared<World>(steps);
    // A second flow, built by hand and not taken from the services, because its world, loader and
    // screens have to be the doubles.
    const auto flow = std::make_shared<GameFlow>(GameFlow::Needs{
        .Session = s.Share<GameSession>(),
        .Upkeep = s.Share<PartyUpkeepService>(),
        .Loader = std::make_shared<Loader>(steps, s.Share<IGameStateLoader>()),
        .Preferences = s.Share<IPreferencesService>(),
        .Navigator = s.Share<ScreenNavigator>(),
        .Layers = s.Share<IInputLayerStack>(),
        .World = world,
        .Triggers = std::make_shared<IHotspotService>(),
        .Dialogs = dialogs,
        .Towns = s.Share<ILocationScenePlayer>(),
        .Cutscenes = scenes,
        .Books = scenes,
        .Map = s.Share<FullMapView>(),
        .Scenes = s.Share<ChapterScenesPlayer>(),
        .GroundPile = s.Share<GroundPileFlow>(),
        .Title = [&]() -> ScreenPtr { return title; },
        .Travel = [&]() -> ScreenPtr { return travel; },
        .GiveUp = [](std::exception_ptr) { ADD_FAILURE() << "the title can be shown"; },
    });
    GameSession& session = s.Get<GameSession>();
    dialogs->party = &session.Party;

    const std::pair<const char*, std::function<void()>> flows[] = {
        {"Boot", [&] { game.Finish(flow->Boot()); }},
        {"ShowMainMenu", [&] { game.Finish(flow->ShowMainMenu()); }},
        {"StartNewGame", [&] { game.Finish(flow->StartNewGame(true)); }},
        {"GoToChapter", [&] { game.Finish(flow->GoToChapter(2)); }},
        {"LoadSave", [&] { game.Finish(flow->LoadSave("SAVE00.GAM")); }},
        {"EnterWorld", [&] { game.Finish(flow->EnterWorld()); }},
        {"TransitionTo", [&] { game.Finish(flow->TransitionTo({.ZoneNumber = session.Place.CurrentZone + 1})); }},
        {"FinishChapter",
         [&] {
             // Marks the chapter as over. PumpWorldLoop returns no task to finish, so the test
             // plays on until the flow is idle.
             session.Progress.ChapterTransitionPending = 1;
             flow->PumpWorldLoop();
             game.PlayUntil([&] { return !flow->Busy(); });
         }},
    };
    for (const auto& [name, run] : flows) {
        // Moves the break one step further each time until a run gets through whole. A flow of
        // three steps breaks at 0, 1 and 2; at 3 nothing breaks and the loop ends.
        for (int at = 0;; at++) {
            // Disarmed first, so that the way back into the world cannot fail.
            steps = {};
            game.Finish(flow->EnterWorld()); // from where a flow has the most to do
            // Starts the count at 0 again, so the steps of EnterWorld above are not part of it.
            steps = {.breaksAt = at};
            // Opened after that, so the error looked for below must come from the flow under test.
            LogLines log;
            run();
            if (steps.broken.empty())
                break;
            SCOPED_TRACE(fmt::format("{}, {} (step {})", name, steps.broken, at));
            const ScreenPtr shown = s.Get<ScreenNavigator>().Current();
            EXPECT_TRUE(shown == title || shown == travel);
            // The travel screen needs a built world, and the title must not leave one standing.
            EXPECT_EQ(shown == travel, world->isBuilt);
            EXPECT_FALSE(flow->Busy());
            EXPECT_TRUE(log.Text().find("Error ") != std::string::npos) << log.Text();
        }
        // Holds the count of the last, unbroken run. A flow that took no step at all would
        // otherwise pass without a single check.
        EXPECT_GT(steps.taken, 0) << name;
    }
}
