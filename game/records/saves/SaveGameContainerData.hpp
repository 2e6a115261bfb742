#pragma once

#include "game/records/saves/SaveGameContainerEncounterData.hpp"
#include "game/records/saves/SaveGameContainerLockData.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"

namespace Quillmere {

struct SaveGameContainerLocationData {
    std::uint8_t Zone = 0;
    std::uint8_t MinChapter = 0;
    std::uint8_t MaxChapter = 0;
    std::int16_t WorldItemId = 0;
    std::int32_t X = 0;
    std::int32_t Y = 0;
    std::int16_t ActorNumber = 0; // whose inventory this is; stored in the low half of X

    bool operator==(const SaveGameContainerLocationData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerLocationData, (), (Zone, MinChapter, MaxChapter, WorldItemId, X, Y, ActorNumber))

struct SaveGameInventoryItemData {
    std::uint8_t ObjectId = 0;
    std::uint8_t Variable = 0; // condition, charges or number of units
    std::uint16_t ItemFlags = 0;

    bool operator==(const SaveGameInventoryItemData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameInventoryItemData, (), (ObjectId, Variable, ItemFlags))

struct SaveGameContainerDialogData {
    std::uint8_t ExamineMessageIndex = 0;
    std::uint8_t Flags = 0;
    std::uint32_t DialogId = 0;

    bool operator==(const SaveGameContainerDialogData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerDialogData, (), (ExamineMessageIndex, Flags, DialogId))

/// A chest, an inventory, a shop, a corpse, a bag, or a thing in the world that opens.
struct SaveGameContainerData {
    SaveGameContainerLocationData Location;
    SaveGameContainerType ContainerType = SaveGameContainerType::Free;
    std::uint8_t NumberOfItems = 0;
    std::uint8_t Capacity = 0;
    SaveGameContainerDataType DataTypes{};
    std::vector<SaveGameInventoryItemData> Items; // only the first NumberOfItems are in use; the rest holds old bytes
    std::optional<SaveGameContainerLockData> LockData;
    std::optional<SaveGameContainerDialogData> DialogData;
    std::optional<SaveGameContainerShopData> ShopData;
    std::optional<SaveGameContainerEncounterData> EncounterData;
    std::optional<std::int32_t> Timestamp;
    std::optional<std::int16_t> GlobalStateIndex;

    bool IsActorInventoryContainer() const { return ContainerType == SaveGameContainerType::Inventory; }
    /// The owner's number as an actor, from 1; none unless it is an actor's inventory.
    std::optional<int> OwnerActorNumber() const;
    /// The owner's number as a character, from 0; none unless it is a character's inventory.
    std::optional<int> OwnerCharacterIndex() const;

    bool operator==(const SaveGameContainerData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerData, (),
                      (Location, ContainerType, NumberOfItems, Capacity, DataTypes, Items, LockData, DialogData,
                       ShopData, EncounterData, Timestamp, GlobalStateIndex))

} // namespace Quillmere
