#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// The names of items on a shop's shelf, such as "short sword (80%)".
namespace Quillmere::ShopCellLabel {

inline constexpr int BulkySlots = 4; // how many slots the largest items take

/// Returns one line or two. The last one ends with the number or the condition.
std::vector<std::string> LinesFor(const ObjectInfo& kind, const RuntimeItem& item);

} // namespace Quillmere::ShopCellLabel
