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

/// A screen from which the player leads the party: the travel screen, and the map from above.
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

    // Places of both old templates. Those of the arrows are in ClassicMovementDriver
    enum CommonPlace { FirstMember = 2, LastMember = 4, Encamp = 18, FollowRoad = 19, FullMap = 33 };

    /// While a town is open, other screens show and hide the town in place of this screen.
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

    /// Whether this is the current screen, and no other is asked for.
    bool IsOnTop() const;
    /// Whether the player leads the party from this screen.
    bool IsLed() const;
    /// Whether the player may take steps, too.
    virtual bool MayWalk() const { return IsLed(); }

    /// Heads, compass and what lies around the land, which `world` shows.
    void AddPieces(const EnhancedHudLayout::Elements& elements, const Ui::ElementPtr& world);
    TravelDisplay& Display() const { return *_display; }

    /// The places of the template that can't always be used, and whether they can now.
    virtual std::map<int, bool> CanBeUsed() const = 0;
    /// At once, and once a frame.
    void ShowButtons();

    /// Once a frame. The party walks while a key or an arrow is held.
    void Walk(bool hasKeys, double seconds);
    /// Once a frame in which the player leads the party. The party goes where it is sent, to what it had to leave
    /// behind, or into the next chapter. When nothing of this waits, the player reads who is tired, ill or better at
    /// something.
    void ServeWorld();

    /// Does what a place says that both templates have. False for other places.
    bool Do(int place);
    /// For the other button on a place: the sheet of a member, or the dialogue that explains the place; 0 for none.
    Task<> DescribeAsync(int place, int dialog);
    /// Starts a flow. After an error the player reads that it has stopped.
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

    /// What the template shows of its buttons.
    struct Buttons {
        std::map<int, bool> CanBeUsed;
        bool FollowsRoad = false, IsCamping = false;

        bool operator==(const Buttons&) const = default;
    };

    // While the screen shows
    std::vector<Connection> _pieces;
    std::unique_ptr<TravelDisplay> _display;
    std::optional<Buttons> _buttons;
};

} // namespace Quillmere
