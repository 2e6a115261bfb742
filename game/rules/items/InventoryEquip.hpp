#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// What characters wear and wield: at most one item of a type.
namespace Quillmere::InventoryEquip {

/// Casters take staffs, others swords and crossbows; armour is for everybody.
bool CanEquipCategory(ObjectType type, bool isCaster);
/// The item of that type that is worn; null when none is.
RuntimeItemPtr FindEquipped(const RuntimeContainer& container, ObjectType category, const ObjectInfoSet& objects);
/// Whether the member would put the item on at once: it is allowed to, and has nothing like it.
bool CanAutoEquip(const RuntimeContainer& member, const RuntimeItem& item, bool isCaster, const ObjectInfoSet& objects);
/// Puts an item of the container on, in place of the one before. Does nothing with an item of no known kind.
void Equip(RuntimeContainer& container, RuntimeItem& item, const ObjectInfoSet& objects);

} // namespace Quillmere::InventoryEquip
