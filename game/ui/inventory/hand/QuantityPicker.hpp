#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/ui/inventory/PackTools.hpp"

/// The question how many.
namespace Quillmere::QuantityPicker {

inline constexpr int Share = -1; // the party gets them all
inline constexpr int None = 0;

struct Question {
    int Max = 0;
    bool AllowShare = false;
    bool IsFixed = false; // all or none
};
/// Asks on a stage, above all that stands there. When the token fires the answer is none.
Task<int> AskAsync(PackTools tools, Ui::ElementPtr stage, Question question, CancelToken token);

} // namespace Quillmere::QuantityPicker
