#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/world/play/WorldPicker.hpp"

namespace Quillmere {

class IFightInView;

/// Finds what the pointer means on a fight's board: the nearest whom one sees there and a click can mean, or else the
/// ground. Nobody walks to the ground behind a foe, or through a beam behind anything. A fighter who is hidden is meant
/// by his cell.
class BoardPicker {
public:
    BoardPicker(const WorldCamera& camera, const WorldPicker& picker, const IFightInView& fight)
        : _camera(camera), _picker(picker), _fight(fight)
    {
    }

    /// The place on the ground that is meant. None when a click must do nothing.
    std::optional<Vec3> PlaceUnder(Vec2 pointer) const;

private:
    bool IsHidden(BoardCell cell) const;

    const WorldCamera& _camera;
    const WorldPicker _picker;
    const IFightInView& _fight;
};

} // namespace Quillmere
