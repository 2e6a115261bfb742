#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// The order in which goods are shown. A pack has what is worn first, then the largest things; a shop has first what it
/// offers in the given chapter. Who changes a container with these marks it, as after any other change.
namespace Quillmere::InventoryOrder {

/// Puts the items in order. Gives whether any has moved.
bool Sort(RuntimeContainer& container, const ObjectInfoSet& objects, std::optional<int> shopChapter = {});
/// Sorts, and merges stacks of one kind as far as it allows. Whether anything changed.
bool Consolidate(RuntimeContainer& container, const ObjectInfoSet& objects, std::optional<int> shopChapter = {});

} // namespace Quillmere::InventoryOrder
