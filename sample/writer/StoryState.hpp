#pragma once

#include "game/records/state/Condition.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// A condition as old files store it: a key of the story's state, and the values that it may have.
struct StateRange {
    int key = 0;
    int min = 0;
    std::optional<int> max;
};

/// Throws InvalidData for a condition that needs more than one range.
StateRange RangeOf(const Condition&);

/// Reads a line such as `value 12 20..23`: the event's value 12, with the key 30012, must lie in this range.
ConditionPtr ReadValue(const Field&);

} // namespace Quillmere::Sample
