#pragma once

#include "game/ui/inventory/hand/DropTarget.hpp"

/// Drop targets that the inventory screen always has, in the order in which they are asked.
namespace Quillmere::UsualDropTargets {

std::vector<DropTargetPtr> All();

} // namespace Quillmere::UsualDropTargets
