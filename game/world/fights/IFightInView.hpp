#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/RosterIdentity.hpp"

namespace Quillmere {

struct CombatPanelContent;

/// What screens ask about the fight in the zone, and where they tell of clicks. It answers also while there is none.
/// Points lie on the ground.
class IFightInView {
public:
    virtual ~IFightInView() = default;

    virtual bool FightInProgress() const { return false; }
    virtual bool ArenaShown() const { return false; }
    virtual bool ArenaBusy() const { return false; }
    /// As the turn that runs is played, or the last one was. It never changes in the middle of a turn.
    virtual bool IsEnhanced() const { return false; }
    virtual bool PickPending() const { return false; }
    virtual int ActingHeadId() const { return -1; }
    virtual std::shared_ptr<const CombatPanelContent> PanelContent(std::optional<RosterIdentity>) { return {}; }
    virtual std::optional<RosterIdentity> CombatantAtPoint(Vec3) const { return {}; }
    virtual std::optional<BoardCell> CellAtPoint(Vec3) const { return {}; }
    virtual std::optional<RosterIdentity> CombatantAt(BoardCell) const { return {}; }
    virtual Vec3 PlaceOf(BoardCell) const { return {}; }
    virtual std::optional<BoardCell> ActingCell() const { return {}; }
    /// A click there would do something: a step, a blow, or what waits for its target.
    virtual bool TakesCell(BoardCell) const { return false; }
    /// Buttons that move it show it everywhere, and look at whom it stands on.
    virtual void SetCursorCell(std::optional<BoardCell>, bool = false) {}
    virtual void FaceActingCombatantAt(Vec3) {}
    virtual void ClickCombatant(RosterIdentity, bool) {} // true: by the main button
    virtual void ClickGround(Vec3) {}
};

} // namespace Quillmere
