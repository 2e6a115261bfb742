#pragma once

/// Items that several rules treat specially.
namespace Quillmere::ItemIds {

inline constexpr int CrystalStaff = 1;
inline constexpr int Crown = 53, Groat = 54;
inline constexpr int Rations = 72, PoisonedRations = 73, SpoiledRations = 74;
inline constexpr int AllRations[] = {Rations, PoisonedRations, SpoiledRations};
inline constexpr int Torch = 84;
inline constexpr int Note = 120; // RuntimeItem::Variable says which note

} // namespace Quillmere::ItemIds
