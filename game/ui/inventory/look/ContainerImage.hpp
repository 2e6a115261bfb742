#pragma once

/// Numbers of the pictures that stand for containers.
namespace Quillmere::ContainerImage {

inline constexpr int DeadBodyIndex = 4;
inline constexpr int ShopIndex = 7;
inline constexpr int MemberInventoryIndex = 11;
inline constexpr int MemberInventorySelectedIndex = 0;

int IndexForWorldEntityType(int type);

} // namespace Quillmere::ContainerImage
