#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// What characters wear and wield: at most one item of a type.
namespace Quillmere::InventoryEquip {

/// Casters take staffs, others swords and crossbows; everybody takes armour.
bool CanEquipCategory(ObjectType type, bool isCaster);
RuntimeItemPtr FindEquipped(const RuntimeContainer& container, ObjectType category, const ObjectInfoSet& objects);
/// Whether the member can wear the item, and wears none of its type.
bool CanAutoEquip(const RuntimeContainer& member, const RuntimeItem& item, bool isCaster, const ObjectInfoSet& objects);
/// Puts on an item of the container, and takes off another one of its type.
void Equip(RuntimeContainer& container, RuntimeItem& item, const ObjectInfoSet& objects);

} // namespace Quillmere::InventoryEquip
