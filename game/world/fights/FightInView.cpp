/*
 * Translates questions and clicks from the screens into calls on the current fight's hand, board
 * and runtime. A point on the ground first becomes a cell, and the cell then leads to a combatant
 * or an order. Without a fight the queries give empty values and the clicks do nothing; only the
 * arena's state is asked of the arena itself.
 */
#include "game/world/fights/FightInView.hpp"

#include "game/combat/staging/IArena.hpp"
#include "game/combat/view/CombatPanelContent.hpp"

namespace Quillmere {

bool FightInView::ArenaShown() const
{
    return _arena->IsOnScreen();
}

bool FightInView::ArenaBusy() const
{
    return _arena->IsBusy();
}

int FightInView::ActingHeadId() const
{
    // While helpers are being placed no head is marked, just as when there is no fight: both give
    // -1.
    const CombatantPtr acting = Current && !Current->Hand->Aim().PlacesHelpers() ? Current->Hand->Shown() : nullptr;
    return acting ? acting->Character : -1;
}

std::shared_ptr<const CombatPanelContent> FightInView::PanelContent(std::optional<RosterIdentity> pointedAt)
{
    if (!Current)
        return nullptr;
    return Current->Hand->Panel(pointedAt ? Current->Board->Find(*pointedAt) : nullptr);
}

std::optional<BoardCell> FightInView::CellAtPoint(Vec3 point) const
{
    return Current ? Current->Board->CellAt(point) : std::nullopt;
}

std::optional<RosterIdentity> FightInView::CombatantAtPoint(Vec3 point) const
{
    const auto cell = CellAtPoint(point);
    return cell ? CombatantAt(*cell) : std::nullopt;
}

std::optional<RosterIdentity> FightInView::CombatantAt(BoardCell cell) const
{
    const Combatant* const who = Current ? Current->Hand->Aim().Under(cell) : nullptr;
    return who ? std::optional(Current->Runtime->Fighters.IdentityOf(*who)) : std::nullopt;
}

Vec3 FightInView::PlaceOf(BoardCell cell) const
{
    return Current ? Current->Board->PlaceOf(cell) : Vec3();
}

std::optional<BoardCell> FightInView::ActingCell() const
{
    // Reads the encounter and not the hand, so it isn't limited to members who wait for orders. A
    // dead combatant gives no cell.
    const Combatant* const acting = Current ? Current->Encounter().Current : nullptr;
    return acting && !acting->IsDead() ? std::optional(acting->Cell) : std::nullopt;
}

bool FightInView::LeadsThroughABeam(BoardCell cell) const
{
    // While something is armed a click is meant for that and doesn't walk, so no beam is forecast.
    const auto acting = Current && !PickPending() ? Current->Hand->Acting() : nullptr;
    return acting && Current->Runtime->Forecasts.Move(*acting, cell).Warned;
}

void FightInView::SetCursorCell(std::optional<BoardCell> cell, bool isByButtons)
{
    if (Current)
        Current->Hand->SetCursor(cell, isByButtons);
}

void FightInView::FaceActingCombatantAt(Vec3 point)
{
    // A cell is found only when there is a fight, so Current needs no test of its own here.
    if (const auto cell = CellAtPoint(point))
        Current->Hand->Face(*cell);
}

void FightInView::ClickCombatant(RosterIdentity identity, bool isPrimary)
{
    if (Current)
        Current->Hand->Click(Current->Board->Find(identity), isPrimary);
}

void FightInView::ClickGround(Vec3 point)
{
    if (const auto cell = CellAtPoint(point))
        Current->Hand->Click(*cell);
}

} // namespace Quillmere
