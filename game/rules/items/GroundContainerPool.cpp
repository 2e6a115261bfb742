/*
 * Manages a zone's ground bags by changing existing containers, and never creates one. SelectSlot
 * only chooses a place; Claim then empties it and makes it a bag. Once items go in,
 * RecomputeHoldsProtectedItem must run, because Claim leaves that bit as the old bag had it and
 * SelectSlot orders bags by it. Touch renews a bag's time, and ReleaseIfEmpty gives its place
 * back.
 */
#include "game/rules/items/GroundContainerPool.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

using enum SaveGameContainerDataType;

namespace {

SaveGameContainerDataType With(SaveGameContainerDataType types, SaveGameContainerDataType type, bool set)
{
    const int others = static_cast<int>(types) & ~static_cast<int>(type);
    return static_cast<SaveGameContainerDataType>(others | (set ? static_cast<int>(type) : 0));
}

} // namespace

GroundContainerPool::Slot GroundContainerPool::SelectSlot(std::span<const RuntimeContainerPtr> zoneContainers,
                                                          const ObjectInfoSet& objects)
{
    const auto isReplaceable = [&](const RuntimeContainer& bag) {
        return bag.ContainerType == SaveGameContainerType::Bag && Has(bag.DataTypes, SelfSpawn) &&
               !InventoryQuery::HoldsAny(bag, ObjectFlags::CannotBeDiscarded, objects);
    };
    const auto age = [](const RuntimeContainer& bag) {
        // The top bit puts bags with protected items behind the others: one touched at 900 without
        // them gets 900, one touched at 100 with them gets 2147483748, so the first is replaced. A
        // missing timestamp counts as 0, the oldest.
        constexpr std::uint32_t last = 1u << 31;
        return static_cast<std::uint32_t>(bag.Timestamp.value_or(0)) |
               (Has(bag.DataTypes, HoldsProtectedItem) ? last : 0);
    };
    Slot oldest;
    for (const RuntimeContainerPtr& container : zoneContainers) {
        // A free place wins at once, even after a replaceable bag was found.
        if (container->ContainerType == SaveGameContainerType::Free)
            return {container, false};
        if (isReplaceable(*container) && (!oldest.container || age(*container) < age(*oldest.container)))
            oldest = {container, true};
    }
    // Null also when every container is taken and none may be replaced.
    return oldest;
}

void GroundContainerPool::Claim(RuntimeContainer& slot, int zone, int x, int y, int gameTime, bool underground)
{
    slot.Items.clear();
    slot.WorldItemId = static_cast<std::int16_t>(BagWorldItemIdFor(underground));
    slot.ContainerType = SaveGameContainerType::Bag;
    slot.Zone = zone;
    slot.X = x;
    slot.Y = y;
    slot.MinChapter = BagMinChapter;
    slot.MaxChapter = BagMaxChapter;
    // Without this mark the bag could later be neither replaced nor released.
    slot.DataTypes = With(slot.DataTypes, SelfSpawn, true);
    slot.OwnerActorNumber = 0;
    Touch(slot, gameTime);
    slot.HeaderDirty = true;
    slot.Changed();
}

void GroundContainerPool::Touch(RuntimeContainer& container, int gameTime)
{
    if (!Has(container.DataTypes, Timestamp))
        return;
    container.Timestamp = gameTime;
    container.HeaderDirty = true;
}

bool GroundContainerPool::ReleaseIfEmpty(RuntimeContainer& container)
{
    if (container.ContainerType != SaveGameContainerType::Bag || !Has(container.DataTypes, SelfSpawn) ||
        !container.Items.empty())
        return false;
    container.ContainerType = SaveGameContainerType::Free;
    container.HeaderDirty = true;
    container.Changed();
    return true;
}

void GroundContainerPool::RecomputeHoldsProtectedItem(RuntimeContainer& container, const ObjectInfoSet& objects)
{
    const auto types = With(container.DataTypes, HoldsProtectedItem,
                            InventoryQuery::HoldsAny(container, ObjectFlags::Protected, objects));
    // Returns early so that HeaderDirty and Changed() follow only a real change.
    if (types == container.DataTypes)
        return;
    container.DataTypes = types;
    container.HeaderDirty = true;
    container.Changed();
}

} // namespace Quillmere
