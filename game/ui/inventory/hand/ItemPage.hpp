#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

/// Somebody turns a thing in his hand: its picture comes close, and words and numbers about it stand beside.
namespace ItemPage {

/// Ends when the player has seen enough, and the thing lies where it was. Nothing else can be done meanwhile.
Task<> ShowAsync(PackView& pack, RuntimeItemPtr item);

} // namespace ItemPage

} // namespace Quillmere
