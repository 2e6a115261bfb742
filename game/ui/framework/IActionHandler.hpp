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
    /// The letter that many press by heart, before the screen shows: it waits for the screen. 0: none.
    virtual char32_t LetterByHeart() const { return 0; }
};

} // namespace Quillmere
