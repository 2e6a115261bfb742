#pragma once

#include "game/rules/items/InventoryTransfer.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"

/// Moves items on the inventory screen, with the questions, sounds and messages that belong to a move.
namespace Quillmere::ItemMoves {

/// Moves an item into a container or a member's pack. Its picture flies to `toPlace`, see PackPlace.
Task<> MoveAsync(PackView& pack, ItemDrop drop, RuntimeContainerPtr target, int toPlace);
/// Tells the player why an item hasn't moved. `noRoom` chooses among the texts for a full target.
Task<> ExplainAsync(PackView& pack, InventoryTransfer::Result result, int noRoom = 0);
/// Moves all goods from the open container to the member shown beside it. `isShared`: to the whole party.
void TakeAll(PackView& pack, bool isShared);
/// Puts an item on the ground where the party stands: into the container that is there, or else into a new bag.
Task<> PutDownAsync(PackView& pack, ItemDrop drop);

} // namespace Quillmere::ItemMoves
