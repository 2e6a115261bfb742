#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

/// What a member does with an item of his pack.
namespace ItemUse {

/// Weapons and armour are put on. It stays selected as long as something is said of it.
void UseSelected(PackView& pack);
Task<> UseOnAsync(PackView& pack, RuntimeItemPtr item, RuntimeItemPtr other);

bool CanWear(const PackView& pack, const RuntimeItemPtr& item);
/// With its sound, unless it can't be worn now.
Task<> WearAsync(PackView& pack, RuntimeItemPtr item);

} // namespace ItemUse

} // namespace Quillmere
