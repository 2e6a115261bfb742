#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

namespace Quillmere::InventoryConsume {

/// Uses up one of an object: a unit of a stack, a use, or the whole item. False when there is none, and for torches,
/// which burn down instead.
bool TryConsumeOne(RuntimeContainer& inventory, int objectId, const ObjectInfoSet& objects);
/// The same for the first of these packs that has one.
bool TryConsumeOne(std::span<const RuntimeContainerPtr> packs, int objectId, const ObjectInfoSet& objects);

} // namespace Quillmere::InventoryConsume
