#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

namespace ObjectNameLines {
/// Cuts a name into one line or two: at `wordWrap`, or when no blank is there at the blank next to the middle.
std::vector<std::string> Split(std::string_view name, int wordWrap);
} // namespace ObjectNameLines

namespace ItemIconResolver {
inline constexpr int LitTorchIcon = 8;
inline constexpr int SecondSheetBase = 120;

/// The key of the item's picture: "INVSHP1.BMX#12".
std::string ResolveBmxSubResource(const ObjectInfo& kind, ItemFlags flags = {});
} // namespace ItemIconResolver

/// The icons of an item's coats and blessings.
namespace ItemStatusIcons {
inline constexpr int FirstBit = 7;
inline constexpr int LastBit = 15;
inline constexpr int SpriteOffset = 5;

std::vector<int> SpriteIndices(ItemFlags slotFlags);
} // namespace ItemStatusIcons

} // namespace Quillmere
