#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere::PaletteExtractor {

/// Any .PAL: 256 colours.
PaletteResource Extract(std::string_view id, Stream& resourceStream);

/// The loose palette file that draws a picture of a folder: the one that is known to, else one whose name the
/// picture's name begins with, else OPTIONS.PAL. The file may not be there.
Path FindPalette(const Path& filePath, std::string_view imageName);

} // namespace Quillmere::PaletteExtractor
