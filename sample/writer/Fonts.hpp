#pragma once

#include "game/records/FontResource.hpp"

namespace Quillmere::Sample {

/// Writes a .FNT file. Pixel sizes and extra glyphs get lost, since the format lacks them.
Data EncodeFont(const FontResource&);

} // namespace Quillmere::Sample
