#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/RosterIdentity.hpp"

namespace Quillmere {

struct CombatPanelContent;

/// The fight in the zone, as screens ask about it and tell of clicks. Also answers while there is none. Points lie on
/// the ground.
class IFightInView {
public:
    virtual ~IFightInView() = default;

    virtual bool FightInProgress() const { return false; }
    virtual bool ArenaShown() const { return false; }
    virtual bool ArenaBusy() const { return false; }
    /// Whether the turn that runs, or the last one, is played in the enhanced presentation. Never changes in the middle
    /// of a turn.
    virtual bool IsEnhanced() const { return false; }
    virtual bool PickPending() const { return false; }
    virtual int ActingHeadId() const { return -1; }
    virtual std::shared_ptr<const CombatPanelContent> PanelContent(std::optional<RosterIdentity>) { return {}; }
    virtual std::optional<RosterIdentity> CombatantAtPoint(Vec3) const { return {}; }
    virtual std::optional<BoardCell> CellAtPoint(Vec3) const { return {}; }
    virtual std::optional<RosterIdentity> CombatantAt(BoardCell) const { return {}; }
    virtual Vec3 PlaceOf(BoardCell) const { return {}; }
    virtual std::optional<BoardCell> ActingCell() const { return {}; }
    /// Whether a click there would do something: a step, a blow, or what waits for its target.
    virtual bool TakesCell(BoardCell) const { return false; }
    /// A cursor that buttons move is shown everywhere, and a close look goes to the fighter below it.
    virtual void SetCursorCell(std::optional<BoardCell>, bool = false) {}
    virtual void FaceActingCombatantAt(Vec3) {}
    virtual void ClickCombatant(RosterIdentity, bool) {} // true: by the main button
    virtual void ClickGround(Vec3) {}
};

} // namespace Quillmere
