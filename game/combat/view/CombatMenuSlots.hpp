#pragma once

#include <array>
#include <optional>

/// Which buttons the old menus of a fight show, by action id.
namespace Quillmere::CombatMenuSlots {

inline constexpr int PageFlipActionId = 50;
inline constexpr int SlotsPerPage = 4;
inline constexpr int NoAction = -1; // the action of an empty cell

using QuarrelCounts = std::array<int, 8>; // how many of each kind

/// The action of the button for shooting, or for casting if the fighter can't shoot. If he can do neither, the button
/// does nothing.
int CapabilitySlot(bool canShoot, bool canCast);

std::optional<int> QuarrelKindFor(int actionId);
int ActionIdFor(int quarrelKind);
/// Which action each cell of the two pages has.
std::array<int, 8> PackCells(const QuarrelCounts& counts);
/// The page of a kind, from 1; also 1 when the kind has run out.
int PageOfKind(int kind, const QuarrelCounts& counts);
/// The kind that is chosen when the menu opens: the remembered one or, when that has run out, the highest that is left.
/// -1 when there are no quarrels.
int InitialQuarrelKind(int rememberedKind, const QuarrelCounts& counts);

} // namespace Quillmere::CombatMenuSlots
