#pragma once

#include "engine/base/Geometry.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"

namespace Quillmere {

/// The edges of a board. Points are in world units from the party: x to its right, y forwards.
struct ArenaBounds {
    Vec2 NearLeft;
    Vec2 FarRight;

    /// The board of a trap ends at `exitRow`.
    static ArenaBounds Of(int cellSize, bool underground, std::optional<int> exitRow);

    Vec2 Middle() const { return (NearLeft + FarRight) / 2; }
    /// The near corners first, from left to right.
    std::array<Vec2, 4> Corners() const;
};

/// The camera that the player turns around the board. From afar it looks at the middle of the board, from nearby at the
/// focus, such as the acting fighter. In a trap it stays on the party's side.
class ArenaOrbit {
public:
    struct Pose {
        float YawDegrees = 0; // 0 looks where the party looks
        float PitchDegrees = 0;
        float Zoom = 1; // 1 shows the whole board; less is nearer
    };
    ArenaOrbit(const EnhancedCombatLayout& layout, Vec2 boardMiddle, Pose start, float wholeBoardDistance, bool isTrap);
    /// An orbit whose EyePosition is `eye`. Not for traps.
    static ArenaOrbit From(const EnhancedCombatLayout& layout, Vec2 boardMiddle, Vec3 eye);

    const Pose& View() const { return _view; }
    bool IsTrap() const { return _isTrap; }
    Vec2 BoardMiddle() const { return _middle; }
    Vec2 FocusPoint() const { return _focus; }
    /// The point at which the camera looks.
    Vec2 Centre() const { return CentreFocusedOn(_focus); }
    Vec2 CentreFocusedOn(Vec2 focus) const;
    /// The focus with which the camera looks at `centre`.
    Vec2 FocusCentredOn(Vec2 centre) const;
    /// x and z are the point on the board, y the height.
    Vec3 EyePosition() const;

    void Drag(Vec2 pixels);
    /// Turns to the right when `direction` is above 0. Does nothing in a trap. Unused.
    void TurnQuarter(int direction);
    void Zoom(float factor);
    /// Where the focus gets when it moves by so many world units: x to the camera's right, y forwards.
    Vec2 PanTarget(Vec2 by) const;
    /// Back to the first pose. The focus stays.
    void Reset() { _view = _start; }

    /// The least pitch to which the player can drag.
    void SetPitchFloor(float degrees) { _pitchFloor = degrees; }
    /// Sets the distance from which the whole board shows. The camera keeps its own, within the limits of the zoom.
    void Refit(float wholeBoardDistance);

    void Focus(Vec2 point);
    void GlideFocus(Vec2 point, float seconds);
    /// Moves a gliding focus. True while it still has a way to go.
    bool Advance(float seconds);

private:
    float Nearness() const;

    EnhancedCombatLayout _layout;
    Vec2 _middle;
    Vec2 _focus;
    Pose _start;
    Pose _view;
    float _wholeBoardDistance;
    float _pitchFloor;
    bool _isTrap;

    struct Glide {
        Vec2 from, to;
        float seconds = 0; // 0: nothing glides
        float elapsed = 0;
    } _glide;
};

} // namespace Quillmere
