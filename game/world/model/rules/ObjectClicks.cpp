/*
 * Decides what a click on a fixed object, a ladder or a tunnel leads to, by tests whose order sets
 * which answer wins.
 */
#include "game/world/model/rules/ObjectClicks.hpp"

#include "game/records/dialogue/SharedDialogs.hpp"

namespace Quillmere {

auto FixedObjectClick::Resolve(int lockKey, bool hasMessage, bool hasWarp, int flags, int eventValue) -> Outcome
{
    const bool isOpen = GatePasses(flags, eventValue);
    const bool hasGoods = (flags & OpensInventoryFlag) != 0;
    if (!hasMessage)
        return Outcome::NothingToDo;
    // A lock comes before the gate and the warp. With flags 3 and event value 0, a thing with a
    // lock key is Locked, but without one it is Refused. A warp counts only where there is no
    // lock.
    if (lockKey != 0)
        return isOpen && hasGoods ? Outcome::OpensInventory : Outcome::Locked;
    if (!isOpen)
        return Outcome::Refused;
    if (hasWarp)
        return Outcome::EntersTownScene;
    return hasGoods ? Outcome::OpensInventory : Outcome::MessageOnly;
}

int TraversalClick::DialogFor(bool isPrimary, bool hasFixedObject, bool lockOpened, int interactDialogId)
{
    if (!isPrimary)
        return DescribeDialog;
    if (!hasFixedObject)
        return SharedDialogs::NothingThere;
    if (!lockOpened)
        return 0;
    return interactDialogId != 0 ? interactDialogId : SharedDialogs::NothingThere;
}

auto TunnelClick::For(bool isPrimary, bool inReach, bool hasFixedObject, bool hasHotspot, int interactDialogId)
    -> Outcome
{
    // Reach is tested before the button, so even a description needs the party on the tile.
    if (!inReach)
        return Outcome::OutOfReach;
    if (!isPrimary)
        return Outcome::Describe;
    if (!hasFixedObject)
        return Outcome::NothingToDo;
    if (hasHotspot)
        return Outcome::DispatchHotspot;
    return interactDialogId != 0 ? Outcome::PlayMessage : Outcome::NothingToDo;
}

} // namespace Quillmere
