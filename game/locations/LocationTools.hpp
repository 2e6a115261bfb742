/*
 * Bundles the services that a town visit works with, so that LocationScenePlayer, LocationVisit
 * and LocationRoom can share one constant set.
 */
#pragma once

#include <functional>
#include <memory>

namespace Quillmere {

// Declarations are enough here, as the struct holds only shared pointers and a function. Code that
// uses a tool includes its header.
class DialogPanelBuilder;
class GameSession;
class GdsSceneLoader;
class ICutscenePresenter;
class IDialogManager;
class IGameFlow;
class IInputLayerStack;
class IMidiPlaybackManager;
class IPageCurl;
class IPointer;
class IResourceProviderService;
class IScreenFade;
class ScreenNavigator;
class LocationScreen;
class TeleportScreen;
struct LocationServices;

struct LocationTools {
    std::shared_ptr<GameSession> Session;
    std::shared_ptr<IResourceProviderService> Resources;
    std::shared_ptr<GdsSceneLoader> Scenes;
    std::shared_ptr<ICutscenePresenter> Cutscenes;
    std::shared_ptr<IDialogManager> Dialogs;
    std::shared_ptr<DialogPanelBuilder> Panels;
    std::shared_ptr<IMidiPlaybackManager> Music;
    std::shared_ptr<ScreenNavigator> Navigator;
    std::shared_ptr<IScreenFade> Fade;
    std::shared_ptr<IPageCurl> Pages;
    std::shared_ptr<IInputLayerStack> Layers;
    std::shared_ptr<IPointer> Pointer;
    std::shared_ptr<LocationServices> Services;
    std::shared_ptr<LocationScreen> Screen;
    std::shared_ptr<TeleportScreen> Flights;
    // A function, so the flow is looked up at the time of use; LocationVisit asks once the town is
    // down.
    std::function<IGameFlow*()> Flow; // gives null when there is no such service
};

} // namespace Quillmere
