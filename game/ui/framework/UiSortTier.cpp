/*
 * Groups layers by sorting order, then turns each group of two or more into one line of text.
 */
#include "game/ui/framework/UiSortTier.hpp"

#include <fmt/ranges.h>

namespace Quillmere {

std::vector<std::string> UiSortTier::FindConflicts(std::span<const Layer> visible)
{
    std::vector<std::pair<float, std::vector<std::string>>> tiers;
    for (const Layer& layer : visible) {
        // Orders are compared exactly, so 10 and 10.5 are two tiers. Tiers stay in the order in
        // which they first appear.
        auto tier = std::ranges::find(tiers, layer.SortingOrder, [](const auto& t) { return t.first; });
        if (tier == tiers.end())
            tier = tiers.insert(tier, {layer.SortingOrder, {}});
        tier->second.push_back(layer.Name.empty() ? "<unnamed>" : layer.Name);
    }
    std::vector<std::string> conflicts;
    for (const auto& [order, names] : tiers) {
        if (names.size() > 1)
            conflicts.push_back(fmt::format("sortingOrder {} is shared by {}", order, fmt::join(names, ", ")));
    }
    return conflicts;
}

} // namespace Quillmere
