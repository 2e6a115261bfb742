#pragma once

#include "engine/base/Geometry.hpp"

/// Pulls the picture of the world towards one colour.
namespace Quillmere::WorldFlash {

void Show(Rgba color, float amount); // from 0 to 1
void End();

} // namespace Quillmere::WorldFlash
