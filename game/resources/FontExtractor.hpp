#pragma once

#include "game/records/FontResource.hpp"

namespace Quillmere::FontExtractor {

/// Any .FNT: a font drawn pixel by pixel.
FontResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::FontExtractor
