#pragma once

#include "game/content/names/MergedCatalog.hpp"
#include "game/records/items/ObjectInfo.hpp"

namespace Quillmere {

/// The kinds of items, as mods have changed them.
struct ObjectInfoCatalog {
    static constexpr std::string_view Catalog = "objinfo"; // as in the key "base:objinfo:12"

    MergedCatalog<ObjectInfo> Merged;

    /// The old game's kinds of items.
    static ContentSource<ObjectInfo> BaseSource(const ObjectInfoSet& set);
    /// `number` is that of the old game. Null for an unknown kind. Unused.
    const ObjectInfo* GetById(int number) const;
};

} // namespace Quillmere
