#pragma once

#include <string>
#include <string_view>

/// Keys of resources. "Z01SLOT0.BMX#3@OPTIONS.PAL" is a file, a picture in it, and the palette of the screen around it.
namespace Quillmere::ResourceFilename {

/// Turns the extension .scr into .scx, and .bmp into .bmx.
std::string NormalizeImageExtension(std::string_view filename);

/// Whether a key means art of our own, such as "Enhanced/Sky/moon_1".
bool IsBuiltInAddress(std::string_view key);

} // namespace Quillmere::ResourceFilename
