#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

/// Shows an item close up, with its description and numbers.
namespace ItemPage {

/// Ends when the player has closed the page. Until then, the rest of the screen takes no clicks and keys.
Task<> ShowAsync(PackView& pack, RuntimeItemPtr item);

} // namespace ItemPage

} // namespace Quillmere
