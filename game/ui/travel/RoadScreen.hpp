#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/travel/ClassicMovementDriver.hpp"
#include "game/ui/travel/TravelDisplay.hpp"

namespace Quillmere {

class FullMapView;
class CampMenu;
class ICheatScreens;
class IDialogManager;
class IEncounters;
class IGameFlow;
class ILocationScenePlayer;
class IPackVisits;
class IPartyScreens;
class ScreenNavigator;
class IFightInView;
class PartyUpkeepService;
class WorldLightingService;
class WorldRuntime;

/// The base of the travel screen and the map from above. On both, the player leads the party.
class RoadScreen : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldRuntime> World;
        std::shared_ptr<WorldLightingService> Lighting;
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ILocationScenePlayer> Towns;
        std::shared_ptr<ICheatScreens> Cheats;
        std::shared_ptr<IPackVisits> Packs;
        std::shared_ptr<IPartyScreens> Sheets;
        std::shared_ptr<CampMenu> Camp;
        std::shared_ptr<FullMapView> FullMap;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::shared_ptr<TravelPieces> Pieces;
        std::function<IGameFlow*()> Flow;
        ClassicMovementDriver::Needs Walk;
        TravelDisplay::Needs Display;
    };

    // Action ids of places that both screens have. Those of the arrows are in ClassicMovementDriver
    enum CommonPlace { FirstMember = 2, LastMember = 4, Encamp = 18, FollowRoad = 19, FullMap = 33 };

    /// While a town is open, these two show and hide the town instead of this screen.
    Task<> ShowAsync(bool fade) override;
    Task<> HideAsync(bool fade) override;
    bool GetToggleState(int place) const override;
    void OnDisable() override;

protected:
    explicit RoadScreen(Logger logger) : _logger(std::move(logger)) {}
    ~RoadScreen() override;

    void Use(const Needs& needs);
    GameSession& Game() const { return *_needs->Session; }
    PartyMovement* Party() const;

    /// Whether this is the current screen, and no other one is about to open.
    bool IsOnTop() const;
    /// Whether keys reach this screen, and no other one or a dialogue.
    bool HasKeys() const;
    /// Whether the player can lead the party now: no fight, town, dialogue or other screen keeps him from it.
    bool IsLed() const;
    /// Whether the player may walk now. A derived screen can forbid it even while IsLed is true.
    virtual bool MayWalk() const { return IsLed(); }

    /// Adds portraits, compass and touch buttons. `world` is the element that shows the land.
    void AddPieces(const EnhancedHudLayout::Buttons& buttons, const Ui::ElementPtr& world);
    TravelDisplay& Display() const { return *_display; }

    /// For each button that can be disabled, by action id, whether it is enabled now.
    virtual std::map<int, bool> CanBeUsed() const = 0;
    /// Updates the buttons. Call it when the screen opens, and once a frame.
    void ShowButtons();

    /// Call it once a frame. The party walks while the player holds a key or an arrow.
    void Walk(bool hasKeys, double seconds);
    /// Call it in each frame in which the player leads the party. Starts events that had to wait, such as the next
    /// chapter. When there are none, tells the player who is tired, ill or better at a skill.
    void ServeWorld();

    /// Handles a click on a place that both screens have. False for other places.
    bool Do(int place);
    /// Handles a right click: opens a member's sheet, or shows the dialogue that explains the place. 0 is no dialogue.
    Task<> DescribeAsync(int place, int dialog);
    /// Starts a task. When it fails, a message tells the player.
    void Begin(std::function<Task<>()> run);

    const Logger _logger;

private:
    static constexpr bool IsMember(int place) { return place >= FirstMember && place <= LastMember; }
    Task<> ShowSheetAsync(int place);
    Task<> EncampAsync();
    void ToggleFollowRoad();

    std::optional<Needs> _needs;
    std::optional<ClassicMovementDriver> _walk;
    bool _isCamping = false;

    struct Buttons {
        std::map<int, bool> CanBeUsed;
        bool FollowsRoad = false, IsCamping = false;

        bool operator==(const Buttons&) const = default;
    };

    // Only while the screen is open
    std::vector<Connection> _pieces;
    std::unique_ptr<TravelDisplay> _display;
    std::optional<Buttons> _buttons;
};

} // namespace Quillmere
