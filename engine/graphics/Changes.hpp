#pragma once

#include <cstdint>

namespace Quillmere {

/// Add to this with each change of a texture, a target, a mesh or a shader's value. The Renderer then draws a new
/// frame, even if nothing in the scene has changed.
inline std::uint64_t changesOfPictures = 0;

} // namespace Quillmere
