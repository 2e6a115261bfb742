#pragma once

#include "game/rules/items/InventoryTransfer.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"

/// Moves of goods on the screen of packs, with their questions, flights, sounds and refusals.
namespace Quillmere::ItemMoves {

/// Moves an item into a container or a member's pack. Its picture flies to `toPlace`, see PackPlace.
Task<> MoveAsync(PackView& pack, ItemDrop drop, RuntimeContainerPtr target, int toPlace);
/// Says why something hasn't moved. `noRoom` chooses the words for a full container.
Task<> ExplainAsync(PackView& pack, InventoryTransfer::Result result, int noRoom = 0);
/// Empties the container into the pack beside it, or shares the goods among all members.
void TakeAll(PackView& pack, bool isShared);
/// Puts an item down where the party stands: into what lies there, else into a bag of the zone.
Task<> PutDownAsync(PackView& pack, ItemDrop drop);

} // namespace Quillmere::ItemMoves
