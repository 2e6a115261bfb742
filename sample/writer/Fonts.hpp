#pragma once

#include "game/records/FontResource.hpp"

namespace Quillmere::Sample {

/// A .FNT file. Pixel sizes and extra glyphs are no part of it.
Data EncodeFont(const FontResource&);

} // namespace Quillmere::Sample
