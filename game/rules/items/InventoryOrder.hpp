#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// The order in which goods are shown. A pack begins with what is worn, then come the largest things; a shop begins
/// with what it offers in the given chapter. Call RuntimeContainer::Changed afterwards.
namespace Quillmere::InventoryOrder {

/// Returns whether any item has moved.
bool Sort(RuntimeContainer& container, const ObjectInfoSet& objects, std::optional<int> shopChapter = {});
/// Sorts, and merges stacks as far as their kinds allow. Returns whether anything has changed.
bool Consolidate(RuntimeContainer& container, const ObjectInfoSet& objects, std::optional<int> shopChapter = {});

} // namespace Quillmere::InventoryOrder
