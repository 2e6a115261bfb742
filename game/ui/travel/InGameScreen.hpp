#pragma once

#include "game/log/Logger.hpp"
#include "game/rules/PartyDownState.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/travel/ClassicMovementDriver.hpp"
#include "game/ui/travel/ITravelScreen.hpp"
#include "game/ui/travel/MouseLookDriver.hpp"

namespace Quillmere {

class BookmarkFlow;
class CompassView;
class GameSession;
class IAmbientSoundDriver;
class ICampMenu;
class IDialogManager;
class IEncounters;
class IGameFlow;
class IInventoryMenu;
class ILocationScenePlayer;
class IOverheadMapScreen;
class IPartyScreens;
class IScreenNavigator;
class ISpellScreens;
class IResourceProviderService;
class IWorldViewport;
class PartyHeadsView;
class UserInterfaceLoader;
class WorldInteractionController;
class WorldLightingService;
class WorldRuntime;
class WorldViewportView;

/// The party on its way: the world in its frame, with all that one does there.
class InGameScreen final : public ScreenBase, public ITravelScreen, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldRuntime> World;
        std::shared_ptr<IWorldViewport> Viewport;
        std::shared_ptr<WorldLightingService> Lighting;
        std::shared_ptr<IAmbientSoundDriver> Ambient;
        std::shared_ptr<WorldInteractionController> Clicks;
        std::shared_ptr<IScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<ILocationScenePlayer> Places;
        std::shared_ptr<IInventoryMenu> Packs;
        std::shared_ptr<IPartyScreens> Sheets;
        std::shared_ptr<ISpellScreens> Spells;
        std::shared_ptr<ICampMenu> Camp;
        std::shared_ptr<BookmarkFlow> Bookmarks;
        std::shared_ptr<IOverheadMapScreen> Map;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<IGameplayInput> Keys;
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IResourceProviderService> Resources;
        std::function<ScreenPtr()> Menu;
        std::function<IGameFlow*()> Flow;
    };
    InGameScreen();
    ~InGameScreen() override;
    void Construct(Needs needs, std::shared_ptr<TouchInputState> touch);

    bool IsVisible() const override;
    Task<> ShowAsync(bool fade) override { return ScreenBase::ShowAsync(fade); }
    Task<> HideAsync(bool fade) override { return ScreenBase::HideAsync(fade); }

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool GetToggleState(int actionId) const override;

    void OnDisable() override;
    void Update() override;

protected:
    Task<> BuildWhileHiddenAsync() override;

private:
    void Look(bool mayLook);
    struct RoadState {
        bool IsNear = false;
        bool IsFollowed = false;

        bool operator==(const RoadState&) const = default;
    };
    RoadState Road() const;
    void ShowWhatCanBeDone();
    void ClickWorld(bool isPrimary);
    void ToggleFollowRoad();
    PartyDownState HowThePartyIs() const;
    void LeaveWhenThePartyIsDown();
    Task<> LeaveAsync();

    std::optional<Needs> _needs;
    std::optional<ClassicMovementDriver> _walk;
    MouseLookDriver _look{MouseLookDriver::By::Secondary};
    const Logger _logger = Logger::For<InGameScreen>();
    // While the screen shows
    std::unique_ptr<WorldViewportView> _view;
    std::unique_ptr<PartyHeadsView> _heads;
    std::shared_ptr<CompassView> _compass;
    std::optional<RoadState> _road; // as its button shows it
    bool _isLeaving = false;
};

} // namespace Quillmere
