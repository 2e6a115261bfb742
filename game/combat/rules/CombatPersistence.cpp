/*
 * Carries the result of a fight into saved records and finds room for bodies. WithLiveState starts
 * from the existing record, so whatever it doesn't set is kept, and it hands the dead on to
 * MarkedDead.
 */
#include "game/combat/rules/CombatPersistence.hpp"

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

static constexpr int DeadStatus = 2;

SaveGameCombatData CombatStatePersistence::WithLiveState(SaveGameCombatData existing, const Combatant& combatant)
{
    existing.TargetActorPointer = 0; // an address in the old program
    // A fighter without patterns keeps the ones already in the record.
    if (const auto& patterns = combatant.AiPatterns) {
        existing.MeleeAttackType = static_cast<std::uint8_t>(patterns->Spellcast);
        existing.RangedAttackType = static_cast<std::uint8_t>(patterns->Crossbow);
        existing.MovementAiType = static_cast<std::uint8_t>(patterns->MeleeMove);
    }
    if (combatant.IsDead())
        return MarkedDead(existing);
    // Clears this one bit only, so a record once marked dead shows a living fighter again and its
    // other status bits survive.
    existing.CombatStatus &= static_cast<std::uint8_t>(~DeadStatus);
    return existing;
}

SaveGameCombatData CombatStatePersistence::MarkedDead(SaveGameCombatData existing)
{
    existing.CombatStatus |= DeadStatus;
    return existing;
}

BoardCell CombatEndPersistence::FreeTileFrom(BoardCell cell, const CellTest& occupied)
{
    const auto& cells = CombatGrid::ByRow;
    const auto start = std::ranges::find(cells, cell) - cells.begin();
    // Looks at each cell once, wrapping by the remainder. A cell that isn't on the board gives
    // start == size, so the search begins at the first cell.
    for (std::size_t i = 0; i < cells.size(); i++) {
        const BoardCell next = cells[(static_cast<std::size_t>(start) + i) % cells.size()];
        if (!occupied(next))
            return next;
    }
    // With no free cell the body stays where it was, so the result may be occupied.
    return cell;
}

} // namespace Quillmere
