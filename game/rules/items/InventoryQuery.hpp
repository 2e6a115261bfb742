#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// Counts and mends what the party carries. A null pack counts as empty.
namespace Quillmere::InventoryQuery {

inline constexpr int PristineCondition = 100;
inline constexpr ItemFlags AnyBlessing = ItemFlags::Blessed1 | ItemFlags::Blessed2 | ItemFlags::Blessed3;

/// Adds up the units of all stacks of a kind. For things without units, such as swords, it adds up their conditions.
int CountByKind(const RuntimeContainer* container, int objectId);

struct Holding {
    int Units = 0;
    int HolderSlot = -1; // the last pack that has some, else the first; -1 without packs

    bool operator==(const Holding&) const = default;
};
BOOST_DESCRIBE_STRUCT(Holding, (), (Units, HolderSlot))

/// Also counts what lies in `shared`, the key ring.
Holding CountAcrossParty(std::span<const RuntimeContainerPtr> packs, const RuntimeContainer* shared, int objectId);
bool AnyHolds(std::span<const RuntimeContainerPtr> packs, int objectId);
/// Counts items, not units.
int CountAtConditionAtLeast(std::span<const RuntimeContainerPtr> packs, int objectId, int minCondition);

/// Whether a container holds a thing whose kind has any of the flags.
bool HoldsAny(const RuntimeContainer& container, ObjectFlags flags, const ObjectInfoSet& objects);
bool HoldsStoryGoods(const RuntimeContainer& container, const ObjectInfoSet& objects);

/// How many pieces of armour need a repair.
int CountNeedingRepair(std::span<const RuntimeContainerPtr> packs, const ObjectInfoSet& objects);
/// Mends all armour. Returns how many pieces needed it.
int RepairArmour(std::span<const RuntimeContainerPtr> packs, const ObjectInfoSet& objects);
/// Mends all swords that are worn, and gives them the highest blessing. Returns how many there were.
int BlessEquippedSwords(std::span<const RuntimeContainerPtr> packs, const ObjectInfoSet& objects);

} // namespace Quillmere::InventoryQuery
