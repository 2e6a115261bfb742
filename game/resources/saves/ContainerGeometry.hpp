#pragma once

#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"

/// Where the parts of a container's record lie, and how the changeable ones are packed. A record never changes its
/// size.
namespace Quillmere::ContainerGeometry {

inline constexpr int ZoneContainerSectionStart = SaveGameOffsets::CombatDataOffset + SaveGameOffsets::CombatDataSize;
inline constexpr int HeaderSize = 16;
inline constexpr int NumberOfItemsOffset = 13;
inline constexpr int ItemArrayOffset = HeaderSize;
inline constexpr int ItemSize = 4;
inline constexpr int LockSize = 4;
inline constexpr int DialogSize = 6;
inline constexpr int ShopSize = 16;
inline constexpr int EncounterSize = 9;
inline constexpr int TimestampSize = 4;
inline constexpr int GlobalStateSize = 2;

// Offsets in a record, -1 for a part that it doesn't have.
int LockOffset(int capacity, SaveGameContainerDataType dataTypes);
int ShopOffset(int capacity, SaveGameContainerDataType dataTypes);
int TimestampOffset(int capacity, SaveGameContainerDataType dataTypes);
int SerializedSize(int capacity, SaveGameContainerDataType dataTypes);

/// Where a record of a zone starts in the body. The zone's offset counts from the start of the container block.
int ContainerBodyOffset(int zoneLocalOffset, std::span<const SaveGameContainerData> zoneContainers, int index);

/// What the head of a record says.
struct Header {
    SaveGameContainerLocationData Location; // without the actor's number, which is a part of X
    SaveGameContainerType ContainerType{};
    int NumberOfItems = 0;
    int Capacity = 0;
    SaveGameContainerDataType DataTypes{};
};
Data PackHeader(const Header& header);
Data PackLock(const SaveGameContainerLockData& lockData);
Data PackShop(const SaveGameContainerShopData& shop);

} // namespace Quillmere::ContainerGeometry
