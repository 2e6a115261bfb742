#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere::ItemFlight {

/// A picture flies over a stage, from middle to middle, and grows smaller until it's gone.
Task<> FlyAsync(Ui::ElementPtr stage, ItemPictures::Picture picture, Vec2 from, Vec2 to, CancelToken token);

} // namespace Quillmere::ItemFlight
