/*
 * Translates between kinds of quarrels, action ids and places in the menu. One table, indexed by
 * kind, serves both directions. PackCells and PageOfKind both pass over kinds that have run out
 * and keep the order of the kinds, so a kind's page matches its cell.
 */
#include "game/combat/view/CombatMenuSlots.hpp"

#include "game/combat/rules/CombatCommands.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"

namespace Quillmere {

// The last ids are out of sequence, so they can't be computed from the kind: kind 5 has action 8,
// and kind 7 has action 7.
static constexpr std::array ActionIdByQuarrelKind{2, 3, 4, 5, 6, 8, 9, 7};

int CombatMenuSlots::CapabilitySlot(bool canShoot, bool canCast)
{
    return canShoot ? CombatCommands::ShootId : canCast ? CombatCommands::CastId : CombatCommands::CapabilityLabelId;
}

std::optional<int> CombatMenuSlots::QuarrelKindFor(int actionId)
{
    const auto found = std::ranges::find(ActionIdByQuarrelKind, actionId);
    return found == ActionIdByQuarrelKind.end()
               ? std::nullopt
               : std::optional(static_cast<int>(found - ActionIdByQuarrelKind.begin()));
}

// `quarrelKind` must be from 0 to 7, as it is used as an index without a check.
int CombatMenuSlots::ActionIdFor(int quarrelKind)
{
    return ActionIdByQuarrelKind[quarrelKind];
}

std::array<int, 8> CombatMenuSlots::PackCells(const QuarrelCounts& counts)
{
    std::array<int, 8> cells;
    // The array starts without values, and the loop writes only as many cells as there are kinds
    // left. With only kinds 1 and 3 in stock, the cells are 3, 5 and then six times NoAction.
    cells.fill(NoAction);
    auto next = cells.begin();
    for (std::size_t kind = 0; kind < counts.size(); kind++) {
        if (counts[kind] != 0)
            *next++ = ActionIdByQuarrelKind[kind];
    }
    return cells;
}

int CombatMenuSlots::PageOfKind(int kind, const QuarrelCounts& counts)
{
    // Spends is asked first, so `counts` is read only for a kind that it accepts.
    if (!Quarrels::Spends(kind) || counts[kind] == 0)
        return 1;
    const auto before = std::ranges::count_if(std::span(counts).first(static_cast<std::size_t>(kind)),
                                              [](int count) { return count != 0; });
    // With three kinds in stock before this one, 3 / 4 + 1 gives page 1; with four, it is the
    // first on page 2.
    return static_cast<int>(before) / SlotsPerPage + 1;
}

int CombatMenuSlots::InitialQuarrelKind(int rememberedKind, const QuarrelCounts& counts)
{
    const auto countOf = [&](int kind) { return counts[kind]; };
    const int remembered = Quarrels::SelectKind(-1, rememberedKind, countOf);
    return remembered != Quarrels::None ? remembered : Quarrels::SelectKind(-1, Quarrels::AnyKind, countOf);
}

} // namespace Quillmere
