#pragma once

namespace Quillmere::FadeRamp {

// How often the old game changed the palette while a screen went dark.
inline constexpr int WorldFadePaletteWrites = 33;
inline constexpr int LocationFadePaletteWrites = 17;

} // namespace Quillmere::FadeRamp
