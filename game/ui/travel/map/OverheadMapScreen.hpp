#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/travel/ClassicMovementDriver.hpp"
#include "game/ui/travel/TravelDisplay.hpp"
#include "game/ui/travel/map/IOverheadMapScreen.hpp"
#include "game/ui/travel/map/MapView.hpp"
#include "game/world/model/rules/MapRules.hpp"

namespace Quillmere {

class ICheatScreens;
class IDialogManager;
class ILocationScenePlayer;
class IScreenNavigator;
class IFightInView;
class TravelCommands;
class WorldLightingService;
class ZoneScene;

/// The land from above, with an arrow for the party. One walks on it as on the travel screen.
class OverheadMapScreen final : public ScreenBase,
                                public IOverheadMapScreen,
                                public IActionHandler,
                                public IScreenInput {
public:
    struct Needs {
        MapView::Needs View;
        std::shared_ptr<TravelCommands> Commands;
        std::shared_ptr<WorldLightingService> Lighting;
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<IScreenNavigator> Navigator;
        std::shared_ptr<IScreenFade> Fade;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ILocationScenePlayer> Places;
        std::shared_ptr<ICheatScreens> Cheats;
        ClassicMovementDriver::Needs Walk;
        TravelDisplay::Needs Display;
    };
    OverheadMapScreen();
    ~OverheadMapScreen() override;
    void Construct(Needs needs);

    Task<> ShowAsync(bool fade) override;
    Task<> HideAsync(bool fade) override;

    Task<> OpenAsync() override;
    bool IsOpen() const override { return IsActiveAndEnabled(); }
    bool IsApproaching() const override { return _isApproaching; }
    void ReopenAfterFight() override;
    Task<DarknessPtr> WalkIntoTownAsync(int x, int y, int heading, CancelToken left) override;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool GetToggleState(int actionId) const override;

    bool WantsText() const override { return false; }
    bool OnDirection(NavDirection direction, bool ctrl) override;
    bool OnTab(bool) override { return false; }
    void OnText(char32_t letter) override;
    void OnEdit(EditKey) override {}
    void OnSubmit() override {}
    void OnCancel() override;

    void OnDisable() override;
    void Update() override;

protected:
    Task<> BuildWhileHiddenAsync() override;

private:
    GameSession& Game() const;
    void Close();
    /// By the player.
    bool IsLed() const;
    void ServeWorld();
    void WatchCheatKey(bool hasKeys);

    /// As the buttons show it.
    struct Chances {
        bool CanZoomDown = false, CanZoomUp = false, FollowsRoad = false;

        bool operator==(const Chances&) const = default;
    };
    Chances ChancesNow() const;
    void Zoom(LocalMapScreen::MapAction action);
    void ZoomInRange(int step);
    void OnWheel(Ui::Wheel& wheel);
    void ShowChances();
    Task<> WalkAsync(int x, int y, int heading, CancelToken left);

    std::optional<Needs> _needs;
    std::optional<ClassicMovementDriver> _walk;
    const Logger _logger = Logger::For<OverheadMapScreen>();
    bool _isApproaching = false; // the party walks into a town by itself
    bool _isClosing = false;
    std::weak_ptr<ZoneScene> _closedIn;    // where a fight has closed it
    std::optional<double> _cheatHeldSince; // real seconds

    // While the screen shows
    std::unique_ptr<MapView> _view;
    std::vector<Connection> _pieces;
    std::unique_ptr<TravelDisplay> _display;
    std::optional<Chances> _buttons;
};

} // namespace Quillmere
