/*
 * Passes one container through the registration functions of the game's parts, one after another.
 * The constructor of `Game` calls this once its window, devices, renderer and sound are in the
 * container, and before the services are built.
 */
#include "game/core/Composition.hpp"

namespace Quillmere {

void Compose(Services& services)
{
    ComposeAssets(services);
    ComposeFramework(services);
    ComposePreferences(services);
    ComposeSession(services);
    ComposeSaves(services);
    ComposeAudio(services);
    ComposeDialogue(services);
    ComposeWorld(services);
    ComposeArena(services);
    ComposeFightMenus(services);
    ComposeInventory(services);
    ComposeParty(services);
    ComposeTravel(services);
    ComposeSpells(services);
    ComposeCutscenes(services);
    ComposeLocations(services);
    ComposeSettings(services);
    ComposeGame(services);
    ComposeCheats(services);
}

} // namespace Quillmere
