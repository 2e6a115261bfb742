#pragma once

#include "engine/graphics/WorldCamera.hpp"

/// Tilts the view down to things at the party's feet, which are hard to see and to click otherwise.
namespace Quillmere::NearObjectTilt {

/// The angle by which the view should be tilted, in degrees. `already` is the angle by which it is tilted now.
float DegreesFor(const WorldCamera& camera, float already);

} // namespace Quillmere::NearObjectTilt
