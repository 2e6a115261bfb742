#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

namespace ItemUse {

/// Puts on a weapon or armour, and uses any other item. The item stays selected while a message speaks of it.
void UseSelected(PackView& pack);
Task<> UseOnAsync(PackView& pack, RuntimeItemPtr item, RuntimeItemPtr other);

bool CanWear(const PackView& pack, const RuntimeItemPtr& item);
/// Puts an item on, or says why it can't be worn now.
Task<> WearAsync(PackView& pack, RuntimeItemPtr item);

} // namespace ItemUse

} // namespace Quillmere
