#pragma once

#include "game/records/FontResource.hpp"

namespace Quillmere::FontExtractor {

/// Reads a .FNT file: a bitmap font.
FontResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::FontExtractor
