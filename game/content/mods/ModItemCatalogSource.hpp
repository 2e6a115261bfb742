#pragma once

#include "game/content/names/MergedCatalog.hpp"
#include "game/log/Logger.hpp"
#include "game/records/items/ObjectInfo.hpp"

/// What mods make of the old game's items, and which they add: documents in their folders "ObjectInfo".
namespace Quillmere::ModItemCatalogSource {

/// One source for each mod with such documents, the weakest first. Each mod changes what the weaker ones have left.
/// What can't be used is left out, with a line in the log.
std::vector<ContentSource<ObjectInfo>> FromLayers(const ObjectInfoSet& baseline, const Logger& logger);

} // namespace Quillmere::ModItemCatalogSource
