#pragma once

#include "game/records/state/Condition.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// How old files ask for the story's state: a key and the values that it may have.
struct StateRange {
    int key = 0;
    int min = 0;
    std::optional<int> max;
};

/// Throws InvalidData for a condition that is no single range.
StateRange RangeOf(const Condition&);

/// `value 12 20..23`, of the event's values from 30000 on.
ConditionPtr ReadValue(const Field&);

} // namespace Quillmere::Sample
