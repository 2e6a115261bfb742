#pragma once

#include <string>
#include <string_view>

/// Keys of resources. An old picture is "Z01SLOT0.BMX#3@OPTIONS.PAL": file, picture of the set, palette of the screen
/// around it.
namespace Quillmere::ResourceFilename {

/// The endings .scr and .bmp stand for .scx and .bmx, in any letter case.
std::string NormalizeImageExtension(std::string_view filename);

/// "Enhanced/Sky/moon_1": art of our own, which no old game has.
bool IsBuiltInAddress(std::string_view key);

} // namespace Quillmere::ResourceFilename
