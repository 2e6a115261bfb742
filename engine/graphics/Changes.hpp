#pragma once

#include <cstdint>

namespace Quillmere {

/// Grows with each change of a texture, a target or a shader's value. Until then the same scene gives the same picture.
inline std::uint64_t changesOfPictures = 0;

} // namespace Quillmere
