#pragma once

#include "game/records/screens/EnhancedLayouts.hpp"
#include "game/ui/framework/IPointer.hpp"

#include <functional>
#include <optional>
#include <vector>

namespace Quillmere {

/// Follows drags over the world, with a mouse button or a finger, and tells how they turn the view.
class MouseLookDriver {
public:
    enum class By { Primary, Secondary };
    explicit MouseLookDriver(By button) : _button(button) {}

    EnhancedTravelLayout Feel;

    /// Call it once a frame. Returns how far to turn the view, in degrees: x to the right, y down.
    Vec2 Tick(const PointerState& pointer, bool isEnabled, const std::function<bool(Vec2)>& startsOnWorld);
    /// Whether a click was only the end of a drag. Call it once for each click. `pointer` shows drags that begin and
    /// end between two frames.
    bool ConsumeClick(const PointerState& pointer = {});
    bool IsDragging() const { return _isDragging; }
    Vec2 DragStart() const { return _start; } // in pixels

private:
    Vec2 FollowButton(const PointerState& pointer, const std::function<bool(Vec2)>& startsOnWorld);
    Vec2 FollowFinger(const PointerState& pointer, const std::function<bool(Vec2)>& startsOnWorld);
    void Begin(Vec2 place, bool isOnWorld);
    void End();
    Vec2 Follow(Vec2 way, float slack);
    bool IsFar(Vec2 way, float slack) const;

    const By _button;
    bool _isArmed = false, _isDragging = false;
    Vec2 _start;
    Vec2 _moved; // since the press; a hand that trembles there and back still clicks
    long _tick = 0;
    std::optional<long> _released; // the tick in which the latest drag ended
    std::optional<int> _finger;
    std::vector<int> _fingersBefore;
};

} // namespace Quillmere
