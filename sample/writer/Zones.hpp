#pragma once

#include "game/records/world/ZoneFiles.hpp"
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere::Sample {

/// Writes a zone's table. Counts come from the lists, not from the records' own count fields, and coordinates go back
/// to the file's units. Each model must fit 64 KB.
Data Encode(const ZoneTable&);

Data Encode(const ZoneDefinition&);
Data Encode(const ZoneMap&);
Data Encode(const ZoneRef&);
Data Encode(const ZoneAppearance&);
Data Encode(const WorldTile&);

} // namespace Quillmere::Sample
