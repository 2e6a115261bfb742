#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/ui/inventory/PackTools.hpp"

/// The question how many.
namespace Quillmere::QuantityPicker {

inline constexpr int Share = -1; // all, for the whole party
inline constexpr int None = 0;

struct Question {
    int Max = 0;
    bool AllowShare = false;
    bool IsFixed = false; // all or none
};
/// Asks above all that stands on the stage. When the token fires, the answer is None.
Task<int> AskAsync(PackTools tools, Ui::ElementPtr stage, Question question, CancelToken token);

} // namespace Quillmere::QuantityPicker
