#pragma once

#include <span>
#include <string>
#include <vector>

namespace Quillmere::UiSortTier {

struct Layer {
    std::string Name;
    float SortingOrder = 0;
};

/// A sentence for each order that several documents share: which of them covers the others is then left to chance.
std::vector<std::string> FindConflicts(std::span<const Layer> visible);

} // namespace Quillmere::UiSortTier
