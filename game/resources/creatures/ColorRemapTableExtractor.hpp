#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/ColorRemapTable.hpp"

namespace Quillmere::ColorRemapTableExtractor {

/// Reads a colour set for creatures, such as CS1.DAT.
ColorRemapTable Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::ColorRemapTableExtractor
