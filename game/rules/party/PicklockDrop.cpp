#include "game/rules/party/PicklockDrop.hpp"

namespace Quillmere::PicklockDrop {

int DialogFor(bool usedPicklocks, AttemptResult result)
{
    switch (result) {
    case AttemptResult::Opened:
        return usedPicklocks ? PicklockWorkedDialog : KeyWorkedDialog;
    case AttemptResult::ToolBroke:
        return usedPicklocks ? PicklockBrokeDialog : KeyBrokeDialog;
    default:
        return usedPicklocks ? CannotOpenDialog : WrongKeyDialog;
    }
}

BreakageTarget BreakageFor(bool usedPicklocks, AttemptResult result)
{
    if (result != AttemptResult::ToolBroke)
        return BreakageTarget::None;
    return usedPicklocks ? BreakageTarget::PartyAtLarge : BreakageTarget::SharedInventory;
}

bool ApplyBreakage(bool usedPicklocks, AttemptResult result, int droppedObjectId, RuntimeContainer* workingSet,
                   RuntimeContainer* sharedInventory, std::span<const RuntimeContainerPtr> partyPacks,
                   const ObjectInfoSet& objects)
{
    const auto takeFrom = [&](RuntimeContainer* container) {
        return container && InventoryConsume::TryConsumeOne(*container, droppedObjectId, objects);
    };
    const BreakageTarget target = BreakageFor(usedPicklocks, result);
    if (target == BreakageTarget::None)
        return false;
    takeFrom(workingSet);
    if (target == BreakageTarget::SharedInventory)
        return takeFrom(sharedInventory);
    return std::ranges::any_of(partyPacks, [&](const RuntimeContainerPtr& pack) { return takeFrom(pack.get()); });
}

} // namespace Quillmere::PicklockDrop
