#pragma once

#include "game/content/names/MergedCatalog.hpp"
#include "game/log/Logger.hpp"
#include "game/records/items/ObjectInfo.hpp"

/// What mods make of the old game's items, and which they add: documents in their folders "ObjectInfo".
namespace Quillmere::ModItemCatalogSource {

/// One source for each mod that has some, the weakest first: each begins with what those below it have left. What can't
/// be used is left out, with a line in the log.
std::vector<ContentSource<ObjectInfo>> FromLayers(const ObjectInfoSet& baseline, const Logger& logger);

} // namespace Quillmere::ModItemCatalogSource
