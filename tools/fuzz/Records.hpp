#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere::Fuzz {

/// Adds a target for each decoder of old files.
void AddRecords();
/// Adds a target that plays damaged animations.
void AddCutScenes(std::vector<Data> animations);

} // namespace Quillmere::Fuzz
