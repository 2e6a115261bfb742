#pragma once

#include "game/records/screens/EnhancedLayouts.hpp"
#include "game/ui/framework/IPointer.hpp"

#include <functional>
#include <optional>
#include <vector>

namespace Quillmere {

/// Looks about while the pointer is dragged over the world, with a mouse button or a finger.
class MouseLookDriver {
public:
    enum class By { Primary, Secondary };
    explicit MouseLookDriver(By button) : _button(button) {}

    EnhancedTravelLayout Feel;

    /// Once a frame. Gives how far to turn the view, in degrees: to the right, and down.
    Vec2 Tick(const PointerState& pointer, bool isEnabled, const std::function<bool(Vec2)>& startsOnWorld);
    /// Whether a click that arrives now belongs to a drag.
    bool ConsumeClick();
    bool IsDragging() const { return _isDragging; }
    Vec2 DragStart() const { return _start; } // pixels

private:
    Vec2 FollowButton(const PointerState& pointer, const std::function<bool(Vec2)>& startsOnWorld);
    Vec2 FollowFinger(const PointerState& pointer, const std::function<bool(Vec2)>& startsOnWorld);
    void Begin(Vec2 place, bool isOnWorld);
    void End();
    Vec2 Follow(Vec2 way, float slack);

    const By _button;
    bool _isArmed = false, _isDragging = false;
    float _travelled = 0;
    Vec2 _start;
    long _tick = 0;
    std::optional<long> _released; // when the latest drag ended
    std::optional<int> _finger;
    std::vector<int> _fingersBefore;
};

} // namespace Quillmere
