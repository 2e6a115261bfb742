#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Is told which place of its template was used.
class IActionHandler {
public:
    virtual ~IActionHandler() = default;

    virtual void PrimaryAction(int actionId) = 0;
    /// Called for the other button and a long press. Mostly it says what the place is for.
    virtual Task<> SecondaryAction(int actionId) = 0;
    virtual bool GetToggleState(int) const { return false; }
    /// Called for a key that no place has, by its old code. False when it does nothing here.
    virtual bool OnUnmatchedScancode(int) { return false; }
};

} // namespace Quillmere
