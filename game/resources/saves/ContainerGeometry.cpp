/*
 * Computes where the parts of a container's record lie, and packs the parts that can change back
 * into bytes. The offsets and the record's size come from one walk over a table of optional parts,
 * which adds the size of each part that the record's type flags name. The packers write their
 * fields with the order and widths that SaveGameExtractor::ParseContainer reads, so a change on
 * one side needs the same change on the other.
 */
#include "game/resources/saves/ContainerGeometry.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Numbers.hpp"

namespace Quillmere {

namespace {
using enum SaveGameContainerDataType;

/// The parts behind the items, in the order of the record.
constexpr std::pair<SaveGameContainerDataType, int> Parts[] = {
    {Lock, ContainerGeometry::LockSize},           {Dialog, ContainerGeometry::DialogSize},
    {Shop, ContainerGeometry::ShopSize},           {Encounter, ContainerGeometry::EncounterSize},
    {Timestamp, ContainerGeometry::TimestampSize}, {GlobalState, ContainerGeometry::GlobalStateSize},
};

/// The offset of a part, also when the record lacks it. Without `wanted`, the record's size.
int PlaceOf(std::optional<SaveGameContainerDataType> wanted, int capacity, SaveGameContainerDataType dataTypes)
{
    // Room is counted by capacity and not by the number of items, because a record holds a slot
    // for each place. With a capacity of 5 the first part begins at 16 + 4 * 5 = 36.
    int offset = ContainerGeometry::ItemArrayOffset + ContainerGeometry::ItemSize * capacity;
    for (const auto& [part, size] : Parts) {
        // An empty `wanted` equals no part, so the walk then runs to the end and gives the size.
        // With capacity 2, a lock and a shop, the lock is at 24, the shop at 28, and the size is
        // 44.
        if (part == wanted)
            break;
        if (Has(dataTypes, part))
            offset += size;
    }
    return offset;
}

int OffsetOf(SaveGameContainerDataType part, int capacity, SaveGameContainerDataType dataTypes)
{
    return Has(dataTypes, part) ? PlaceOf(part, capacity, dataTypes) : -1;
}
} // namespace

int ContainerGeometry::LockOffset(int capacity, SaveGameContainerDataType dataTypes)
{
    return OffsetOf(Lock, capacity, dataTypes);
}

int ContainerGeometry::ShopOffset(int capacity, SaveGameContainerDataType dataTypes)
{
    return OffsetOf(Shop, capacity, dataTypes);
}

int ContainerGeometry::TimestampOffset(int capacity, SaveGameContainerDataType dataTypes)
{
    return OffsetOf(Timestamp, capacity, dataTypes);
}

int ContainerGeometry::SerializedSize(int capacity, SaveGameContainerDataType dataTypes)
{
    return PlaceOf({}, capacity, dataTypes);
}

// The containers before `index` are added up, because records differ in length. `index` may not
// exceed the number of containers, as first() doesn't check it.
int ContainerGeometry::ContainerBodyOffset(int zoneLocalOffset, std::span<const SaveGameContainerData> zoneContainers,
                                           int index)
{
    constexpr int countSize = 2;
    int offset = ZoneContainerSectionStart + countSize + zoneLocalOffset;
    for (const SaveGameContainerData& before : zoneContainers.first(index))
        offset += SerializedSize(before.Capacity, before.DataTypes);
    return offset;
}

Data ContainerGeometry::PackHeader(const Header& header)
{
    const SaveGameContainerLocationData& location = header.Location;
    // Both chapters share a byte, the first one in the upper half: 2 and 9 give 0x29. The fields
    // add up to HeaderSize.
    return ByteWriter()
        .U8(location.Zone)
        .U8(Wrap<std::uint8_t>(location.MinChapter << 4 | (location.MaxChapter & 15)))
        .U16(location.WorldItemId)
        .U32(location.X)
        .U32(location.Y)
        .U8(static_cast<std::uint8_t>(header.ContainerType))
        .U8(Wrap<std::uint8_t>(header.NumberOfItems))
        .U8(Wrap<std::uint8_t>(header.Capacity))
        .U8(static_cast<std::uint8_t>(header.DataTypes))
        .Take();
}

Data ContainerGeometry::PackLock(const SaveGameContainerLockData& lockData)
{
    return ByteWriter()
        .U8(lockData.Flags)
        .U8(lockData.Difficulty)
        .U8(lockData.PuzzleChest)
        .U8(lockData.TrapDamage)
        .Take();
}

Data ContainerGeometry::PackShop(const SaveGameContainerShopData& shop)
{
    return ByteWriter()
        .U8(shop.ShopType)
        .U8(shop.MarkupPercentage)
        .U8(shop.MaxHagglingDiscount)
        .U8(shop.MarkDownPercentage)
        .U8(shop.ShopkeeperSkill)
        .U8(shop.TeleportParam)
        .U8(shop.BardingDifficulty)
        .U8(shop.BardingReward)
        .U8(shop.BaseBardingReward)
        .U8(shop.LastRestockChapter)
        .U8(shop.InnRestHours)
        .U8(shop.InnCostPerNight)
        .U8(shop.RepairCategories)
        .U8(shop.RepairCostMarkup)
        .U16(shop.ShopCategories)
        .Take();
}

} // namespace Quillmere
