#pragma once

#include <cstdint>

namespace Quillmere {

/// Grows with each change of what is drawn with: textures, targets, values of materials and of all shaders. As long as
/// it stands still, the same things look the same.
inline std::uint64_t changesOfPictures = 0;

} // namespace Quillmere
