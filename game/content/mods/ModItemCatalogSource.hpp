#pragma once

#include "game/content/names/MergedCatalog.hpp"
#include "game/log/Logger.hpp"
#include "game/records/items/ObjectInfo.hpp"

/// Reads the items that mods change or add, from the JSON files in their folders "ObjectInfo".
namespace Quillmere::ModItemCatalogSource {

/// One source for each mod with such files, lowest priority first. Each mod's changes build on those before it. Entries
/// with errors are left out, with a line in the log.
std::vector<ContentSource<ObjectInfo>> FromLayers(const ObjectInfoSet& baseline, const Logger& logger);

} // namespace Quillmere::ModItemCatalogSource
