#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere::PaletteExtractor {

/// Reads a .PAL file with 256 colours.
PaletteResource Extract(std::string_view id, Stream& resourceStream);

/// The palette file for a picture in the folder `filePath`: the one that PaletteMapping knows, else one whose name is
/// the beginning of the picture's name, else OPTIONS.PAL. The file may not exist. Unused.
Path FindPalette(const Path& filePath, std::string_view imageName);

} // namespace Quillmere::PaletteExtractor
