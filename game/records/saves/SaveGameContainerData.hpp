#pragma once

#include "game/records/saves/SaveGameContainerType.hpp"

namespace Quillmere {

struct SaveGameContainerLocationData {
    std::uint8_t Zone = 0;
    std::uint8_t MinChapter = 0;
    std::uint8_t MaxChapter = 0;
    std::int16_t WorldItemId = 0;
    std::int32_t X = 0;
    std::int32_t Y = 0;
    std::int16_t ActorNumber = 0; // the low half of X: whose inventory it is

    bool operator==(const SaveGameContainerLocationData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerLocationData, (), (Zone, MinChapter, MaxChapter, WorldItemId, X, Y, ActorNumber))

struct SaveGameInventoryItemData {
    std::uint8_t ObjectId = 0;
    std::uint8_t Variable = 0; // condition, charges or number
    std::uint16_t ItemFlags = 0;

    bool operator==(const SaveGameInventoryItemData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameInventoryItemData, (), (ObjectId, Variable, ItemFlags))

struct SaveGameContainerLockData {
    std::uint8_t Flags = 0;
    std::uint8_t Difficulty = 0;
    std::uint8_t PuzzleChest = 0; // the riddle on its lid, 0 for none
    std::uint8_t TrapDamage = 0;

    // The same bytes, where they set off a trap nearby.
    int ProximityIntensity() const { return Difficulty; }
    bool ProximityHundredFlag() const { return PuzzleChest != 0; }
    bool ProximityFlagBit2() const { return (Flags & 4) != 0; }

    bool operator==(const SaveGameContainerLockData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerLockData, (), (Flags, Difficulty, PuzzleChest, TrapDamage))

struct SaveGameContainerDialogData {
    std::uint8_t ExamineMessageIndex = 0;
    std::uint8_t Flags = 0;
    std::uint32_t DialogId = 0;

    bool operator==(const SaveGameContainerDialogData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerDialogData, (), (ExamineMessageIndex, Flags, DialogId))

/// A shop, an inn, a stage or a temple behind a scene.
struct SaveGameContainerShopData {
    std::uint8_t ShopType = 0;
    std::uint8_t MarkupPercentage = 0;
    std::uint8_t MaxHagglingDiscount = 0;
    std::uint8_t MarkDownPercentage = 0;
    std::uint8_t ShopkeeperSkill = 0;
    std::uint8_t TeleportParam = 0;
    std::uint8_t BardingDifficulty = 0;
    std::uint8_t BardingReward = 0; // what is left for players of today
    std::uint8_t BaseBardingReward = 0;
    std::uint8_t LastRestockChapter = 0;
    std::uint8_t InnRestHours = 0;
    std::uint8_t InnCostPerNight = 0;
    std::uint8_t RepairCategories = 0;
    std::uint8_t RepairCostMarkup = 0;
    std::uint16_t ShopCategories = 0;

    SaveGameContainerShopData WithInnCostPerNight(int cost) const;
    SaveGameContainerShopData WithBardingReward(int reward) const;
    /// The same shop with a full fund for players, which it gets once a chapter.
    SaveGameContainerShopData WithBardingFundRestockedFor(int chapter) const;

    bool operator==(const SaveGameContainerShopData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerShopData, (),
                      (ShopType, MarkupPercentage, MaxHagglingDiscount, MarkDownPercentage, ShopkeeperSkill,
                       TeleportParam, BardingDifficulty, BardingReward, BaseBardingReward, LastRestockChapter,
                       InnRestHours, InnCostPerNight, RepairCategories, RepairCostMarkup, ShopCategories))

/// What opening a container sets off.
struct SaveGameContainerEncounterData {
    std::uint16_t GlobalDataKey1 = 0;
    std::uint16_t GlobalDataKey2 = 0;
    std::uint8_t GdsNumber = 0;
    std::uint8_t GdsLetter = 0;
    std::uint8_t HasHotspot = 0;
    std::uint8_t HotspotX = 0;
    std::uint8_t HotspotY = 0;

    bool HasHotspotSet() const { return HasHotspot != 0; }
    /// "GDS2A.DAT"; none without a scene.
    std::optional<std::string> GdsFilename() const;

    bool operator==(const SaveGameContainerEncounterData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerEncounterData, (),
                      (GlobalDataKey1, GlobalDataKey2, GdsNumber, GdsLetter, HasHotspot, HotspotX, HotspotY))

/// A chest, an inventory, a shop, a corpse, a bag, or a thing in the world that opens.
struct SaveGameContainerData {
    SaveGameContainerLocationData Location;
    SaveGameContainerType ContainerType = SaveGameContainerType::Free;
    std::uint8_t NumberOfItems = 0; // the slots behind them hold old bytes
    std::uint8_t Capacity = 0;
    SaveGameContainerDataType DataTypes{};
    std::vector<SaveGameInventoryItemData> Items; // every slot
    std::optional<SaveGameContainerLockData> LockData;
    std::optional<SaveGameContainerDialogData> DialogData;
    std::optional<SaveGameContainerShopData> ShopData;
    std::optional<SaveGameContainerEncounterData> EncounterData;
    std::optional<std::int32_t> Timestamp;
    std::optional<std::int16_t> GlobalStateIndex;

    bool IsActorInventoryContainer() const { return ContainerType == SaveGameContainerType::Inventory; }
    /// The owner's number as an actor, from 1; none unless it is somebody's inventory.
    std::optional<int> OwnerActorNumber() const;
    /// The owner's number as a character, from 0; none unless it is a character's inventory.
    std::optional<int> OwnerCharacterIndex() const;

    bool operator==(const SaveGameContainerData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerData, (),
                      (Location, ContainerType, NumberOfItems, Capacity, DataTypes, Items, LockData, DialogData,
                       ShopData, EncounterData, Timestamp, GlobalStateIndex))

} // namespace Quillmere
