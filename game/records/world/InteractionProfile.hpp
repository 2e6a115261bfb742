#pragma once

#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/world/WorldEntityType.hpp"

namespace Quillmere {

struct SaveGameContainerData;

/// How near the party must be for a click to act, in world units on the ground.
struct InteractionRange {
    int Overground = 0;
    int Underground = 0;

    bool operator==(const InteractionRange&) const = default;
};
BOOST_DESCRIBE_STRUCT(InteractionRange, (), (Overground, Underground))

/// How a kind of thing answers a click. A dialogue's id is 0 when there is none.
struct InteractionProfile {
    std::optional<InteractionRange> Range;                       // none: from anywhere
    std::vector<SaveGameContainerType> ActionableContainerTypes; // a primary click acts on these
    int ExamineDialogId = 0;
    int ActionDialogId = 0;
    int NotActionableDialogId = 0;
    bool OpensLoot = false;
    bool HasLock = false;

    bool operator==(const InteractionProfile&) const = default;
};
BOOST_DESCRIBE_STRUCT(InteractionProfile, (),
                      (Range, ActionableContainerTypes, ExamineDialogId, ActionDialogId, NotActionableDialogId,
                       OpensLoot, HasLock))

namespace InteractionProfileTable {

struct Row {
    std::string_view Behavior; // what handles the click: "door", "container"
    InteractionProfile Profile;
};

/// Null for what can't be clicked.
const Row* Find(WorldEntityType entityType);

} // namespace InteractionProfileTable

/// Which dialogue a click on something opens.
namespace InteractionDialogResolver {

int Resolve(const InteractionProfile& profile, std::optional<SaveGameContainerType> containerType,
            std::optional<std::uint32_t> containerDialogId, bool isPrimary);
/// The container may be null.
int Resolve(const InteractionProfile& profile, const SaveGameContainerData* container, bool isPrimary);

} // namespace InteractionDialogResolver

} // namespace Quillmere
