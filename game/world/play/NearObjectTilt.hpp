#pragma once

#include "engine/graphics/WorldCamera.hpp"

/// Things that one can click lie low when the party stands before them: the view sinks to show them.
namespace Quillmere::NearObjectTilt {

/// How far down, in degrees. `already` is the part by which it has sunk.
float DegreesFor(const WorldCamera& camera, float already);

} // namespace Quillmere::NearObjectTilt
