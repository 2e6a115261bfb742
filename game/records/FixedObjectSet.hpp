#pragma once

#include "game/records/IResource.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"

namespace Quillmere {

/// OBJFIXED.DAT: the containers with which the world begins.
struct FixedObjectSet {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::vector<SaveGameContainerData> Containers;

    /// Null when nothing stands there in this chapter.
    const SaveGameContainerData* FindAtLocation(int zone, int x, int y, int chapter) const;

    bool operator==(const FixedObjectSet&) const = default;
};
BOOST_DESCRIBE_STRUCT(FixedObjectSet, (), (Id, Containers))
extern template const TypeInfo& TypeOf<FixedObjectSet>();

/// Finds the container at a place of the world. What stands in the save wins over what the world began with; either may
/// be null.
namespace ContainerLocator {

const SaveGameContainerData* FindContainerAtLocation(const SaveGameZoneContainerStateData* state,
                                                     const FixedObjectSet* shipped, int zone, int x, int y,
                                                     int chapter);

} // namespace ContainerLocator

/// What a door or a thing in the world says of itself. The container may be null.
namespace FixedObjectAccess {

std::optional<int> DoorVariant(const SaveGameContainerData* container);
int LockValue(const SaveGameContainerData* container); // 0: open
std::optional<int> ExamineMessageIndex(const SaveGameContainerData* container);

} // namespace FixedObjectAccess

} // namespace Quillmere
