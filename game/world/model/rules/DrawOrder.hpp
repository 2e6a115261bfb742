#pragma once

#include <cstdint>
#include <span>

/// The order in which the old game drew things. What came last decides where the party can walk.
namespace Quillmere::DrawOrder {

struct Thing {
    int index = 0;
    int priority = 0;
    std::int64_t distance = 0;

    bool operator==(const Thing&) const = default;
};

/// First what has a priority, the highest first; then all else, the farthest first. The old sorting swapped things, so
/// equal ones don't keep their order: here they come out as they did there.
void Sort(std::span<Thing> things);

} // namespace Quillmere::DrawOrder
