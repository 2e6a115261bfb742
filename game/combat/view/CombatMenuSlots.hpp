#pragma once

#include <array>
#include <optional>

/// Which buttons the old menus of a fight show, by action id. Quarrels fill two pages of four buttons, without gaps.
namespace Quillmere::CombatMenuSlots {

inline constexpr int PageFlipActionId = 50;
inline constexpr int SlotsPerPage = 4;
inline constexpr int NoAction = -1; // the action of an empty cell

using QuarrelCounts = std::array<int, 8>; // how many of each kind

/// The action of the button that shoots, casts or does nothing.
int CapabilitySlot(bool canShoot, bool canCast);

std::optional<int> QuarrelKindFor(int actionId);
int ActionIdFor(int quarrelKind);
/// Which action each cell of the two pages has.
std::array<int, 8> PackCells(const QuarrelCounts& counts);
/// The page of a kind, from 1. A kind that has run out counts as on the first.
int PageOfKind(int kind, const QuarrelCounts& counts);
/// The kind that is chosen when the menu opens: the remembered one, or else the last that is left. -1: none is.
int InitialQuarrelKind(int rememberedKind, const QuarrelCounts& counts);

} // namespace Quillmere::CombatMenuSlots
