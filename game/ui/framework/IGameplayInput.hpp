#pragma once

#include "engine/base/Geometry.hpp"

namespace Quillmere {

/// Keys that are held, and "Pressed" those that went down in this frame.
struct GameplayInput {
    Vec2 Move; // x turns to the right, y walks forward
    Vec2 Look, PanArena;
    float Vertical = 0, Zoom = 0;
    bool Run = false, Ctrl = false;
    bool Shift = false;      // also in the frame in which it is let go
    bool RightShift = false; // the same of that one alone
    bool ToggleCombatOverlayPressed = false, SwingPressed = false, MapNorthUpPressed = false;
    bool CheatChord = false, CheatKey = false, CheatKeyPressed = false;
    bool RevealRareCredits = false, RevealRareCreditsPressed = false;
};
class IGameplayInput {
public:
    virtual ~IGameplayInput() = default;

    virtual GameplayInput Now() const { return {}; }
};

} // namespace Quillmere
