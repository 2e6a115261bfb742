#include "game/combat/staging/ComposeArena.hpp"

#include "engine/graphics/Renderer.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/staging/Arena.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/travel/ITravelScreen.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

void ComposeArena(Services& services)
{
    services.Single<CreatureSprites>();
    services.Single<Arena>().As<IArena>();
}

} // namespace Quillmere
