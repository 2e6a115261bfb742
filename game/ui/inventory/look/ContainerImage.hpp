#pragma once

/// The picture that stands for a kind of thing in the inventory.
namespace Quillmere::ContainerImage {

inline constexpr int DeadBodyIndex = 4;
inline constexpr int ShopIndex = 7;
inline constexpr int MemberInventoryIndex = 11;
inline constexpr int MemberInventorySelectedIndex = 0;

int IndexForWorldEntityType(int type);

} // namespace Quillmere::ContainerImage
