#pragma once

#include "game/ui/inventory/hand/DropTarget.hpp"

/// The targets that take drops whatever the screen was opened for.
namespace Quillmere::UsualDropTargets {

/// In the order in which they are asked.
std::vector<DropTargetPtr> All();

} // namespace Quillmere::UsualDropTargets
