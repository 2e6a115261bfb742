#pragma once

#include <cstdint>
#include <span>

/// The order in which the old game drew things. Where several cover the same ground, the last one decides whether the
/// party can walk there.
namespace Quillmere::DrawOrder {

struct Thing {
    int index = 0;
    int priority = 0;
    std::int64_t distance = 0;

    bool operator==(const Thing&) const = default;
};

/// Things with a priority come first, the highest first; then all others, the farthest first. Equal things come in the
/// same order as in the old game.
void Sort(std::span<Thing> things);

} // namespace Quillmere::DrawOrder
