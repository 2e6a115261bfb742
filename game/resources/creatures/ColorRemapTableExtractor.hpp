#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/ColorRemapTable.hpp"

namespace Quillmere::ColorRemapTableExtractor {

/// CS1.DAT and so on: a colour set of the creatures.
ColorRemapTable Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::ColorRemapTableExtractor
