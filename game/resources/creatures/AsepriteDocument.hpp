#pragma once

#include "game/records/creatures/AsepriteSheet.hpp"

/// The document that the editor of sprites writes beside a sheet.
namespace Quillmere {

namespace AsepriteReader {
/// Throws InvalidData.
AsepriteSheet Read(std::string_view json);
} // namespace AsepriteReader

namespace AsepriteWriter {
/// The format names the sheet's pixels: "RGBA8888" or "I8".
std::string Write(const AsepriteSheet& sheet, std::string_view format);
} // namespace AsepriteWriter

} // namespace Quillmere
