#pragma once

#include <cstdint>

namespace Quillmere {

/// Counts the changes of textures, targets and shaders' values: each can change the picture of the same scene.
inline std::uint64_t changesOfPictures = 0;

} // namespace Quillmere
