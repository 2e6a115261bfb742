#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

namespace ObjectNameLines {
/// Splits a name into two lines: at its line break, or at a blank when it has more than `wordWrap` letters. With 0,
/// only a line break counts.
std::vector<std::string> Split(std::string_view name, int wordWrap);
} // namespace ObjectNameLines

namespace ItemIconResolver {
inline constexpr int LitTorchIcon = 8;
inline constexpr int SecondSheetBase = 120;

/// The key of the item's picture: "INVSHP1.BMX#12".
std::string ResolveBmxSubResource(const ObjectInfo& kind, ItemFlags flags = {});
} // namespace ItemIconResolver

/// The icons that show what has been done to an item, such as poison on a sword or a blessing.
namespace ItemStatusIcons {
inline constexpr int FirstBit = 7;
inline constexpr int LastBit = 15;
inline constexpr int SpriteOffset = 5;

std::vector<int> SpriteIndices(ItemFlags slotFlags);
} // namespace ItemStatusIcons

} // namespace Quillmere
