#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Shows dialogues of the old game and gives the player's answer.
class IDialogManager {
public:
    virtual ~IDialogManager() = default;

    /// Plays a dialogue to its end. The answer is the last choice, or what the dialogue sets; 0 when there was none.
    virtual Task<int> ShowById(int id, CancelToken token = {}) = 0;
};

} // namespace Quillmere
