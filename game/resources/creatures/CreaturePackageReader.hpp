#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/creatures/CreaturePackage.hpp"

/// Reads a creature package from its three files: creature.json, the sheet's JSON document and the sheet's PNG.
namespace Quillmere::CreaturePackageReader {

/// Throws InvalidData for damaged files. `indexed` is null for a sheet without a palette.
CreaturePackage Read(std::string_view id, std::string_view creatureJson, std::string_view sheetJson,
                     std::shared_ptr<const IndexedImage> indexed, Data sheetPng);

/// Finds the three files in a folder. The sheet's document is the other JSON file beside creature.json. If the PNG that
/// it names is missing, the folder's only PNG is used. Throws when a file is missing or damaged.
CreaturePackage ReadFolder(std::string_view id, const Path& folder);

} // namespace Quillmere::CreaturePackageReader
