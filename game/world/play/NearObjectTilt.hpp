#pragma once

#include "engine/graphics/WorldCamera.hpp"

/// Things at the party's feet are hard to see and to click: the view sinks towards them.
namespace Quillmere::NearObjectTilt {

/// How far the view should sink in all, in degrees. `already` is how far it has sunk.
float DegreesFor(const WorldCamera& camera, float already);

} // namespace Quillmere::NearObjectTilt
