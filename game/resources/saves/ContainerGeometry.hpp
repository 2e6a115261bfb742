#pragma once

#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"

/// The layout of a container's record in a save, and how to write the parts that change. A record keeps its size.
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

/// Where a zone's container begins in a save's body. `zoneLocalOffset` is where the zone's part begins, counted from
/// ZoneContainerSectionStart.
int ContainerBodyOffset(int zoneLocalOffset, std::span<const SaveGameContainerData> zoneContainers, int index);

struct Header {
    SaveGameContainerLocationData Location; // ActorNumber isn't written by itself: it is a part of X
    SaveGameContainerType ContainerType{};
    int NumberOfItems = 0;
    int Capacity = 0;
    SaveGameContainerDataType DataTypes{};
};
Data PackHeader(const Header& header);
Data PackLock(const SaveGameContainerLockData& lockData);
Data PackShop(const SaveGameContainerShopData& shop);

} // namespace Quillmere::ContainerGeometry
