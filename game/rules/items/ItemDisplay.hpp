#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// How items look and what they are called.
namespace Quillmere {

namespace ObjectNameLines {
/// One line or two. The name breaks where its kind says, else at the blank next to its middle.
std::vector<std::string> Split(std::string_view name, int wordWrap);
} // namespace ObjectNameLines

namespace ItemIconResolver {
inline constexpr int LitTorchIcon = 8;
inline constexpr int SecondSheetBase = 120;

/// "INVSHP1.BMX#12"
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
