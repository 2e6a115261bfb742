#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A screen that hears which of its old template's buttons and click areas the player uses.
class IActionHandler {
public:
    virtual ~IActionHandler() = default;

    virtual void PrimaryAction(int actionId) = 0;
    /// Called for a right click or a long press. Most screens then explain what the button does.
    virtual Task<> SecondaryAction(int actionId) = 0;
    virtual bool GetToggleState(int) const { return false; }
    /// Called with the old scancode of a key that belongs to no button. False when the key does nothing here.
    virtual bool OnUnmatchedScancode(int) { return false; }
    /// True when many press a letter before the screen is there, and nothing is lost that way: the letter waits.
    virtual bool IsKnownByHeart() const { return false; }
};

} // namespace Quillmere
