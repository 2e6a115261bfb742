#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

namespace ObjectNameLines {
/// Splits a name of more than `wordWrap` letters into two lines: after that many if a blank follows, else at the blank
/// nearest to the middle. 0 splits no name.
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
