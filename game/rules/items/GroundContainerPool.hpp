#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// The bags of a zone in which the party leaves things on the ground. There are only so many: a new one takes the place
/// of the one that was touched longest ago, those with protected items last.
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
    RuntimeContainerPtr container; // null: none is left
    bool recycled = false;         // what it holds now gets lost
};

Slot SelectSlot(std::span<const RuntimeContainerPtr> zoneContainers);
void Claim(RuntimeContainer& slot, int zone, int x, int y, int gameTime, bool underground);
void Touch(RuntimeContainer& container, int gameTime);
/// Gives an empty bag back. False when it isn't one.
bool ReleaseIfEmpty(RuntimeContainer& container);
void RecomputeHoldsProtectedItem(RuntimeContainer& container, const ObjectInfoSet& objects);

} // namespace Quillmere::GroundContainerPool
