/*
 * Declares the map screen as a navigator screen that also takes button actions and keyboard input.
 * Its services arrive together through Construct, and the views exist only between
 * BuildWhileHiddenAsync and OnDisable. Other code opens it with OpenAsync or has it play the walk
 * into a town.
 */
#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/travel/ClassicMovementDriver.hpp"
#include "game/ui/travel/IOverheadMapScreen.hpp"
#include "game/world/model/rules/MapRules.hpp"

namespace Quillmere {

class ArchiveImage;
class CompassView;
class FullMapView;
class GameSession;
class ICampMenu;
class IDialogManager;
class IEncounters;
class IInventoryMenu;
class IPartyScreens;
class IResourceProviderService;
class IScreenNavigator;
class IWorldViewport;
class MapCamera;
class PartyHeadsView;
class WorldRuntime;
class WorldViewportView;

/// The land from above, with an arrow for the party. One walks on it as on the travel screen.
class OverheadMapScreen final : public ScreenBase,
                                public IOverheadMapScreen,
                                public IActionHandler,
                                public IScreenInput {
public:
    // Shared ownership keeps each service alive at least as long as this screen.
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldRuntime> World;
        std::shared_ptr<IWorldViewport> Viewport;
        std::shared_ptr<IScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<IInventoryMenu> Packs;
        std::shared_ptr<IPartyScreens> Sheets;
        std::shared_ptr<ICampMenu> Camp;
        std::shared_ptr<FullMapView> FullMap;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<IGameplayInput> Keys;
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IResourceProviderService> Resources;
    };
    OverheadMapScreen();
    // Defined in the .cpp file, where the view classes are complete. The unique_ptr members below
    // cannot delete a type that is only declared.
    ~OverheadMapScreen() override;
    void Construct(Needs needs, std::shared_ptr<TouchInputState> touch);

    Task<> OpenAsync() override;
    bool IsOpen() const override { return IsActiveAndEnabled(); }
    // Completes when the walk is over, and opens and closes the screen itself if it was not open.
    Task<> WalkIntoTownAsync(int x, int y, int heading) override;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool GetToggleState(int actionId) const override;

    // Letters still have a use here: OnText treats them as hotkeys.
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
    void Zoom(LocalMapScreen::MapAction action);
    void ShowZoomButtons();
    void ShowMarker();
    void Close();
    Task<> OpenFullMapAsync();

    // Empty until Construct. The other methods read it without a check.
    std::optional<Needs> _needs;
    std::optional<ClassicMovementDriver> _walk;
    const Logger _logger = Logger::For<OverheadMapScreen>();
    bool _isApproaching = false; // the party walks into a town by itself
    // Set by the first Close and reset when the screen is built again.
    bool _isClosing = false;

    // While the screen shows
    std::unique_ptr<MapCamera> _camera;
    // These are null while the screen is off, and _camera stands for all of them in Update's
    // check.
    std::unique_ptr<WorldViewportView> _view;
    std::unique_ptr<PartyHeadsView> _heads;
    std::shared_ptr<CompassView> _compass;
    std::shared_ptr<ArchiveImage> _marker;
    // Empty until the buttons are first written after a build.
    std::optional<std::pair<bool, bool>> _canZoom; // down and up, as the buttons show it
};

} // namespace Quillmere
