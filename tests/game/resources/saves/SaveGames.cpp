/*
 * Checks that saved games are decoded without losing a byte and that packed parts match what was
 * read. Extract runs a whole file through the extractor, while other tests hand single blocks to
 * their parsers or compare offsets and bytes directly. UncoveredBytes changes its input byte by
 * byte to find what no decoded field depends on. Container offsets may count from the body or from
 * the container block, so data must be placed with the right base in mind.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/records/FullMapIcon.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/resources/saves/ActorRecords.hpp"
#include "game/resources/saves/ContainerGeometry.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

SaveGame Extract(const Data& file, std::string_view name = "SAVE01.GAM")
{
    Stream stream = Stream::Over(file);
    return SaveGameExtractor::Extract(name, stream);
}

/// Decodes a block after changing each byte in turn, and gives the places of those that no field shows.
template <class Parse>
std::vector<int> UncoveredBytes(Data block, Parse parse)
{
    const auto decoded = [&] {
        Stream stream = Stream::Over(block);
        BinaryReader reader(stream);
        return parse(reader);
    };
    const auto original = decoded();
    std::vector<int> uncovered;
    for (std::size_t i = 0; i < block.size(); i++) {
        // The same flip before and after the comparison restores the byte, so the block differs
        // from the original in one place at a time.
        block[i] ^= std::byte{0x10};
        if (decoded() == original)
            uncovered.push_back(static_cast<int>(i));
        block[i] ^= std::byte{0x10};
    }
    return uncovered;
}

TEST(SaveGameExtractor, EveryByteIsCoveredByAField)
{
    const std::vector<int> none;
    // A name is padded; the last bytes of its field would not show behind a zero.
    EXPECT_EQ(UncoveredBytes(Data(SaveGameOffsets::StateDataSize, std::byte{0x41}), SaveGameExtractor::ParseStateData),
              none);
    EXPECT_EQ(UncoveredBytes(Data(SaveGameOffsets::PartyActorStride), ActorRecordReader::ParseActor), none);
    EXPECT_EQ(UncoveredBytes(Data(SaveGameOffsets::CombatRecordSize), CombatRecordReader::Read), none);

    // Byte 14 is the capacity and byte 15 the set of parts, here all of them, which makes 65
    // bytes. Flipping 0x10 turns the capacity from 2 into 18 and the size into 16 + 18 * 4 + 41 =
    // 129, so the block is grown to 200 to let that read succeed. Places from 65 on lie behind the
    // original container and don't count.
    Data container(ContainerGeometry::SerializedSize(2, SaveGameContainerDataType{0xFF}));
    container[14] = std::byte{2};
    container[15] = std::byte{0xFF};
    container.resize(200); // another capacity reads on
    auto uncovered = UncoveredBytes(container, SaveGameExtractor::ParseContainer);
    std::erase_if(uncovered, [](int place) { return place >= 65; });
    EXPECT_EQ(uncovered, none);

    // The world block is made of tables: the first and the last entry of each tell about all.
    Data world(SaveGameOffsets::WorldDataSize, std::byte{1});
    const auto parse = [](BinaryReader& reader) { return SaveGameExtractor::ParseWorldData(reader); };
    const auto shows = [&](int place) {
        Stream before = Stream::Over(world);
        BinaryReader beforeReader(before);
        const auto original = parse(beforeReader);
        Data changed = world;
        changed[place] ^= std::byte{0x10};
        Stream after = Stream::Over(changed);
        BinaryReader afterReader(after);
        return parse(afterReader) != original;
    };
    // The inner numbers are where one table ends and the next begins, so the byte before and the
    // byte at each are tried. The outer two have a neighbour on one side only.
    for (const int end : {0, 40, 80, 120, 1640, 2080, 2120, 11920, 14720, 17520, SaveGameOffsets::WorldDataSize}) {
        if (end > 0)
            EXPECT_TRUE(shows(end - 1)) << end - 1;
        if (end < SaveGameOffsets::WorldDataSize)
            EXPECT_TRUE(shows(end)) << end;
    }
}

TEST(SaveGameExtractor, TellsAHeaderFromABareBody)
{
    const Data bare(SaveGameOffsets::BodySize);
    const SaveGame start = Extract(bare);
    EXPECT_EQ(start.SaveGameName, "");
    EXPECT_TRUE(start.IsSupportedVersion());
    EXPECT_FALSE(start.FullMapMarker);
    ASSERT_TRUE(start.Data);
    EXPECT_EQ(start.Data->ActorStateData.size(), 1730u);

    ByteWriter file;
    // The view needs its length of 11, or it would stop at the zero. The name ends there and loses
    // the spaces before it. 90 bytes of name and five words make a header of 100 bytes, and 160 of
    // 320 and 100 of 200 become 50 per cent each.
    file.Text(std::string_view("A BC  \0junk", 11), 90).U16(3).U16(160).U16(100).U16(3).U16(22);
    file.Bytes(bare).U8(7); // one byte too many
    const SaveGame save = Extract(file.Result());
    EXPECT_EQ(save.SaveGameName, "A BC");
    EXPECT_EQ(save.FullMapMarker, (FullMapIcon{true, 50, 50, 5}));
    EXPECT_EQ(save.TempGameData, bare);
    EXPECT_TRUE(save.Data);

    Data cut = file.Result();
    // One byte more than a bare body is enough for a header to be read under this name, so the
    // chapter is known while Data stays empty.
    cut.resize(SaveGameOffsets::BodySize + 1); // a header and a body that is too short
    EXPECT_EQ(Extract(cut).ChapterNumber, 3);
    EXPECT_FALSE(Extract(cut).Data);
    EXPECT_FALSE(Extract({}).Data);
}

/// Some programs fill files up when they copy them, and nobody ever reads the header of this one.
TEST(SaveGameExtractor, FindsTheBodyOfANewGame)
{
    // The ones stand out against the zeros around them, so a body taken from a wrong place would
    // not compare equal.
    const Data body(SaveGameOffsets::BodySize, std::byte{1});
    for (const auto& [before, behind] : {std::pair(0, 0), {0, 1}, {0, 87}, {0, 343}, {100, 0}}) {
        const Data file = ByteWriter().Zeros(before).Bytes(body).Zeros(behind).Take();
        EXPECT_EQ(Extract(file, "STARTUP.GAM").TempGameData, body) << before << " and " << behind;
    }
}

TEST(SaveGameExtractor, TheMarkerComesBackFromItsFields)
{
    // A position becomes a percentage of 320 by 200 and then whole pixels again. All 320 columns
    // are tried, as rounding could shift a single one.
    const auto roundTrip = [](std::int16_t x, std::int16_t y, std::int16_t icon) {
        const SaveGameHeader fields =
            SaveGameExtractor::HeaderFieldsFor(SaveGameExtractor::BuildFullMapMarker(x, y, icon));
        return std::tuple(fields.WorldX, fields.WorldY, fields.MapIcon);
    };
    for (int x = 0; x < 320; x++)
        EXPECT_EQ(roundTrip(static_cast<std::int16_t>(x), 111, 4), std::tuple(x, 111, 4));
    // One coordinate of -1 is enough for there to be no marker, and its fields then come back as
    // -1, -1 and 0.
    EXPECT_EQ(roundTrip(-1, 50, 9), std::tuple(-1, -1, 0));
    EXPECT_EQ(SaveGameExtractor::HeaderFieldsFor({true, 0.78125f, 1.75f, 2}).WorldX, 2); // 2.5 goes to the even side
    EXPECT_EQ(SaveGameExtractor::HeaderFieldsFor({true, 0.78125f, 1.75f, 2}).WorldY, 4); // 3.5 too
}

TEST(SaveGameExtractor, FindsTheContainersOfAZoneByEitherOffset)
{
    constexpr int block = ContainerGeometry::ZoneContainerSectionStart;
    constexpr int size = SaveGameOffsets::ZoneContainerDataSize;
    const struct {
        const char* what;
        std::int32_t offset;
        int containers;
    } cases[] = {
        {"from the block's start", 100, 1}, {"from the body's start", block + 100, 1},
        {"a count of 0", 200, 0},           {"too close to the end", size - 2, 0},
        {"behind the end", size, 0},        {"unused", -1, 0},
    };
    ByteWriter body;
    body.Zeros(SaveGameOffsets::BodySize);
    body.PutU16(block + 100, 1);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // An entry is 22 bytes long with its offset at byte 6. All entries are written anew in
        // each round, so that nothing is left of the case before.
        for (int zone = 0; zone < SaveGameOffsets::ZoneDataEntryCount; zone++)
            body.PutU32(SaveGameOffsets::ZoneDataEntries + 22 * zone + 6, zone == 3 ? c.offset : -1);
        const SaveGame save = Extract(body.Result());
        const auto& zones = save.Data->ZoneContainerStateData.Zones;
        ASSERT_EQ(zones.size(), static_cast<std::size_t>(c.containers));
        if (!zones.empty())
            EXPECT_EQ(zones[0].TempGamFileOffset, c.offset);
    }
    body.PutU16(block + 100, 9000); // more than the block holds
    // The last round left -1 in each entry, so one has to point at the count again. 9000
    // containers need at least 9000 * 16 = 144000 bytes.
    body.PutU32(SaveGameOffsets::ZoneDataEntries + 6, 100);
    EXPECT_THROW(Extract(body.Result()), Errors::EndOfStream);
}

TEST(SaveGameExtractor, UnusedEntriesNeitherDoubleNorTakeAZonesContainers)
{
    ByteWriter body;
    body.Zeros(SaveGameOffsets::BodySize); // all entries name zone 0 and the first place
    body.PutU16(ContainerGeometry::ZoneContainerSectionStart, 1);
    // An entry begins with its zone's number, so the second one now names zone 5 and still shares
    // offset 0. Zone 0 comes out once although all the other entries name it, and zone 5 is listed
    // beside it.
    body.PutU16(SaveGameOffsets::ZoneDataEntries + 22, 5);
    const SaveGame save = Extract(body.Result());
    std::vector<int> zones;
    for (const auto& zone : save.Data->ZoneContainerStateData.Zones)
        zones.push_back(zone.ZoneNumber);
    EXPECT_EQ(zones, (std::vector{0, 5}));
}

TEST(ContainerGeometry, PlacesThePartsWhereTheReaderFindsThem)
{
    using enum SaveGameContainerDataType;
    const auto types = [](std::initializer_list<SaveGameContainerDataType> all) {
        int bits = 0;
        for (const auto type : all)
            bits |= static_cast<int>(type);
        return static_cast<SaveGameContainerDataType>(bits);
    };
    // Offsets count from the container's start, and -1 stands for a part that isn't there. With
    // capacity 5 the lock lies at 16 + 5 * 4 = 36, the shop 4 behind it at 40, the timestamp 16
    // further at 56, and its 4 bytes end at 60. With all parts, 6 bytes lie between lock and shop,
    // 9 between shop and timestamp, and 2 behind the timestamp.
    const struct {
        int capacity;
        SaveGameContainerDataType types;
        int lock, shop, timestamp, size;
    } cases[] = {
        {0, types({}), -1, -1, -1, 16},
        {5, types({Lock, Shop, Timestamp}), 36, 40, 56, 60},
        {2, types({Lock, Dialog, Shop, Encounter, Timestamp, GlobalState, HoldsProtectedItem, SelfSpawn}), 24, 34, 59,
         65},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ContainerGeometry::LockOffset(c.capacity, c.types), c.lock);
        EXPECT_EQ(ContainerGeometry::ShopOffset(c.capacity, c.types), c.shop);
        EXPECT_EQ(ContainerGeometry::TimestampOffset(c.capacity, c.types), c.timestamp);
        EXPECT_EQ(ContainerGeometry::SerializedSize(c.capacity, c.types), c.size);
    }

    // What is packed is what was read, also where bytes look negative.
    Data record(65);
    // 37 is odd, so all 65 bytes differ until the next two are set, and a part taken from a wrong
    // place shows.
    for (std::size_t i = 0; i < record.size(); i++)
        record[i] = static_cast<std::byte>(i * 37 + 200);
    record[14] = std::byte{2};
    record[15] = std::byte{0xFF};
    Stream stream = Stream::Over(record);
    BinaryReader reader(stream);
    const SaveGameContainerData container = SaveGameExtractor::ParseContainer(reader);
    EXPECT_TRUE(reader.AtEnd());
    const auto part = [&](int offset, int length) { return Data(&record[offset], &record[offset] + length); };
    EXPECT_EQ(ContainerGeometry::PackHeader({container.Location, container.ContainerType, container.NumberOfItems,
                                             container.Capacity, container.DataTypes}),
              part(0, 16));
    EXPECT_EQ(ContainerGeometry::PackLock(*container.LockData), part(24, 4));
    EXPECT_EQ(ContainerGeometry::PackShop(*container.ShopData), part(34, 16));
    // Container 1 lies behind the zone's offset of 100, a count of 2 bytes and the 65 bytes of
    // container 0.
    EXPECT_EQ(ContainerGeometry::ContainerBodyOffset(100, std::vector{container, container}, 1),
              ContainerGeometry::ZoneContainerSectionStart + 102 + 65);
}

TEST(CombatRecordWriter, IsTheReadersMirror)
{
    Data record(SaveGameOffsets::CombatRecordSize);
    // The unsigned value wraps below zero and the cast keeps its low byte, so neighbouring bytes
    // differ and a swapped or dropped one changes the result.
    for (std::size_t i = 0; i < record.size(); i++)
        record[i] = static_cast<std::byte>(250 - 9 * i);
    Stream stream = Stream::Over(record);
    BinaryReader reader(stream);
    EXPECT_EQ(CombatRecordWriter::ToBytes(CombatRecordReader::Read(reader)), record);
}

} // namespace
