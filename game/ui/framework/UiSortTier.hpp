#pragma once

#include "engine/ui/Panel.hpp"

#include <span>

namespace Quillmere::UiSortTier {

using Layer = Ui::Panel::Layer;

/// A sentence for each order that several documents share: which of them covers the others depends on who came last.
std::vector<std::string> FindConflicts(std::span<const Layer> visible);

} // namespace Quillmere::UiSortTier
