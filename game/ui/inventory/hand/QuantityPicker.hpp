#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/ui/inventory/PackTools.hpp"

/// Asks the player how many items of a stack to move.
namespace Quillmere::QuantityPicker {

inline constexpr int Share = -1; // the answer "share all among the party"
inline constexpr int None = 0;

struct Question {
    int Max = 0;
    bool AllowShare = false;
    bool IsFixed = false; // the player can only take all or none
};
/// Shows the question on top of the stage. Returns None when the token is cancelled.
Task<int> AskAsync(PackTools tools, Ui::ElementPtr stage, Question question, CancelToken token);

} // namespace Quillmere::QuantityPicker
