#pragma once

#include "game/records/world/DefFamily.hpp"
#include "game/records/world/TileEventTile.hpp"

namespace Quillmere::Sample {

/// Only conditions and effects that triggers can hold: one key each.
Data EncodeTileEvents(const TileEventTile&);

template <class Entry>
Data EncodeDefinitions(const DefFamilyFile<Entry>&);

} // namespace Quillmere::Sample
