#pragma once

namespace Quillmere {

class Services;

/// Says how each service of the game is made, and under which type others find it. Nothing is made yet.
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
void ComposeGame(Services& services);
void ComposeCheats(Services& services);

} // namespace Quillmere
