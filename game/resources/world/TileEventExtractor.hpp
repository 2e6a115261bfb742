#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/world/TileEventTile.hpp"

namespace Quillmere::TileEventExtractor {

/// The triggers of a tile: "T011015.DAT" is zone 1, column 10, row 15.
TileEventTile Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::TileEventExtractor
