#pragma once

#include <array>
#include <optional>

/// The stones of the old menus of a fight, by their action ids. Quarrels stand on two pages of four, those that are
/// left first.
namespace Quillmere::CombatMenuSlots {

inline constexpr int PageFlipActionId = 50;
inline constexpr int SlotsPerPage = 4;
inline constexpr int NoAction = -1; // of an empty cell

using QuarrelCounts = std::array<int, 8>; // by kind

/// The one stone that shoots, casts or does nothing.
int CapabilitySlot(bool canShoot, bool canCast);

std::optional<int> QuarrelKindFor(int actionId);
int ActionIdFor(int quarrelKind);
/// The action of each cell.
std::array<int, 8> PackCells(const QuarrelCounts& counts);
/// Pages count from 1. A kind that has run out is on the first.
int PageOfKind(int kind, const QuarrelCounts& counts);
/// What is chosen when the menu opens: the same as the last time, or else the last kind that there is. -1: none is
/// left.
int InitialQuarrelKind(int rememberedKind, const QuarrelCounts& counts);

} // namespace Quillmere::CombatMenuSlots
