#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// What stands beneath goods on a shelf: "short sword (80%)".
namespace Quillmere::ShopCellLabel {

inline constexpr int BulkySlots = 4; // of the largest pictures

/// One line or two. The last one tells the number, or the condition.
std::vector<std::string> LinesFor(const ObjectInfo& kind, const RuntimeItem& item);

} // namespace Quillmere::ShopCellLabel
