/*
 * Stores the old game's item kinds under keys made from the catalogue's name and their number;
 * lookups must build the same key to find the merged entry.
 */
#include "game/rules/items/ObjectInfoCatalog.hpp"

#include "game/content/names/ContentKey.hpp"

namespace Quillmere {

ContentSource<ObjectInfo> ObjectInfoCatalog::BaseSource(const ObjectInfoSet& set)
{
    ContentSource<ObjectInfo> source{.SourceName = "base:objinfo"};
    for (const ObjectInfo& kind : set.Items)
        source.Entries.push_back({ContentKey::ForBase(Catalog, kind.Number), kind});
    return source;
}

const ObjectInfo* ObjectInfoCatalog::GetById(int number) const
{
    return Merged.TryGet(ContentKey::ForBase(Catalog, number));
}

} // namespace Quillmere
