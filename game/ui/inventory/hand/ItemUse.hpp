#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

/// What a member does with an item of his pack.
namespace ItemUse {

/// Puts on weapons and armour, and uses other things. The item stays selected as long as a line speaks of it.
void UseSelected(PackView& pack);
Task<> UseOnAsync(PackView& pack, RuntimeItemPtr item, RuntimeItemPtr other);

bool CanWear(const PackView& pack, const RuntimeItemPtr& item);
/// Puts an item on, or says why it can't be worn now.
Task<> WearAsync(PackView& pack, RuntimeItemPtr item);

} // namespace ItemUse

} // namespace Quillmere
