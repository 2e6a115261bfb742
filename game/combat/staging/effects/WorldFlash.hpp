#pragma once

#include "engine/base/Geometry.hpp"

/// Mixes a colour into the whole picture of the world.
namespace Quillmere::WorldFlash {

void Show(Rgba color, float amount); // `amount` is from 0 to 1
void End();

} // namespace Quillmere::WorldFlash
