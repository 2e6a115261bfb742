#pragma once

namespace Quillmere {

class Services;

/// Registers every service of the game. None is created yet.
void Compose(Services& services);

// The same for each room
void ComposeAssets(Services& services);
void ComposeFramework(Services& services);
void ComposePreferences(Services& services);
void ComposeSession(Services& services);
void ComposeSaves(Services& services);
void ComposeAudio(Services& services);
void ComposeDialogue(Services& services);
void ComposeWorld(Services& services);
void ComposeFights(Services& services);
void ComposeArena(Services& services);
void ComposeFightMenus(Services& services);
void ComposeInventory(Services& services);
void ComposeParty(Services& services);
void ComposeTravel(Services& services);
void ComposeSpells(Services& services);
void ComposeCutscenes(Services& services);
void ComposeBook(Services& services);
void ComposeLocations(Services& services);
void ComposeSettings(Services& services);
/// Registers the menus for loading, saving and preferences, the game's flow and its start.
void ComposeGame(Services& services);
void ComposeCheats(Services& services);

} // namespace Quillmere
