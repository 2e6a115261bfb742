#pragma once

#include "engine/ui/Panel.hpp"

#include <span>

namespace Quillmere::UiSortTier {

using Layer = Ui::Panel::Layer;

/// Returns a line of text for each SortingOrder that several layers share, with the names of these layers. Unused.
std::vector<std::string> FindConflicts(std::span<const Layer> visible);

} // namespace Quillmere::UiSortTier
