#pragma once

#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

/// The page of a thing that the player looks at: its picture comes close, and words and numbers stand beside it.
namespace ItemPage {

/// Ends when the thing lies in its cell again. Other clicks and keys wait meanwhile.
Task<> ShowAsync(PackView& pack, RuntimeItemPtr item);

} // namespace ItemPage

} // namespace Quillmere
