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

/// A save's body from its records. Its raw blocks are made anew: the containers of each zone are laid one behind the
/// other, and the zones' entries point there. An encounter may hold an empty place, -1, between its enemies.
Data EncodeSaveBody(const SaveGameData&);
/// A whole save. Its party has no mark on the map yet.
Data EncodeSave(std::string_view name, const SaveGameData&);

} // namespace Quillmere::Sample
