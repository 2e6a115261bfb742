/*
 * Picks the dialog for a try's result and removes a broken tool from the party's goods and from
 * the set on display. The two may share items, so a count taken before the removal shows whether
 * the set still needs its own.
 */
#include "game/rules/party/PicklockDrop.hpp"

#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/items/InventoryQuery.hpp"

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

bool ApplyBreakage(AttemptResult result, int droppedObjectId, RuntimeContainer* workingSet,
                   RuntimeContainer* sharedInventory, std::span<const RuntimeContainerPtr> partyPacks,
                   const ObjectInfoSet& objects)
{
    const auto takeFrom = [&](RuntimeContainer* container) {
        return container && InventoryConsume::TryConsumeOne(*container, droppedObjectId, objects);
    };
    if (result != AttemptResult::ToolBroke)
        return false;
    const int shown = InventoryQuery::CountByKind(workingSet, droppedObjectId);
    // The first container that yields a tool ends the search, so the party loses one at most.
    const bool broke = takeFrom(sharedInventory) ||
                       std::ranges::any_of(partyPacks, [&](const auto& pack) { return takeFrom(pack.get()); });
    // An unchanged count means that the set holds separate items. Taking one after the count fell
    // would cost a second tool.
    if (InventoryQuery::CountByKind(workingSet, droppedObjectId) == shown) // the set may hold the party's own items
        takeFrom(workingSet);
    return broke;
}

} // namespace Quillmere::PicklockDrop
