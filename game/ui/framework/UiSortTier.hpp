#pragma once

#include "engine/ui/Panel.hpp"

#include <span>

namespace Quillmere::UiSortTier {

using Layer = Ui::Panel::Layer;

/// Gives a sentence for each order that several documents share. The one that came last covers the others.
std::vector<std::string> FindConflicts(std::span<const Layer> visible);

} // namespace Quillmere::UiSortTier
