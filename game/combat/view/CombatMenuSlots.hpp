#pragma once

#include <array>
#include <optional>

/// The stones of the old menus of a fight, by their action ids. Quarrels stand on two pages of four; kinds that are
/// left come first.
namespace Quillmere::CombatMenuSlots {

inline constexpr int PageFlipActionId = 50;
inline constexpr int SlotsPerPage = 4;
inline constexpr int NoAction = -1; // of an empty cell

using QuarrelCounts = std::array<int, 8>; // by kind

/// The action of the one stone that shoots, casts or does nothing.
int CapabilitySlot(bool canShoot, bool canCast);

std::optional<int> QuarrelKindFor(int actionId);
int ActionIdFor(int quarrelKind);
/// The action of each cell.
std::array<int, 8> PackCells(const QuarrelCounts& counts);
/// From 1. A kind that has run out is on the first page.
int PageOfKind(int kind, const QuarrelCounts& counts);
/// The kind that is chosen when the menu opens: that of the last time, or else the last that is left. -1: none is left.
int InitialQuarrelKind(int rememberedKind, const QuarrelCounts& counts);

} // namespace Quillmere::CombatMenuSlots
