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
/// Places are in pixels of the window, y upwards. All stays the same for the whole frame.
struct PointerState {
    bool IsPresent = false;   // a mouse or a pen
    bool CanPoint = false;    // or a finger
    bool IsElsewhere = false; // the system shows it where it was, and not where a key or a pad has led it
    Vec2 ScreenPosition, Delta, Scroll;
    std::optional<Vec2> Clicked; // where a button went down or up in this frame: the hand may have gone on since
    PolledButton Primary, Secondary;
    std::vector<PointerFinger> Fingers;
    float FingerSlack = 0; // how far one slips while it only taps

    /// The place that a click means.
    Vec2 Aim() const { return Clicked.value_or(ScreenPosition); }
};
class IPointer {
public:
    virtual ~IPointer() = default;

    virtual PointerState Now() const { return {}; }
    virtual void WarpOsPointer(Vec2) {}
};

} // namespace Quillmere
