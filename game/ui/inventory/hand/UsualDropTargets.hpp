#pragma once

#include "game/ui/inventory/hand/DropTarget.hpp"

/// Who takes a drop, whatever the screen was opened for.
namespace Quillmere::UsualDropTargets {

/// In the order in which they are asked.
std::vector<DropTargetPtr> All();

} // namespace Quillmere::UsualDropTargets
