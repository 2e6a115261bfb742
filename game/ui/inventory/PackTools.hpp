#pragma once

#include "game/ui/framework/templates/TemplateTools.hpp"

#include <functional>

namespace Quillmere {

class GameSession;
class IDialogManager;
class IGameplayInput;
class IGroundBagSpawner;
class IInputLayerStack;
class IMidiPlaybackManager;
class IPartyScreens;

/// What the screen of packs and its errands work with.
struct PackTools {
    std::shared_ptr<GameSession> Session;
    std::shared_ptr<IDialogManager> Dialogs;
    std::shared_ptr<IMidiPlaybackManager> Music;
    std::shared_ptr<IGroundBagSpawner> Bags;
    std::shared_ptr<IInputLayerStack> Layers;
    std::shared_ptr<IGameplayInput> Keys;
    std::shared_ptr<IPartyScreens> Sheets;
    TemplateTools Old; // pictures, letters, plates, sounds
};

} // namespace Quillmere
