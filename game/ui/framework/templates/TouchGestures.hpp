#pragma once

#include "engine/ui/Element.hpp"

/// What a finger does in place of a mouse's right button, and of pointing at a place to learn what it is for.
namespace Quillmere::TouchGestures {

/// Holding still runs an action while `isArmed`; lifting the finger then clicks nothing.
void RegisterTouchLongPress(Ui::Element& element, std::function<bool()> isArmed, std::function<void()> secondary);

/// What the second gesture asks and tells. Places are known by their action ids.
struct HotspotHooks {
    std::function<std::optional<int>(const Ui::Element&)> ActionOf;
    std::function<bool()> IsArmed;
    std::function<void(int)> Primary, Secondary;
    std::function<bool(int)> AsksFirst;
    std::function<void(int, Vec2 panel)> ShowWord;
    std::function<void()> HideWord;
};
/// While it is armed, all touches of a screen belong to it: a tap acts, but where a place asks first, the first tap
/// only tells its word. Holding still is the other button.
void RegisterTouchHotspotGesture(const Ui::ElementPtr& root, HotspotHooks hooks);

} // namespace Quillmere::TouchGestures
