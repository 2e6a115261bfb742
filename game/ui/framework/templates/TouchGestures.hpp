#pragma once

#include "engine/ui/Element.hpp"

/// Gestures for fingers, which have no right button and can't point at a thing without touching it.
namespace Quillmere::TouchGestures {

/// A long press runs `secondary` while `isArmed` is true. Lifting the finger then doesn't click.
void RegisterTouchLongPress(Ui::Element& element, std::function<bool()> isArmed, std::function<void()> secondary);

/// The functions for RegisterTouchHotspotGesture. Each `int` is the action id of a click area.
struct HotspotHooks {
    std::function<std::optional<int>(const Ui::Element&)> ActionOf;
    std::function<bool()> IsArmed;
    std::function<void(int)> Primary, Secondary;
    std::function<bool(int)> AsksFirst;
    std::function<void(int, Vec2 panel)> ShowWord;
    std::function<void()> HideWord;
};
/// Handles all touches of a screen while IsArmed is true. A tap runs Primary. Where AsksFirst is true, the first tap
/// only shows what the area is for, and the second runs Primary. A long press runs Secondary.
void RegisterTouchHotspotGesture(const Ui::ElementPtr& root, HotspotHooks hooks);

} // namespace Quillmere::TouchGestures
