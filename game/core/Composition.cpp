#include "game/core/Composition.hpp"

#include "game/assets/ComposeAssets.hpp"
#include "game/audio/ComposeAudio.hpp"
#include "game/combat/controls/ComposeFightMenus.hpp"
#include "game/combat/staging/ComposeArena.hpp"
#include "game/core/ComposeGame.hpp"
#include "game/core/preferences/ComposePreferences.hpp"
#include "game/core/saves/ComposeSaves.hpp"
#include "game/core/session/ComposeSession.hpp"
#include "game/cutscenes/ComposeCutscenes.hpp"
#include "game/dialogue/ComposeDialogue.hpp"
#include "game/locations/ComposeLocations.hpp"
#include "game/ui/framework/ComposeFramework.hpp"
#include "game/ui/inventory/ComposeInventory.hpp"
#include "game/ui/menus/cheats/ComposeCheats.hpp"
#include "game/ui/menus/settings/ComposeSettings.hpp"
#include "game/ui/party/ComposeParty.hpp"
#include "game/ui/spells/ComposeSpells.hpp"
#include "game/ui/travel/ComposeTravel.hpp"
#include "game/world/ComposeWorld.hpp"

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
