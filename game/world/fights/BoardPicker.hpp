#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/world/play/WorldPicker.hpp"

namespace Quillmere {

class IFightInView;

/// Finds what the pointer means on a fight's board. What one sees is meant, nearest first. Nothing happens where a foe
/// is drawn whom a click can't reach. Other pictures without a use let the click through, but never into a beam. A
/// fighter who is hidden is meant by his cell.
class BoardPicker {
public:
    BoardPicker(const WorldCamera& camera, const WorldPicker& picker, const IFightInView& fight)
        : _camera(camera), _picker(picker), _fight(fight)
    {
    }

    /// The place on the ground that is meant. None when a click must do nothing.
    std::optional<Vec3> PlaceUnder(Vec2 pointer) const;

private:
    /// What claims a click, the strongest first. A target is where the click does something.
    enum class Claim { SeenTarget, SeenFoe, NearTarget, VanishedTarget, SeenOther, None };
    Claim ClaimOf(const WorldPicker::Found& found) const;
    bool IsHidden(BoardCell cell) const;

    const WorldCamera& _camera;
    const WorldPicker _picker;
    const IFightInView& _fight;
};

} // namespace Quillmere
