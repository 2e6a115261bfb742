#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {
struct FixedObjectSet;
struct SaveGameContainerData;
struct SaveGameData;
} // namespace Quillmere

namespace Quillmere::Sample {

Data EncodeContainer(const SaveGameContainerData&);
Data EncodeFixedObjects(const FixedObjectSet&);

/// Writes a save's body from its records. The raw blocks are made anew: the containers of each zone lie one behind the
/// other, and the zones' entries point there. An encounter may hold an empty place, -1, between its enemies.
Data EncodeSaveBody(const SaveGameData&);
/// Writes a whole save. The party's mark on the map isn't set.
Data EncodeSave(std::string_view name, const SaveGameData&);

} // namespace Quillmere::Sample
