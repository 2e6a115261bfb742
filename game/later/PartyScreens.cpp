/*
 * Registers ICheatScreens itself as the service, with its default behaviour.
 */
#include "game/later/Later.hpp"
#include "game/ui/menus/ICheatScreens.hpp"

namespace Quillmere {

void Later::ComposePartyScreens(Services& services)
{
    Idle<ICheatScreens>(services);
}

} // namespace Quillmere
