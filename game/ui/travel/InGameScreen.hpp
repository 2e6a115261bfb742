#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/travel/ClassicMovementDriver.hpp"
#include "game/ui/travel/ITravelScreen.hpp"
#include "game/ui/travel/LookAbout.hpp"
#include "game/ui/travel/PartyDownExit.hpp"
#include "game/ui/travel/TravelDisplay.hpp"
#include "game/ui/travel/fight/EnhancedFightView.hpp"
#include "game/ui/travel/fight/OldFightFrame.hpp"
#include "game/ui/travel/fight/OldFightTouch.hpp"
#include "game/ui/travel/pieces/ITravelPieces.hpp"

namespace Quillmere {

class BookmarkFlow;
class CameraLift;
class FloatingTexts;
class IAmbientSoundDriver;
class ICheatScreens;
class ILocationScenePlayer;
class IMenuSoundService;
class IOverheadMapScreen;
class IScreenNavigator;
class ISpellScreens;
class IFightInView;
class TravelCommands;
class WorldInteractionController;
class WorldLightingService;
class WorldRuntime;

/// The party on its way: the world in its frame, with all that one does there. Its frames are the world's heartbeat.
class InGameScreen final : public ScreenBase, public ITravelScreen, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldRuntime> World;
        std::shared_ptr<ITravelPieces> Pieces;
        std::shared_ptr<TravelCommands> Commands;
        std::shared_ptr<WorldLightingService> Lighting;
        std::shared_ptr<IAmbientSoundDriver> Ambient;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<WorldInteractionController> Clicks;
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<FloatingTexts> Texts;
        std::shared_ptr<BookmarkFlow> Bookmarks;
        std::shared_ptr<IScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ILocationScenePlayer> Places;
        std::shared_ptr<ISpellScreens> Spells;
        std::shared_ptr<ICheatScreens> Cheats;
        std::shared_ptr<IOverheadMapScreen> Map;
        std::function<ScreenPtr()> Menu;
        std::function<IGameFlow*()> Flow;
        ClassicMovementDriver::Needs Walk;
        LookAbout::Needs Look;
        OldFightFrame::Needs FightLook;
        EnhancedFightView::Needs FightDisplay;
        OldFightTouch::Needs FightFingers;
        TravelDisplay::Needs Display;
    };
    InGameScreen();
    ~InGameScreen() override;
    void Construct(Needs needs);

    bool IsVisible() const override { return IsActiveAndEnabled(); }
    Task<> ShowAsync(bool fade) override;
    Task<> HideAsync(bool fade) override;
    void FloatText(FloatingText text) override;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool GetToggleState(int actionId) const override;

    void OnDisable() override;
    void Update() override;

protected:
    Task<> BuildWhileHiddenAsync() override;

private:
    /// What a place of the template does.
    struct Action {
        std::function<void()> Do;        // by its key, too
        std::function<Task<>()> DoOther; // by the other button; empty: it tells what the place is for
        int Words = 0;                   // the dialogue that tells it; 0: none
    };
    std::map<int, Action> Actions();
    bool Takes(int actionId) const;

    bool IsOnTop() const;
    bool ArenaIsShown() const;
    bool PartyMayMove() const;
    void RefreshDisplay(bool hasKeys);
    void RefreshFight(double seconds);
    void ClickWorld(bool isPrimary);
    void Lift(double seconds, bool mayBegin);
    void OpenCheats();
    void ServeWorld(const PartyMovement& party);

    /// As the buttons show it.
    struct Chances {
        bool RoadIsNear = false, FollowsRoad = false, HasCaster = false, IsCamping = false;

        bool operator==(const Chances&) const = default;
    };
    Chances ChancesNow() const;
    void ShowChances();

    std::optional<Needs> _needs;
    std::map<int, Action> _actions;
    std::optional<ClassicMovementDriver> _walk;
    std::optional<LookAbout> _look;
    std::shared_ptr<PartyDownExit> _exit;
    bool _isCasting = false; // its screen is asked for a frame later
    const Logger _logger = Logger::For<InGameScreen>();

    /// Made and dropped as a whole.
    struct Showing {
        WorldPicture World;
        Connection Heads, Compass, Spells;
        Ui::ElementPtr Stage;
        std::unique_ptr<OldFightFrame> Fight;
        std::unique_ptr<EnhancedFightView> NewFight;
        std::unique_ptr<TravelDisplay> Display;
        std::unique_ptr<OldFightTouch> OldFight; // by fingers
        std::vector<Connection> FightButtons;
        std::optional<Chances> Buttons;
    };
    std::optional<Showing> _showing;
    std::unique_ptr<CameraLift> _lift;
};

} // namespace Quillmere
