#pragma once

#include "engine/base/Geometry.hpp"

#include <optional>

namespace Quillmere {

struct PolledButton {
    bool IsDown = false, PressedThisFrame = false, ReleasedThisFrame = false;
};
struct PointerFinger {
    int Id = 0;
    Vec2 Position, Delta;
};
/// Mouse and fingers in this frame. Positions are in pixels of the window, y upwards.
struct PointerState {
    bool IsPresent = false;   // there is a mouse or a pen
    bool CanPoint = false;    // there is a mouse, a pen or a touch screen
    bool IsElsewhere = false; // the game's pointer isn't where the system's is, so the game draws it
    Vec2 ScreenPosition, Delta, Scroll;
    // Where a button went down or up in this frame. The pointer may have moved on since.
    std::optional<Vec2> Clicked;
    PolledButton Primary, Secondary;
    std::vector<PointerFinger> Fingers;
    float FingerSlack = 0; // how far a tapping finger may slip

    /// Whether the player has only fingers.
    bool IsTouch() const { return CanPoint && !IsPresent; }
    /// Where a click of this frame was aimed. Without a click, where the pointer is.
    Vec2 Aim() const { return Clicked.value_or(ScreenPosition); }
};
class IPointer {
public:
    virtual ~IPointer() = default;

    virtual PointerState Now() const { return {}; }
    virtual void WarpOsPointer(Vec2) {}
};

} // namespace Quillmere
