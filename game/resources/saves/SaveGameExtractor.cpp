/*
 * Turns a save file into records: a header that may be absent, and a body of fixed size with its
 * sections at fixed offsets. Extract decides from name and length whether there is a header, keeps
 * the raw body, and has it parsed only when it is complete. ParseBody then seeks to each section
 * and passes one shared reader to that section's parser. The parsers have no field offsets of
 * their own, so the order of their reads is the file format. Zone containers come last, because
 * the world data says where each zone's part begins.
 */
#include "game/resources/saves/SaveGameExtractor.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/records/WorldUp.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/saves/ActorRecords.hpp"
#include "game/resources/saves/ContainerGeometry.hpp"

#include <set>

namespace Quillmere {

namespace Offsets = SaveGameOffsets;

namespace {

constexpr int ActorNameLength = 10;
constexpr int FreeVisitSlot = 255;
constexpr int NoEnemy = -1;
constexpr float OldMapWidth = 320;
constexpr float OldMapHeight = 200;
// BuildFullMapMarker adds this to the header's icon number and HeaderFieldsFor takes it off again,
// so both must use the same value.
constexpr int FirstMapIcon = 2;

/// Removes blanks at the end.
std::string ReadName(BinaryReader& reader, std::size_t length)
{
    std::u32string name = CodePoints(ReadFixedString(reader, length));
    // For a name of nothing but blanks the search gives npos, and npos + 1 is 0, so the whole name
    // is erased.
    name.erase(name.find_last_not_of(FillingBlanks) + 1);
    return Utf8(name);
}

// Calls `read` once for each element, in the order of the indexes, so that consecutive fields of
// the file land in their places.
template <std::size_t N, class Read>
auto ArrayOf(Read read)
{
    std::array<decltype(read()), N> values;
    for (auto& value : values)
        value = read();
    return values;
}

TeleportDestination ReadTeleportDestination(BinaryReader& reader)
{
    // Initializers in braces are evaluated from left to right, so the order of the members here is
    // the order in the file. The same holds for the other readers that return such a list: moving
    // a line would shift the fields after it.
    TeleportDestination destination{
        .Location = ReadLocation(reader),
        .GdsNumber = reader.I16(),
        .GdsLetter = reader.I16(),
    };
    destination.Location.ZRotation = Wrap<std::int16_t>(destination.Location.ZRotation); // the rotation is signed here
    return destination;
}

SaveGameActorStatusEffectsData ReadStatusEffects(BinaryReader& reader)
{
    return {
        .Sick = reader.U8(),
        .Plagued = reader.U8(),
        .Poisoned = reader.U8(),
        .Drunk = reader.U8(),
        .Healing = reader.U8(),
        .Starving = reader.U8(),
        .NearDeath = reader.U8(),
    };
}

SaveGamePartyConfigurationData ReadPartyConfiguration(BinaryReader& reader)
{
    // All slots are read, whatever the number of active characters says. Otherwise the fields
    // behind them would be read from the wrong place.
    return {
        .NumberOfActivePartyCharacters = reader.U8(),
        .ActivePartyCharacters = ArrayOf<Offsets::ActivePartySlots>([&] { return reader.U8(); }),
        .SharedInventoryPointer1 = reader.U32(),
        .SharedInventoryPointer2 = reader.U32(),
        .AttributeIncreasedFlag = reader.U8(),
        .RewardMoneyCounter = reader.I16(),
        .InitialAttributeGainModifiers = ArrayOf<Offsets::PartyActorCount>([&] { return reader.I16(); }),
        .ActorStatusEffects = ArrayOf<Offsets::PartyActorCount>([&] { return ReadStatusEffects(reader); }),
    };
}

SaveGameTimedEffectData ReadTimedEffect(BinaryReader& reader)
{
    return {
        .ActiveTypeFlag = reader.I16(),
        .AttributeBitmask = reader.I16(),
        .ModifierValue = reader.I16(),
        .StartTime = reader.I32(),
        .ExpiryTime = reader.I32(),
    };
}

SaveGameMiscStateData ReadMiscState(BinaryReader& reader)
{
    return {
        .DialogPrimaryActorNumber = reader.I16(),
        .DialogSecondaryActorNumber = reader.I16(),
        .DialogTertiaryActorNumber = reader.I16(),
        .UnusedPadding = reader.I16(),
        .Global30000 = reader.I16(),
        .CreatureType = reader.I16(),
        .KeyObjectId = reader.I16(),
        .Global30013AttributeValue = reader.I16(),
        .Global30014Money = reader.I32(),
        .Global30015 = reader.I32(),
        .Global30018 = reader.I32(),
    };
}

SaveGameTimerData ReadTimer(BinaryReader& reader)
{
    // The bytes become enum values without a check, so code that switches on them must expect
    // values without a name.
    return {
        .Type = TimerType{reader.U8()},
        .Flag = TimerFlag{reader.U8()},
        .Key = reader.I16(),
        .Time = reader.I32(),
    };
}

SaveGameLightingStateData ReadLightingState(BinaryReader& reader)
{
    return {
        .ActiveSpellTimerFlags = reader.I16(),
        .PartyMember = reader.I16(),
        .LastSpellSymbolFile = reader.I16(),
        .LightNeedsUpdate = reader.I16(),
        .PreviousDayLightLevel = reader.I16(),
        .CurrentDaylightLevel = reader.I16(),
        .ItemLightLevel = reader.I16(),
        .WickshineLightLevel = reader.I16(),
        .GloamveilLightLevel = reader.I16(),
        .WyrmlightLightLevel = reader.I16(),
    };
}

SaveGameZoneDataData ReadZoneData(BinaryReader& reader)
{
    // An entry takes 2 + 5 * 4 = 22 bytes. Of these, ReadZoneContainers uses the zone's number and
    // TempGamFileOffset.
    return {
        .ZoneNumber = reader.I16(),
        .Field2 = reader.I32(),
        .TempGamFileOffset = reader.I32(),
        .ObjFixedFileOffset = reader.I32(),
        .FieldE = reader.I32(),
        .Field12 = reader.I32(),
    };
}

/// The file has the zones of all slots first, then all columns, all rows, and the explored parts of each slot.
std::vector<SaveGameExplorationStateEntryData> ReadVisitTable(BinaryReader& reader)
{
    // The same index in all three columns means the same slot. They must be read in full before
    // the first block of explored tiles.
    const auto column = [&] { return ArrayOf<Offsets::VisitTableEntries>([&] { return reader.U8(); }); };
    const auto zones = column();
    const auto xs = column();
    const auto ys = column();
    std::vector<SaveGameExplorationStateEntryData> entries;
    for (int i = 0; i < Offsets::VisitTableEntries; i++) {
        // The bytes are read for a free slot, too, because the next slot's bytes follow them. Free
        // slots are left out of the result, so an entry's index isn't its slot number.
        Data explored = reader.Bytes(Offsets::ExploredTileBytes);
        if (zones[i] != FreeVisitSlot)
            entries.push_back({zones[i], xs[i], ys[i], std::move(explored)});
    }
    return entries;
}

std::map<int, std::vector<std::int16_t>> ReadEnemySlots(BinaryReader& reader)
{
    std::map<int, std::vector<std::int16_t>> slots;
    for (int encounter = 0; encounter < Offsets::EncounterCount; encounter++) {
        // This makes a key for each encounter, also for one that ends up without enemies.
        auto& enemies = slots[encounter];
        for (int i = 0; i < Offsets::EnemiesPerEncounter; i++)
            enemies.push_back(reader.I16());
        // Only the end is trimmed, so an enemy's index remains its slot: 5, -1, 7, -1, -1 becomes
        // 5, -1, 7.
        while (!enemies.empty() && enemies.back() == NoEnemy) // empty places between enemies stay
            enemies.pop_back();
    }
    return slots;
}

std::map<int, std::int32_t> ReadEncounterTimes(BinaryReader& reader)
{
    std::map<int, std::int32_t> times;
    for (int encounter = 0; encounter < Offsets::EncounterCount; encounter++) {
        // The time is read on each pass, but a 0 leaves no entry. A missing key therefore stands
        // for 0 in the file.
        if (const std::int32_t time = reader.I32(); time != 0)
            times[encounter] = time;
    }
    return times;
}

SaveGameWorldEncounterItemData ReadEncounterItem(BinaryReader& reader)
{
    return {
        .XPosition = reader.I32(),
        .YPosition = reader.I32(),
        .ZRotation = reader.I16(),
        .Flags = reader.I16(),
    };
}

// `count` may not be negative: reserve() would take it for a huge size and throw. The callers pass
// constants, a byte, or a count that they have checked.
template <class Read>
auto ListOf(int count, Read read)
{
    std::vector<decltype(read())> values;
    values.reserve(count);
    for (int i = 0; i < count; i++)
        values.push_back(read());
    return values;
}

SaveGameZoneContainerStateData ReadZoneContainers(std::span<const std::byte> block,
                                                  std::span<const SaveGameZoneDataData> zones)
{
    constexpr int countSize = 2;
    const int length = static_cast<int>(block.size());
    Stream stream = Stream::Over(block);
    BinaryReader reader(stream);
    SaveGameZoneContainerStateData state;
    std::set<std::pair<int, int>> known; // unused entries may all be zeros, as that of zone 0 is
    for (const SaveGameZoneDataData& zone : zones) {
        const int offset = SaveGameExtractor::NormalizeZoneContainerOffset(zone.TempGamFileOffset, length);
        // An entry is passed over when its offset is outside the block, when nothing would follow
        // the count, or when the same zone and offset came before. In a block of 100 bytes, 97 is
        // the last offset that is accepted.
        if (offset < 0 || offset >= length - countSize || !known.emplace(zone.ZoneNumber, offset).second)
            continue;
        stream.Seek(offset);
        // A count of 0 or less gives no zone at all. The containers are read from right behind the
        // count. TempGamFileOffset is kept as the file has it, so whoever uses it to find a place
        // in the block must normalize it again.
        if (const int count = reader.I16(); count > 0)
            state.Zones.push_back({
                .ZoneNumber = zone.ZoneNumber,
                .TempGamFileOffset = zone.TempGamFileOffset,
                .Containers = ListOf(count, [&] { return SaveGameExtractor::ParseContainer(reader); }),
            });
    }
    return state;
}

// Needs a body of the full size, because subspan() doesn't check its bounds. Extract sees to that
// before the call.
SaveGameData ParseBody(std::span<const std::byte> body)
{
    const auto copy = [&](int offset, int size) {
        const auto block = body.subspan(offset, size);
        return Data(block.begin(), block.end());
    };
    Stream stream = Stream::Over(body);
    BinaryReader reader(stream);
    SaveGameData data;
    data.StateData = SaveGameExtractor::ParseStateData(reader);
    // Seeking before each section makes its start independent of how many bytes the parser before
    // it has read.
    stream.Seek(Offsets::StateDataSize);
    data.WorldStateData = SaveGameExtractor::ParseWorldData(reader);
    stream.Seek(Offsets::RosterActors);
    data.ActorStateData = ListOf(Offsets::RosterActorCount, [&] { return ActorRecordReader::ParseActor(reader); });
    stream.Seek(Offsets::CombatDataOffset);
    data.CombatStateData = ListOf(Offsets::CombatSlotCount, [&] { return CombatRecordReader::Read(reader); });
    // The raw sections are kept beside the parsed values, as copies of their own that don't depend
    // on `body`.
    data.WorldData = copy(Offsets::StateDataSize, Offsets::WorldDataSize);
    data.ActorData = copy(Offsets::RosterActors, Offsets::ActorDataSize);
    data.CombatData = copy(Offsets::CombatDataOffset, Offsets::CombatDataSize);
    data.ZoneContainerData = copy(ContainerGeometry::ZoneContainerSectionStart, Offsets::ZoneContainerDataSize);
    // Needs the two steps above it: the copied block, from whose start the offsets are counted,
    // and the zone entries of the parsed world data.
    data.ZoneContainerStateData = ReadZoneContainers(data.ZoneContainerData, data.WorldStateData.ZoneDataEntries);
    return data;
}

// The file for new games may have surplus bytes behind a body without a header, so being longer
// proves nothing there: only the exact length of header and body does. With 7 bytes too many it
// has no header, while a save of another name and the same length is taken to have one. The name
// must match in upper and lower case.
bool HasHeader(std::string_view id, std::int64_t length)
{
    return id == SaveGameExtractor::NewGame ? length == Offsets::HeaderSize + Offsets::BodySize
                                            : length > Offsets::BodySize;
}

} // namespace

SaveGame SaveGameExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    SaveGame save;
    save.Id = id;
    // Without a header the fields below keep their defaults, and the body is read from where the
    // stream stands. With one, ReadHeader has moved the stream on to the body.
    if (HasHeader(id, resourceStream.Length())) {
        const SaveGameHeader header = ReadHeader(resourceStream);
        save.SaveGameName = header.Name;
        save.ChapterNumber = header.ChapterNumber;
        save.WorldX = header.WorldX;
        save.WorldY = header.WorldY;
        save.MapIcon = header.MapIcon;
        save.Version = header.Version;
        save.FullMapMarker = BuildFullMapMarker(header.WorldX, header.WorldY, header.MapIcon);
    }
    BinaryReader reader(resourceStream);
    // Ignores surplus bytes at the end of the file, because with them the game couldn't be saved again.
    save.TempGameData = reader.BytesUpTo(Offsets::BodySize);
    // A shorter file isn't an error here: its bytes stay in TempGameData, and Data isn't filled.
    if (save.TempGameData.size() == Offsets::BodySize)
        save.Data = ParseBody(save.TempGameData);
    return save;
}

std::shared_ptr<const SaveGame> SaveGameExtractor::ExtractShared(std::string_view id, Stream& resourceStream)
{
    return std::make_shared<const SaveGame>(Extract(id, resourceStream));
}

SaveGameHeader SaveGameExtractor::ReadHeader(Stream& stream)
{
    BinaryReader reader(stream);
    return {
        .Name = ReadName(reader, SaveGameHeader::NameLength),
        .ChapterNumber = reader.I16(),
        .WorldX = reader.I16(),
        .WorldY = reader.I16(),
        .MapIcon = reader.I16(),
        .Version = reader.I16(),
    };
}

FullMapIcon SaveGameExtractor::BuildFullMapMarker(std::int16_t worldX, std::int16_t worldY, std::int16_t mapIcon)
{
    // A WorldX of -1 alone means that there is no marker, whatever the other two values are.
    // HeaderFieldsFor writes the same sign.
    if (worldX == -1)
        return {};
    // The old map's pixels become percentages, so the marker fits a map of any size: 160, 50 and
    // icon 3 give 50 %, 25 % and icon 5.
    return {
        .Visible = true,
        .XPercent = worldX / OldMapWidth * 100,
        .YPercent = worldY / OldMapHeight * 100,
        .IconIndex = mapIcon + FirstMapIcon,
    };
}

SaveGameHeader SaveGameExtractor::HeaderFieldsFor(const FullMapIcon& marker)
{
    if (!marker.Visible)
        return {.WorldX = -1, .WorldY = -1};
    // Reverses BuildFullMapMarker: 50 %, 25 % and icon 5 give 160, 50 and 3 again. It rounds
    // because a percentage in a float may lead to slightly less than the whole pixel, and cutting
    // that off would move the marker.
    return {
        .WorldX = Wrap<std::int16_t>(RoundEven(marker.XPercent * OldMapWidth / 100)),
        .WorldY = Wrap<std::int16_t>(RoundEven(marker.YPercent * OldMapHeight / 100)),
        .MapIcon = Wrap<std::int16_t>(marker.IconIndex - FirstMapIcon),
    };
}

SaveGameStateData SaveGameExtractor::ParseStateData(BinaryReader& reader)
{
    SaveGameStateData state;
    state.ChapterNumber = reader.I16();
    state.PartyGold = reader.I32();
    state.GameTimeIn2Seconds = reader.I32();
    state.TimeSnapshot = reader.I32();
    state.PartyDeathState = reader.U8();
    state.ChapterTransitionPending = reader.U8();
    state.Padding = reader.U8();
    state.PreviousZoneNumber = reader.U8();
    state.CurrentZoneNumber = reader.U8();
    state.WorldXCoordinate = reader.U8();
    state.WorldYCoordinate = reader.U8();
    state.PositionX = reader.I32();
    state.PositionY = reader.I32();
    // Of the position, only the height is converted. X and Y, and MapCameraZ below, stay as the
    // file has them.
    state.PositionZ = WorldUp::FromOriginal(reader.I32());
    state.CurrentZRotation = reader.I16();
    state.TeleportDestination = ReadTeleportDestination(reader);
    state.LastSeenStepSpeed = reader.I16();
    state.LastSeenGridStride = reader.I16();
    state.MovementData = {
        .IsAutoTraveling = reader.I16(),
        .SubTileStepCount = reader.U8(),
        .TileBoundaryCrossed = reader.I16(),
        .MapCameraZ = reader.I32(),
    };
    for (std::string& name : state.ActorNames)
        name = ReadName(reader, ActorNameLength);

    // The block is taken out whole and then parsed through a reader of its own. So the main reader
    // stands behind all party actors, no matter how much ParseActor reads, and the raw bytes
    // remain available.
    state.PartyActorData = reader.Bytes(Offsets::PartyActorCount * Offsets::PartyActorStride);
    Stream actors = Stream::Over(state.PartyActorData);
    BinaryReader actorReader(actors);
    for (SaveGameActorData& actor : state.PartyActors)
        actor = ActorRecordReader::ParseActor(actorReader);

    state.PartyConfigurationData = ReadPartyConfiguration(reader);
    // The effects are grouped by actor: all those of the first actor come before the first one of
    // the second.
    for (auto& effects : state.TimedEffectsByActor)
        effects = ArrayOf<Offsets::TimedEffectsPerActor>([&] { return ReadTimedEffect(reader); });
    state.MiscStateData = ReadMiscState(reader);
    state.CurrentTimerAmount = reader.I16();
    state.Timers = ArrayOf<Offsets::TimerSlots>([&] { return ReadTimer(reader); });
    state.LightingStateData = ReadLightingState(reader);
    state.CachedZoneData = ReadZoneData(reader);
    state.GlobalFlags = reader.Bytes(Offsets::GlobalFlagsSize);
    state.GlobalFlags2 = reader.Bytes(Offsets::GlobalFlags2Size);
    return state;
}

SaveGameWorldData SaveGameExtractor::ParseWorldData(BinaryReader& reader)
{
    // The two tables of encounter times have the same form and differ only by their place, so
    // swapping the lines would exchange them without any error.
    return {
        .ExplorationStateEntries = ReadVisitTable(reader),
        .ZoneDataEntries = ArrayOf<Offsets::ZoneDataEntryCount>([&] { return ReadZoneData(reader); }),
        .ChapterGoldAmounts = ArrayOf<10>([&] { return reader.I32(); }),
        .EnemyPartyActorSlots = ReadEnemySlots(reader),
        .CombatEncounterTimestamps = ReadEncounterTimes(reader),
        .EnemyTrapRespawnTimestamps = ReadEncounterTimes(reader),
        .WorldEncounterItemData = ListOf(
            Offsets::EncounterObjectGroups,
            [&] { return ListOf(Offsets::EncounterObjectsPerGroup, [&] { return ReadEncounterItem(reader); }); }),
    };
}

// Serves both the saves and OBJFIXED.DAT. It must leave the reader exactly behind the record,
// since callers read the next one from there. The length follows from Capacity and DataTypes, and
// has to agree with ContainerGeometry::SerializedSize.
SaveGameContainerData SaveGameExtractor::ParseContainer(BinaryReader& reader)
{
    using enum SaveGameContainerDataType;
    SaveGameContainerData container;
    container.Location.Zone = reader.U8();
    // The upper half is the first chapter and the lower half the last: 0x1A means 1 to 10.
    const std::uint8_t chapters = reader.U8();
    container.Location.MinChapter = chapters >> 4;
    container.Location.MaxChapter = chapters & 15;
    container.Location.WorldItemId = reader.I16();
    container.Location.X = reader.I32();
    // The actor's number is the lower 16 bits of X, taken as signed: 65541 is 0x10005 and gives 5.
    // Both are kept, and PackHeader writes X.
    container.Location.ActorNumber = Wrap<std::int16_t>(container.Location.X);
    container.Location.Y = reader.I32();
    container.ContainerType = SaveGameContainerType{reader.U8()};
    container.NumberOfItems = reader.U8();
    container.Capacity = reader.U8();
    container.DataTypes = SaveGameContainerDataType{reader.U8()};
    // Capacity decides how many slots are read, not NumberOfItems. Stopping at the last item would
    // make the parts behind the slots start too early.
    container.Items = ListOf(container.Capacity, [&] {
        return SaveGameInventoryItemData{.ObjectId = reader.U8(), .Variable = reader.U8(), .ItemFlags = reader.U16()};
    });
    // From here on a part is present only when its flag is set, and its member stays empty
    // otherwise. The order of these blocks must be that of the table in ContainerGeometry.cpp, or
    // the offsets computed there would point into other parts.
    if (Has(container.DataTypes, Lock))
        container.LockData = {
            .Flags = reader.U8(),
            .Difficulty = reader.U8(),
            .PuzzleChest = reader.U8(),
            .TrapDamage = reader.U8(),
        };
    if (Has(container.DataTypes, Dialog))
        container.DialogData = {
            .ExamineMessageIndex = reader.U8(),
            .Flags = reader.U8(),
            .DialogId = reader.U32(),
        };
    if (Has(container.DataTypes, Shop))
        container.ShopData = {
            .ShopType = reader.U8(),
            .MarkupPercentage = reader.U8(),
            .MaxHagglingDiscount = reader.U8(),
            .MarkDownPercentage = reader.U8(),
            .ShopkeeperSkill = reader.U8(),
            .TeleportParam = reader.U8(),
            .BardingDifficulty = reader.U8(),
            .BardingReward = reader.U8(),
            .BaseBardingReward = reader.U8(),
            .LastRestockChapter = reader.U8(),
            .InnRestHours = reader.U8(),
            .InnCostPerNight = reader.U8(),
            .RepairCategories = reader.U8(),
            .RepairCostMarkup = reader.U8(),
            .ShopCategories = reader.U16(),
        };
    if (Has(container.DataTypes, Encounter))
        container.EncounterData = {
            .GlobalDataKey1 = reader.U16(),
            .GlobalDataKey2 = reader.U16(),
            .GdsNumber = reader.U8(),
            .GdsLetter = reader.U8(),
            .HasHotspot = reader.U8(),
            .HotspotX = reader.U8(),
            .HotspotY = reader.U8(),
        };
    // With a capacity of 3 and only these last two parts, the record has 16 + 12 + 4 + 2 = 34
    // bytes.
    if (Has(container.DataTypes, Timestamp))
        container.Timestamp = reader.I32();
    if (Has(container.DataTypes, GlobalState))
        container.GlobalStateIndex = reader.I16();
    return container;
}

int SaveGameExtractor::NormalizeZoneContainerOffset(int offset, int blockLength)
{
    const auto isInside = [&](std::int64_t place) { return place >= 0 && place < blockLength; };
    // An offset that fits the block as it is counts as one from the block's start, even if it
    // could be read the other way. The body's count is tried only after that.
    if (isInside(offset))
        return offset;
    // Computed in 64 bits, because a very negative offset from the file would overflow an int. An
    // offset 250 above the section's start gives 250, if the block is longer than that.
    const std::int64_t fromBlock = std::int64_t{offset} - ContainerGeometry::ZoneContainerSectionStart;
    return isInside(fromBlock) ? static_cast<int>(fromBlock) : -1;
}

} // namespace Quillmere
