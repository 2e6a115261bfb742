#pragma once

#include "game/records/creatures/AsepriteSheet.hpp"

/// The JSON document that a sprite editor writes beside a sheet of frames.
namespace Quillmere {

namespace AsepriteReader {
/// Throws InvalidData for a damaged document.
AsepriteSheet Read(std::string_view json);
} // namespace AsepriteReader

namespace AsepriteWriter {
/// `format` is that of the sheet's pixels: "RGBA8888" or "I8".
std::string Write(const AsepriteSheet& sheet, std::string_view format);
} // namespace AsepriteWriter

} // namespace Quillmere
