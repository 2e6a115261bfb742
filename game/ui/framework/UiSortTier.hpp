#pragma once

#include "engine/ui/Panel.hpp"

#include <span>

namespace Quillmere::UiSortTier {

using Layer = Ui::Panel::Layer;

/// Gives a sentence for each SortingOrder that several layers share. Among these, the one opened last covers the
/// others.
std::vector<std::string> FindConflicts(std::span<const Layer> visible);

} // namespace Quillmere::UiSortTier
