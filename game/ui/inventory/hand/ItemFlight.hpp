#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere::ItemFlight {

/// Lets a picture fly over the stage and shrink until it's gone. `from` and `to` are points for its middle.
Task<> FlyAsync(Ui::ElementPtr stage, ItemPictures::Picture picture, Vec2 from, Vec2 to, CancelToken token);

} // namespace Quillmere::ItemFlight
