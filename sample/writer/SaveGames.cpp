/*
 * Writes a save as a run of fields at fixed places: header, state, world, actors, fights and a
 * block of containers. EncodeSave puts the header before the result of EncodeSaveBody, which
 * encodes the containers first, because the zone entries earlier in the body hold their offsets.
 * Several lists are filled up with zeros, marks or default records, so that whatever follows keeps
 * its place. EncodeContainer also serves EncodeFixedObjects, where containers stand behind a count
 * and no offsets are needed.
 */
#include "sample/writer/SaveGames.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/records/FixedObjectSet.hpp"
#include "game/records/WorldUp.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/saves/ActorRecords.hpp"
#include "game/resources/saves/ContainerGeometry.hpp"

namespace Quillmere::Sample {

namespace Offsets = SaveGameOffsets;

namespace {

constexpr std::size_t ActorNameLength = 10;
constexpr int Nothing = -1; // an unused offset, an empty place

// Serves both the party's actors in the state and the roster behind the world. A record takes 15
// bytes and five more for each attribute.
void WriteActor(ByteWriter& to, const SaveGameActorData& actor)
{
    to.U16(actor.NamePointer).U16(actor.KnownSpells1).U16(actor.KnownSpells2).U16(actor.KnownSpells3);
    // The attributes are reached by number, so their order in the file is the order of
    // ActorAttributeValues::At.
    for (int i = 0; i < ActorAttributeValues::Count; i++) {
        const SaveGameAttributeValuesData& value = *ActorAttributeValues::At(&actor, i);
        to.U8(value.Maximum).U8(value.Current).U8(value.CurrentEffective).U8(value.Experience).U8(value.Modifier);
    }
    to.U8(actor.ActorNumber).U32(actor.InventoryPointer).U16(actor.CombatDataPointer);
}

// These 22 bytes are used for the cached zone in the state and for each zone's entry in the world.
void WriteZoneData(ByteWriter& to, const SaveGameZoneDataData& zone)
{
    to.U16(zone.ZoneNumber).U32(zone.Field2).U32(zone.TempGamFileOffset).U32(zone.ObjFixedFileOffset);
    to.U32(zone.FieldE).U32(zone.Field12);
}

void WriteParty(ByteWriter& to, const SaveGamePartyConfigurationData& party)
{
    to.U8(party.NumberOfActivePartyCharacters);
    // The loop writes the whole list, whatever the number of active characters before it says.
    for (const std::uint8_t member : party.ActivePartyCharacters)
        to.U8(member);
    to.U32(party.SharedInventoryPointer1).U32(party.SharedInventoryPointer2);
    to.U8(party.AttributeIncreasedFlag).U16(party.RewardMoneyCounter);
    for (const std::int16_t modifier : party.InitialAttributeGainModifiers)
        to.U16(modifier);
    for (const SaveGameActorStatusEffectsData& state : party.ActorStatusEffects)
        to.U8(state.Sick)
            .U8(state.Plagued)
            .U8(state.Poisoned)
            .U8(state.Drunk)
            .U8(state.Healing)
            .U8(state.Starving)
            .U8(state.NearDeath);
}

void WriteState(ByteWriter& to, const SaveGameStateData& state)
{
    to.U16(state.ChapterNumber).U32(state.PartyGold).U32(state.GameTimeIn2Seconds).U32(state.TimeSnapshot);
    to.U8(state.PartyDeathState).U8(state.ChapterTransitionPending).U8(state.Padding);
    to.U8(state.PreviousZoneNumber).U8(state.CurrentZoneNumber).U8(state.WorldXCoordinate).U8(state.WorldYCoordinate);
    // Z alone is converted by WorldUp; X and Y are written as they stand.
    to.U32(state.PositionX).U32(state.PositionY).U32(WorldUp::ToOriginal(state.PositionZ));
    to.U16(state.CurrentZRotation);
    const Location& landing = state.TeleportDestination.Location;
    to.U8(landing.ZoneNumber)
        .U8(landing.X)
        .U8(landing.Y)
        .U8(landing.XOffset)
        .U8(landing.YOffset)
        .U16(landing.ZRotation);
    to.U16(state.TeleportDestination.GdsNumber).U16(state.TeleportDestination.GdsLetter);
    to.U16(state.LastSeenStepSpeed).U16(state.LastSeenGridStride);
    to.U16(state.MovementData.IsAutoTraveling).U8(state.MovementData.SubTileStepCount);
    to.U16(state.MovementData.TileBoundaryCrossed).U32(state.MovementData.MapCameraZ);
    // Names stand apart from the actors' records. They are encoded first, so that the length
    // applies to bytes of the file's code page.
    for (const std::string& name : state.ActorNames)
        to.Text(Cp437Encoding::Encode(name), ActorNameLength);
    for (const SaveGameActorData& actor : state.PartyActors)
        WriteActor(to, actor);
    WriteParty(to, state.PartyConfigurationData);
    // An effect takes 14 bytes. No count is written for an actor's effects, so the lists must have
    // their full length.
    for (const auto& effects : state.TimedEffectsByActor) {
        for (const SaveGameTimedEffectData& effect : effects)
            to.U16(effect.ActiveTypeFlag)
                .U16(effect.AttributeBitmask)
                .U16(effect.ModifierValue)
                .U32(effect.StartTime)
                .U32(effect.ExpiryTime);
    }
    const SaveGameMiscStateData& misc = state.MiscStateData;
    to.U16(misc.DialogPrimaryActorNumber).U16(misc.DialogSecondaryActorNumber).U16(misc.DialogTertiaryActorNumber);
    to.U16(misc.UnusedPadding).U16(misc.Global30000).U16(misc.CreatureType).U16(misc.KeyObjectId);
    to.U16(misc.Global30013AttributeValue).U32(misc.Global30014Money).U32(misc.Global30015).U32(misc.Global30018);
    to.U16(state.CurrentTimerAmount);
    // A timer takes eight bytes; the amount before the list is the record's own number, not the
    // length of the list.
    for (const SaveGameTimerData& timer : state.Timers)
        to.U8(static_cast<int>(timer.Type)).U8(static_cast<int>(timer.Flag)).U16(timer.Key).U32(timer.Time);
    const SaveGameLightingStateData& light = state.LightingStateData;
    to.U16(light.ActiveSpellTimerFlags)
        .U16(light.PartyMember)
        .U16(light.LastSpellSymbolFile)
        .U16(light.LightNeedsUpdate);
    to.U16(light.PreviousDayLightLevel).U16(light.CurrentDaylightLevel).U16(light.ItemLightLevel);
    to.U16(light.WickshineLightLevel).U16(light.GloamveilLightLevel).U16(light.WyrmlightLightLevel);
    WriteZoneData(to, state.CachedZoneData);
    // Flags may be shorter than their block, never longer, since the filling is the difference of
    // the two sizes.
    to.Bytes(state.GlobalFlags).Zeros(Offsets::GlobalFlagsSize - state.GlobalFlags.size());
    to.Bytes(state.GlobalFlags2).Zeros(Offsets::GlobalFlags2Size - state.GlobalFlags2.size());
}

// Stores the visits as columns: first the zone numbers of all entries, then all X, all Y and at
// last the explored tiles.
void WriteVisits(ByteWriter& to, const std::vector<SaveGameExplorationStateEntryData>& visits)
{
    // The field is given as a pointer to a member, so one loop serves all three columns. Visits to
    // zones 1 and 4 give 1, 4 and then 255 for each unused entry.
    const auto column = [&](auto field) {
        for (std::size_t i = 0; i < Offsets::VisitTableEntries; i++)
            to.U8(i < visits.size() ? visits[i].*field : 255);
    };
    column(&SaveGameExplorationStateEntryData::ZoneNumber);
    column(&SaveGameExplorationStateEntryData::XCoordinate);
    column(&SaveGameExplorationStateEntryData::YCoordinate);
    for (std::size_t i = 0; i < Offsets::VisitTableEntries; i++) {
        // An unused entry has an empty bitfield here and becomes all zeros, not 255. A short
        // bitfield is filled up in the same way.
        const Data explored = i < visits.size() ? visits[i].ExploredTileBitfield : Data();
        to.Bytes(explored).Zeros(Offsets::ExploredTileBytes - explored.size());
    }
}

// Gives an empty list or 0 for a missing key and leaves the map unchanged. The maps need hold only
// the encounters that have something to say, while the file has a place for each number.
template <class Value>
Value ValueOf(const std::map<int, Value>& values, int key)
{
    const auto found = values.find(key);
    return found != values.end() ? found->second : Value{};
}

/// `zones` are the zones' entries, which hold the offsets of their containers.
void WriteWorld(ByteWriter& to, const SaveGameWorldData& world, std::span<const SaveGameZoneDataData> zones)
{
    WriteVisits(to, world.ExplorationStateEntries);
    for (const SaveGameZoneDataData& zone : zones)
        WriteZoneData(to, zone);
    for (const std::int32_t gold : world.ChapterGoldAmounts)
        to.U32(gold);
    for (int encounter = 0; encounter < Offsets::EncounterCount; encounter++) {
        const auto enemies = ValueOf(world.EnemyPartyActorSlots, encounter);
        // An enemy list of 12, -1, 15 keeps its gap, and the places behind it become -1 too.
        // Enemies beyond the places of an encounter aren't written.
        for (std::size_t i = 0; i < Offsets::EnemiesPerEncounter; i++)
            to.U16(i < enemies.size() ? enemies[i] : Nothing);
    }
    // The two tables lie one behind the other, each with a time for every encounter and 0 where
    // none is known.
    for (const auto* times : {&world.CombatEncounterTimestamps, &world.EnemyTrapRespawnTimestamps}) {
        for (int encounter = 0; encounter < Offsets::EncounterCount; encounter++)
            to.U32(ValueOf(*times, encounter));
    }
    // Remembering the start lets the filling below be worked out from the bytes really written.
    const std::size_t start = to.Size();
    for (const auto& group : world.WorldEncounterItemData) {
        for (const SaveGameWorldEncounterItemData& item : group)
            to.U32(item.XPosition).U32(item.YPosition).U16(item.ZRotation).U16(item.Flags);
    }
    constexpr std::size_t itemSize = 12;
    // An item takes 4 + 4 + 2 + 2 bytes. Zeros come only after the last group, so each group
    // before it must be complete for the next to begin at its place.
    to.Zeros(Offsets::EncounterObjectGroups * Offsets::EncounterObjectsPerGroup * itemSize - (to.Size() - start));
}

} // namespace

// Writes the header, the items and then whichever optional parts the record has, in this fixed
// order. The parts carry no tags, and NumberOfItems and DataTypes are copied from the record, not
// worked out, so the record must keep them in step with its items and parts.
Data EncodeContainer(const SaveGameContainerData& container)
{
    ByteWriter to;
    to.Bytes(ContainerGeometry::PackHeader({container.Location, container.ContainerType, container.NumberOfItems,
                                            container.Capacity, container.DataTypes}));
    for (const SaveGameInventoryItemData& item : container.Items)
        to.U8(item.ObjectId).U8(item.Variable).U16(item.ItemFlags);
    if (const auto& lock = container.LockData)
        to.Bytes(ContainerGeometry::PackLock(*lock));
    if (const auto& dialog = container.DialogData)
        to.U8(dialog->ExamineMessageIndex).U8(dialog->Flags).U32(dialog->DialogId);
    if (const auto& shop = container.ShopData)
        to.Bytes(ContainerGeometry::PackShop(*shop));
    if (const auto& encounter = container.EncounterData)
        to.U16(encounter->GlobalDataKey1)
            .U16(encounter->GlobalDataKey2)
            .U8(encounter->GdsNumber)
            .U8(encounter->GdsLetter)
            .U8(encounter->HasHotspot)
            .U8(encounter->HotspotX)
            .U8(encounter->HotspotY);
    if (container.Timestamp)
        to.U32(*container.Timestamp);
    if (container.GlobalStateIndex)
        to.U16(*container.GlobalStateIndex);
    return to.Take();
}

Data EncodeFixedObjects(const FixedObjectSet& objects)
{
    ByteWriter to;
    // Unlike the number of items in a container, this count comes from the list itself.
    to.U16(static_cast<int>(objects.Containers.size()));
    for (const SaveGameContainerData& container : objects.Containers)
        to.Bytes(EncodeContainer(container));
    return to.Take();
}

Data EncodeSaveBody(const SaveGameData& save)
{
    ByteWriter containers;
    // This is a copy, as the offsets below are set anew while the caller's save stays unchanged. A
    // zone without containers keeps the offset it had.
    auto zones = save.WorldStateData.ZoneDataEntries;
    for (const SaveGameZoneContainerEntryData& entry : save.ZoneContainerStateData.Zones) {
        const auto zone = std::ranges::find(zones, entry.ZoneNumber, &SaveGameZoneDataData::ZoneNumber);
        // Without an entry there would be no place to store the offset of these containers.
        if (zone == zones.end())
            throw Errors::InvalidData(fmt::format("Zone {} has containers but no entry.", entry.ZoneNumber));
        // The offset counts from the start of the container block and must be taken before the
        // zone's count is written. If the first zone has containers of 30 and 20 bytes, it takes
        // 52 with its count, and the next zone gets 52.
        zone->TempGamFileOffset = static_cast<std::int32_t>(containers.Size());
        containers.U16(static_cast<int>(entry.Containers.size()));
        for (const SaveGameContainerData& container : entry.Containers)
            containers.Bytes(EncodeContainer(container));
    }
    // This must come before the block is filled up at the end, where the free space is an unsigned
    // difference.
    if (containers.Size() > Offsets::ZoneContainerDataSize)
        throw Errors::InvalidData("The containers of a save take more than their block.");

    ByteWriter to;
    WriteState(to, save.StateData);
    WriteWorld(to, save.WorldStateData, zones);
    // Missing actors become default records, and those beyond the roster's size are left out; the
    // same goes for the fights below.
    for (std::size_t i = 0; i < Offsets::RosterActorCount; i++)
        WriteActor(to, i < save.ActorStateData.size() ? save.ActorStateData[i] : SaveGameActorData());
    for (std::size_t i = 0; i < Offsets::CombatSlotCount; i++)
        CombatRecordWriter::Write(to, i < save.CombatStateData.size() ? save.CombatStateData[i] : SaveGameCombatData());
    return to.Bytes(containers.Result()).Zeros(Offsets::ZoneContainerDataSize - containers.Size()).Take();
}

Data EncodeSave(std::string_view name, const SaveGameData& save)
{
    // Stands for both numbers of the party's mark. The chapter before them comes from the same
    // field as the one in the state, so the two agree.
    constexpr int noMark = -1;
    return ByteWriter()
        .Text(Cp437Encoding::Encode(name), Offsets::HeaderNameLength)
        .U16(save.StateData.ChapterNumber)
        .U16(noMark)
        .U16(noMark)
        .U16(0)
        .U16(SaveGame::SupportedVersion)
        .Bytes(EncodeSaveBody(save))
        .Take();
}

} // namespace Quillmere::Sample
