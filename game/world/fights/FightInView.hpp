/*
 * Declares the view of the current fight that outlives single fights: whoever runs them sets and
 * clears the public fields, and the queries follow. Nothing is cached, so each answer reflects the
 * fight as it is at the moment of the call.
 */
#pragma once

#include "game/world/fights/Fight.hpp"
#include "game/world/fights/IFightInView.hpp"

namespace Quillmere {

class FightInView final : public IFightInView {
public:
    explicit FightInView(std::shared_ptr<IArena> arena) : _arena(std::move(arena)) {}

    // Shared, so a fight stays alive at least as long as it is set here. Its hand and board are
    // used unchecked and must exist by then.
    std::shared_ptr<Fight> Current; // null when there is no fight
    // Makes FightInProgress true before Current is set. Until then the other queries still answer
    // as if there were no fight.
    bool IsComing = false;          // the player reads the dialogue before a fight

    bool FightInProgress() const override { return IsComing || Current; }
    bool ArenaShown() const override;
    bool ArenaBusy() const override;
    bool IsEnhanced() const override { return Current && Current->Board->IsEnhanced; }
    bool PickPending() const override { return Current && Current->Hand->Aim().IsArmed(); }
    std::string ArmedAction(BoardCell cell) const override
    {
        return Current ? Current->Hand->Aim().ActionAt(cell) : std::string();
    }
    int ActingHeadId() const override;
    std::shared_ptr<const CombatPanelContent> PanelContent(std::optional<RosterIdentity> pointedAt) override;
    std::optional<RosterIdentity> CombatantAtPoint(Vec3 point) const override;
    std::optional<BoardCell> CellAtPoint(Vec3 point) const override;
    std::optional<RosterIdentity> CombatantAt(BoardCell cell) const override;
    Vec3 PlaceOf(BoardCell cell) const override;
    std::optional<BoardCell> ActingCell() const override;
    bool TakesCell(BoardCell cell) const override { return Current && Current->Hand->Aim().TakesCell(cell); }
    bool LeadsThroughABeam(BoardCell cell) const override;
    void SetCursorCell(std::optional<BoardCell> cell, bool isByButtons) override;
    void FaceActingCombatantAt(Vec3 point) override;
    void ClickCombatant(RosterIdentity identity, bool isPrimary) override;
    void ClickGround(Vec3 point) override;

private:
    const std::shared_ptr<IArena> _arena;
};

} // namespace Quillmere
