#pragma once

#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

/// What a member does with an item of his pack.
namespace ItemUse {

/// Weapons and armour are put on.
void UseSelected(PackView& pack);

bool CanWear(const PackView& pack, const RuntimeItemPtr& item);
/// With its sound.
void Wear(PackView& pack, const RuntimeItemPtr& item);

} // namespace ItemUse

} // namespace Quillmere
