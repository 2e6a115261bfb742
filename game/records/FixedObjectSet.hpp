#pragma once

#include "game/records/IResource.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"

namespace Quillmere {

/// OBJFIXED.DAT: the containers with which the world begins.
struct FixedObjectSet {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::vector<SaveGameContainerData> Containers;

    /// Null when no container stands there in this chapter.
    const SaveGameContainerData* FindAtLocation(int zone, int x, int y, int chapter) const;

    bool operator==(const FixedObjectSet&) const = default;
};
BOOST_DESCRIBE_STRUCT(FixedObjectSet, (), (Id, Containers))
extern template const TypeInfo& TypeOf<FixedObjectSet>();

} // namespace Quillmere
