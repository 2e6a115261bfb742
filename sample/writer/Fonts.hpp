#pragma once

#include "game/records/FontResource.hpp"

namespace Quillmere::Sample {

/// A .FNT file, which has no pixel sizes and extra glyphs.
Data EncodeFont(const FontResource&);

} // namespace Quillmere::Sample
