#pragma once

/// Layers of the world's objects. A camera may leave some out.
namespace Quillmere::WorldLayers {

inline constexpr int World = 0;
inline constexpr int ShadowBlob = 1;

} // namespace Quillmere::WorldLayers
