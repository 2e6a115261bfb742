#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/RosterIdentity.hpp"

namespace Quillmere {

struct CombatPanelContent;

/// What screens may ask of the current fight. Also answers when there is none. Points lie on the ground.
class IFightInView {
public:
    virtual ~IFightInView() = default;

    virtual bool FightInProgress() const { return false; }
    virtual bool ArenaShown() const { return false; }
    virtual bool ArenaBusy() const { return false; }
    /// Whether the current turn is played in the enhanced look. Never changes during a turn.
    virtual bool IsEnhanced() const { return false; }
    virtual bool PickPending() const { return false; }
    /// What a button says that uses the armed shot, spell or thing at the cell. Empty when nothing is armed.
    virtual std::string ArmedAction(BoardCell) const { return {}; }
    virtual int ActingHeadId() const { return -1; }
    virtual std::shared_ptr<const CombatPanelContent> PanelContent(std::optional<RosterIdentity>) { return {}; }
    virtual std::optional<RosterIdentity> CombatantAtPoint(Vec3) const { return {}; }
    virtual std::optional<BoardCell> CellAtPoint(Vec3) const { return {}; }
    virtual std::optional<RosterIdentity> CombatantAt(BoardCell) const { return {}; }
    virtual Vec3 PlaceOf(BoardCell) const { return {}; }
    virtual std::optional<BoardCell> ActingCell() const { return {}; }
    /// Whether a click on the cell would do something.
    virtual bool TakesCell(BoardCell) const { return false; }
    /// Whether a click on the cell would send the acting member through a trap's beam.
    virtual bool LeadsThroughABeam(BoardCell) const { return false; }
    /// The bool is true when touch buttons move the cursor. It then also shows where a click does nothing.
    virtual void SetCursorCell(std::optional<BoardCell>, bool = false) {}
    virtual void FaceActingCombatantAt(Vec3) {}
    virtual void ClickCombatant(RosterIdentity, bool) {} // true for the primary button
    virtual void ClickGround(Vec3) {}
};

} // namespace Quillmere
