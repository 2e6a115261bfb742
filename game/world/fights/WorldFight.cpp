/*
 * Answers questions about the current fight and passes the player's pointing and clicks on to its
 * hand. Points in space become cells through the board, and cells become combatants through the
 * hand's aim. Current may be null: questions about the fight then get an empty answer, -1 or a
 * default place, and input is dropped. ArenaShown and ArenaBusy ask the arena alone and don't
 * depend on a fight.
 */
#include "game/world/fights/WorldFight.hpp"

#include "game/combat/view/CombatPanelContent.hpp"
#include "game/world/fights/IArena.hpp"

namespace Quillmere {

bool WorldFight::ArenaShown() const
{
    return _arena->IsOnScreen();
}

bool WorldFight::ArenaBusy() const
{
    return _arena->IsBusy();
}

int WorldFight::ActingHeadId() const
{
    // Asks the hand whom it shows, whereas ActingCell asks the encounter who is current.
    const CombatantPtr acting = Current ? Current->Hand->Shown() : nullptr;
    return acting ? acting->Character : -1;
}

std::shared_ptr<const CombatPanelContent> WorldFight::PanelContent(std::optional<RosterIdentity> pointedAt)
{
    if (!Current)
        return nullptr;
    return Current->Hand->Panel(pointedAt ? Current->Running->Board->Find(*pointedAt) : nullptr);
}

std::optional<BoardCell> WorldFight::CellAtPoint(Vec3 point) const
{
    return Current ? Current->Running->Board->CellAt(point) : std::nullopt;
}

std::optional<RosterIdentity> WorldFight::CombatantAtPoint(Vec3 point) const
{
    const auto cell = CellAtPoint(point);
    return cell ? CombatantAt(*cell) : std::nullopt;
}

std::optional<RosterIdentity> WorldFight::CombatantAt(BoardCell cell) const
{
    const Combatant* const who = Current ? Current->Hand->Aim().Under(cell) : nullptr;
    return who ? std::optional(Current->Running->Runtime->Fighters.IdentityOf(*who)) : std::nullopt;
}

Vec3 WorldFight::PlaceOf(BoardCell cell) const
{
    return Current ? Current->Running->Board->PlaceOf(cell) : Vec3();
}

std::optional<BoardCell> WorldFight::ActingCell() const
{
    const Combatant* const acting = Current ? Current->Running->Encounter().Current : nullptr;
    // Somebody who has died can still be current, but no longer has an acting cell.
    return acting && !acting->IsDead() ? std::optional(acting->Cell) : std::nullopt;
}

void WorldFight::SetCursorCell(std::optional<BoardCell> cell, bool isByButtons)
{
    if (Current)
        Current->Hand->SetCursor(cell, isByButtons);
}

void WorldFight::FaceActingCombatantAt(Vec3 point)
{
    // A cell is found only when there is a fight, so Current needs no check of its own here.
    if (const auto cell = CellAtPoint(point))
        Current->Hand->Face(*cell);
}

void WorldFight::ClickCombatant(RosterIdentity identity, bool isPrimary)
{
    if (Current)
        Current->Hand->Click(Current->Running->Board->Find(identity), isPrimary);
}

void WorldFight::ClickGround(Vec3 point)
{
    if (const auto cell = CellAtPoint(point))
        Current->Hand->Click(*cell);
}

} // namespace Quillmere
