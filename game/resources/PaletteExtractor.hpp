#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere::PaletteExtractor {

/// Any .PAL: 256 colours.
PaletteResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::PaletteExtractor
