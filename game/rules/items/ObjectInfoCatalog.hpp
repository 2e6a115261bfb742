#pragma once

#include "game/content/names/MergedCatalog.hpp"
#include "game/records/items/ObjectInfo.hpp"

namespace Quillmere {

/// The kinds of items, as mods have changed them.
struct ObjectInfoCatalog {
    static constexpr std::string_view Catalog = "objinfo"; // in their keys: "base:objinfo:12"

    MergedCatalog<ObjectInfo> Merged;

    /// The old game's own kinds go first, under their numbers.
    static ContentSource<ObjectInfo> BaseSource(const ObjectInfoSet& set);
    /// `number` is that of the old game. Null when there is no such kind.
    const ObjectInfo* GetById(int number) const;
};

} // namespace Quillmere
