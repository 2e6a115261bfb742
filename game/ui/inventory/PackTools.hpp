/*
 * Bundles the services behind the inventory screen, so that one constructor argument carries them
 * all. A copy shares ownership of the services held by pointer, while the functions find theirs at
 * each call.
 */
#pragma once

#include "game/ui/framework/templates/TemplateTools.hpp"

#include <functional>

namespace Quillmere {

// Names are enough here, because shared_ptr and function can hold incomplete types; code that
// calls a service includes its header.
class EnhancedArt;
class GameKeys;
class GameSession;
class IBookScreens;
class IDialogManager;
class GroundBagService;
class IInputLayerStack;
class ILocationScenePlayer;
class IMidiPlaybackManager;
class IPartyScreens;
class ISpellScreens;
class TravelPieces;

/// The services that the inventory screen uses.
struct PackTools {
    std::shared_ptr<GameSession> Session;
    std::shared_ptr<IDialogManager> Dialogs;
    std::shared_ptr<IMidiPlaybackManager> Music;
    std::shared_ptr<GroundBagService> Bags;
    std::shared_ptr<IInputLayerStack> Layers;
    std::shared_ptr<GameKeys> Keys;
    std::shared_ptr<IPartyScreens> Sheets;
    // Functions, because these services need the inventory screen in turn
    std::function<ILocationScenePlayer&()> Towns;
    std::function<ISpellScreens&()> Spells;
    std::function<IBookScreens&()> Books;
    std::function<std::shared_ptr<TravelPieces>()> Pieces;
    std::shared_ptr<EnhancedArt> Art;
    TemplateTools Old;
};

} // namespace Quillmere
