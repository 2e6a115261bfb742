/*
 * Declares the object that takes the game between title, chapters, saves and the world behind
 * IGameFlow. What it works with comes in through one Needs bundle, which it keeps for its whole
 * life. The operations are coroutines, apart from Busy and PumpWorldLoop, which answer with a
 * plain bool. Two flags carry the state between them: whether a flow is running, and whether that
 * flow has left the world.
 */
#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/flow/ChapterScenesPlayer.hpp"
#include "game/core/flow/GroundPileFlow.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class IGameStateLoader;
class IHotspotService;
class IInputLayerStack;
class ILocationScenePlayer;
class IPreferencesService;
class IWorldRuntime;
class PartyUpkeepService;

class GameFlow final : public IGameFlow, public OwnsFlows {
public:
    // Shared ownership keeps these services alive at least as long as the flow that calls them.
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::shared_ptr<IGameStateLoader> Loader;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<IHotspotService> Triggers;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ILocationScenePlayer> Towns;
        std::shared_ptr<ICutscenePresenter> Cutscenes;
        std::shared_ptr<IBookScreens> Books;
        std::shared_ptr<FullMapView> Map;
        std::shared_ptr<ChapterScenesPlayer> Scenes;
        std::shared_ptr<GroundPileFlow> GroundPile;
        // Functions rather than finished screens, so a screen is asked for only when it is to be
        // shown.
        std::function<ScreenPtr()> Title, Travel;
        /// Ends the program with this error when not even the title can be shown.
        std::function<void(std::exception_ptr)> GiveUp;
    };
    explicit GameFlow(Needs needs);

    // QuitQuestion reads this too: without a built world, an active session counts as a running
    // game only while a flow is busy.
    bool Busy() const override { return _isBusy; }
    Task<> Boot() override;
    Task<> ShowMainMenu() override;
    Task<> StartNewGame(bool playChapterScenes) override;
    Task<bool> LoadSave(std::string path) override;
    Task<> GoToChapter(int chapter) override;
    Task<> EnterWorld() override;
    Task<ZoneTransitionKind> TransitionTo(Location destination, bool isSent = false) override;
    // Not a Task, so the caller has its answer at once and nothing can be awaited inside.
    bool PumpWorldLoop() override;
    Task<> PlayChapterScenesAsync(int chapter, ChapterScenesMode mode) override
    {
        // Goes straight to the scene player and not through Run, so this call doesn't touch
        // _isBusy itself.
        return _needs.Scenes->PlayAsync(chapter, mode);
    }

private:
    /// False when `body` failed or didn't run.
    Task<bool> Run(const char* flow, std::function<Task<>()> body);
    Task<> FinishChapter(int chapter);

    Task<> LeaveCurrentAsync();
    Task<> ShowTitleAsync();
    Task<> PlayIntroAsync();
    Task<bool> PlayOnce(ScreenPtr view, std::function<Task<bool>()> play);
    Task<bool> PauseBeforeRepeatAsync();
    Task<> BeginChapter(int chapter);
    Task<> ShowMapAndChapterDialogAsync();
    void FollowTeleport();
    Task<> EnterWorldCoreAsync();
    Task<> VisitQueuedPlaceAsync(PendingTeleport::Scene scene);

    const Needs _needs;
    const Logger _logger = Logger::For<GameFlow>();
    bool _isBusy = false;
    bool _hasLeft = false; // the running flow has left the world, or began without one
};

} // namespace Quillmere
