#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"

namespace Quillmere {

void ComposeSession(Services& services)
{
    services.Single<GameSession>();
    services.Single<PartyUpkeepService, GameSession>();
    services.OnBuilt([](Services& s) { s.Get<PartyUpkeepService>(); }); // the service follows the clock from the start
}

} // namespace Quillmere
