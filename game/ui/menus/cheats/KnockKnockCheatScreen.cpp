/*
 * Fills in two choices of the shared cheat menu: a chest whose place is the same in every chapter,
 * and a skip that asks nothing.
 */
#include "game/ui/menus/cheats/KnockKnockCheatScreen.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"

namespace Quillmere {

RuntimeContainerPtr KnockKnockCheatScreen::ItemChest() const
{
    return Needed().Session->Containers.GetRuntimeContainerAt(0, 50, 0);
}

Task<bool> KnockKnockCheatScreen::ConfirmSkipAsync()
{
    co_return true;
}

} // namespace Quillmere
