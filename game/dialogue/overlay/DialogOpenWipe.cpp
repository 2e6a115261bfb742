/*
 * Works out how far a page has opened and plays its growth frame by frame.
 */
#include "game/dialogue/overlay/DialogOpenWipe.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"

namespace Quillmere {

Rect DialogOpenWipe::Step(const Rect& target, float part, std::optional<Vec2> origin)
{
    part = std::clamp(part, 0.f, 1.f);
    // A target at (100, 100) of 200 x 100, half open from its middle (200, 150), gives 100 x 50 at
    // (150, 125).
    const Vec2 corner{target.x, target.y}, size = Vec2{target.width, target.height} * part;
    const Vec2 from = origin.value_or(corner + Vec2{target.width, target.height} * 0.5f);
    const Vec2 at = from + (corner - from) * part;
    return {at.x, at.y, size.x, size.y};
}

Task<> DialogOpenWipe::PlayAsync(Rect target, std::optional<Vec2> origin, std::function<void(const Rect&)> show,
                                 std::function<bool()> isWanted)
{
    // The loop ends before the full size is due, so the caller must set the open state itself.
    for (double seconds = 0; seconds < Seconds && isWanted(); seconds += FrameLoop::Current().Now().step) {
        show(Step(target, static_cast<float>(seconds / Seconds), origin));
        co_await NextUpdate();
    }
}

} // namespace Quillmere
