#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

enum class SaveGameContainerType : std::uint8_t {
    Free = 0,
    Inventory = 1,
    Bag = 2,
    Chest = 4,
    Corpse = 5,
    FixedWorldItem = 6,
    NpcInventory = 7,
    SharedKeys = 8,
    ScriptedLoot = 9,
};
BOOST_DESCRIBE_ENUM(SaveGameContainerType, Free, Inventory, Bag, Chest, Corpse, FixedWorldItem, NpcInventory,
                    SharedKeys, ScriptedLoot)

/// Which parts follow the items in a container's record. The last two flags add no part.
enum class SaveGameContainerDataType : std::uint8_t {
    Lock = 1,
    Dialog = 2,
    Shop = 4,
    Encounter = 8,
    Timestamp = 16,
    GlobalState = 32,
    HoldsProtectedItem = 64,
    SelfSpawn = 128,
};
BOOST_DESCRIBE_ENUM(SaveGameContainerDataType, Lock, Dialog, Shop, Encounter, Timestamp, GlobalState,
                    HoldsProtectedItem, SelfSpawn)
template <>
inline constexpr bool IsFlags<SaveGameContainerDataType> = true;

} // namespace Quillmere
