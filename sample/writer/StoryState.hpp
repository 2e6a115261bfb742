#pragma once

#include "game/records/state/Condition.hpp"

namespace Quillmere::Sample {

/// How old files ask for the story's state: a key and the values that it may have.
struct StateRange {
    int key = 0;
    int min = 0;
    std::optional<int> max;
};

/// Throws InvalidData for a condition that is no single range.
StateRange RangeOf(const Condition&);

} // namespace Quillmere::Sample
