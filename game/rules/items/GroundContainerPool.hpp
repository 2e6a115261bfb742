#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// The bags in which the party leaves things on the ground. Each zone has a few places for them. When all are taken, a
/// new bag replaces the one that was touched longest ago. Bags with `ObjectFlags::Protected` items are replaced last,
/// and those with things that the story needs never.
namespace Quillmere::GroundContainerPool {

inline constexpr int BagWorldItemId = 166;
inline constexpr int UndergroundBagWorldItemId = 137;
inline constexpr int BagMinChapter = 0;
inline constexpr int BagMaxChapter = 10;

constexpr int BagWorldItemIdFor(bool underground)
{
    return underground ? UndergroundBagWorldItemId : BagWorldItemId;
}

struct Slot {
    RuntimeContainerPtr container; // null: the zone has no places for bags
    bool recycled = false;         // the items of the old bag are lost
};

Slot SelectSlot(std::span<const RuntimeContainerPtr> zoneContainers, const ObjectInfoSet& objects);
void Claim(RuntimeContainer& slot, int zone, int x, int y, int gameTime, bool underground);
void Touch(RuntimeContainer& container, int gameTime);
/// Frees the place of an empty bag. False for anything else.
bool ReleaseIfEmpty(RuntimeContainer& container);
void RecomputeHoldsProtectedItem(RuntimeContainer& container, const ObjectInfoSet& objects);

} // namespace Quillmere::GroundContainerPool
