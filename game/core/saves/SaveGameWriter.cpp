/*
 * Builds the bytes of a save file from a running session. The session's backing body is copied
 * into a SavePatch, the functions here lay the current values over it at fixed offsets, and a
 * header with the encoded name, the chapter and the map marker goes in front. Containers, flags
 * and actors are written only where there is something to change, so the other bytes stay as they
 * were loaded. The patch notes which ranges were written, and this coverage is returned with the
 * file.
 */
#include "game/core/saves/SaveGameWriter.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/core/saves/SavePatch.hpp"
#include "game/core/saves/SavedValues.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/saves/ActorRecords.hpp"
#include "game/resources/saves/ContainerGeometry.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/text/LatinSpelling.hpp"

namespace Quillmere {

namespace Offsets = SaveGameOffsets;

namespace {

void WriteActiveParty(SavePatch& to, const MarchingParty& marching)
{
    // Unused places keep what the loaded save had there.
    const auto& party = marching.ActivePartyIndices;
    // This has to come before the copy below: the slots are resized to the fixed number, and a
    // longer party would be copied past their end.
    if (party.size() > Offsets::ActivePartySlots)
        throw Errors::Argument("fields", fmt::format("The active party holds at most {} characters, was {}.",
                                                     Offsets::ActivePartySlots, party.size()));
    to.U8(Offsets::ActivePartySize, static_cast<int>(party.size()));
    // The old slots are laid down first and the present members over them from the front. Old
    // slots 0, 1, 2 and a party of 0, 4 give a table that begins 0, 4, 2, with a size of 2.
    std::vector<std::uint8_t> slots = marching.ActivePartySlots;
    slots.resize(Offsets::ActivePartySlots);
    std::ranges::copy(party, slots.begin());
    to.Bytes(Offsets::ActivePartyMembers, std::as_bytes(std::span(slots)));
}

void WriteStats(SavePatch& to, int offset, const ActorStats& stats)
{
    // The offset moves on by one stride per stat, so the order of `All` decides which record each
    // stat lands in.
    for (const ActorStat& stat : stats.All) {
        const SaveGameAttributeValuesData saved = stat.ToSaveData();
        to.Bytes(offset, std::as_bytes(std::span(&saved, 1)));
        offset += Offsets::ActorAttributeStride;
    }
}

void WriteParty(SavePatch& to, const PartyMembers& party)
{
    // Each edit goes to two places: stats and spells into the character's record, conditions into
    // a table of their own with another stride. Both are found by the character's index and not by
    // the place in the marching party. Characters without an edit keep their loaded bytes.
    for (const PartyMembers::Edit& edit : party.CollectActorEdits()) {
        const int record = Offsets::PartyActors + edit.CharacterIndex * Offsets::PartyActorStride;
        WriteStats(to, record + Offsets::ActorAttributesInRecord, *edit.Stats);
        to.Bytes(record + Offsets::ActorKnownSpellsInRecord, std::as_bytes(std::span(edit.Spells)));
        const SaveGameActorStatusEffectsData conditions = edit.Conditions->ToSaveData();
        to.Bytes(Offsets::ActorStatusEffects + edit.CharacterIndex * Offsets::ActorStatusEffectsStride,
                 std::as_bytes(std::span(&conditions, 1)));
    }
    // `Save` writes straight into the body and so bypasses the bookkeeping in `SavePatch::Bytes`.
    // The range must therefore be covered by hand, and only when something was written.
    if (ActorStatModifiers::Save(party.StatModifiers(), to.Part(0, Offsets::BodySize)))
        to.Cover(ActorStatModifiers::BodyOffset, ActorStatModifiers::BlockSize);
}

void WriteFlags(SavePatch& to, const std::map<int, int>& written)
{
    // Both parts are views into the body, so `TryWrite` changes the save in place.
    const auto low = to.Part(Offsets::GlobalFlags, Offsets::GlobalFlagsSize);
    const auto high = to.Part(Offsets::GlobalFlags2, Offsets::GlobalFlags2Size);
    bool any = false;
    // `|=` calls `TryWrite` for each flag, where `||` would stop calling it after the first
    // success. Only zero or not zero counts: the values 1 and 5 are stored alike.
    for (const auto& [key, value] : written)
        any |= GlobalFlagLayout::TryWrite(low, high, key, value != 0);
    // Coverage takes both blocks whole, even if a single flag was written.
    if (any) {
        to.Cover(Offsets::GlobalFlags, Offsets::GlobalFlagsSize);
        to.Cover(Offsets::GlobalFlags2, Offsets::GlobalFlags2Size);
    }
}

void WriteContainer(SavePatch& to, int offset, const RuntimeContainer& container)
{
    // The places of the lock, shop and timestamp are worked out from the capacity, so a longer
    // list of items could run into them. With 12 items and a capacity of 10, the first 10 are
    // written and the count says 10.
    const auto kept = std::min(container.Items.size(), static_cast<std::size_t>(container.Capacity));
    if (container.HeaderDirty)
        to.Bytes(offset, ContainerGeometry::PackHeader({
                             .Location =
                                 {
                                     .Zone = static_cast<std::uint8_t>(container.Zone),
                                     .MinChapter = static_cast<std::uint8_t>(container.MinChapter),
                                     .MaxChapter = static_cast<std::uint8_t>(container.MaxChapter),
                                     .WorldItemId = container.WorldItemId,
                                     .X = container.X,
                                     .Y = container.Y,
                                 },
                             .ContainerType = container.ContainerType,
                             .NumberOfItems = static_cast<int>(kept),
                             .Capacity = container.Capacity,
                             .DataTypes = container.DataTypes,
                         }));
    // Goods can change while the header is clean, so the count is written in either case. After a
    // packed header this repeats the same number.
    to.U8(offset + ContainerGeometry::NumberOfItemsOffset, static_cast<int>(kept));
    // An item takes four bytes: one for its id, one for its variable and two for its flags. Three
    // items thus write 12 bytes, and the slots behind them keep their old content, which the count
    // leaves out.
    ByteWriter items;
    for (const RuntimeItemPtr& item : std::span(container.Items).first(kept))
        items.U8(item->ObjectId).U8(item->Variable).U16(static_cast<int>(item->ItemFlags));
    to.Bytes(offset + ContainerGeometry::ItemArrayOffset, items.Result());

    // A negative offset stands for a container whose data types include no such block. The same
    // holds for the shop and the timestamp below.
    const int lock = ContainerGeometry::LockOffset(container.Capacity, container.DataTypes);
    if (lock >= 0 && container.Params)
        to.Bytes(offset + lock, ContainerGeometry::PackLock(*container.Params));
    const int shop = ContainerGeometry::ShopOffset(container.Capacity, container.DataTypes);
    if (shop >= 0 && container.Shop)
        to.Bytes(offset + shop, ContainerGeometry::PackShop(*container.Shop));
    const int timestamp = ContainerGeometry::TimestampOffset(container.Capacity, container.DataTypes);
    // `IsAsItWas` doesn't compare timestamps, so code that changes one has to set `HeaderDirty`
    // for it to be saved.
    if (timestamp >= 0 && container.HeaderDirty && container.Timestamp)
        to.U32(offset + timestamp, *container.Timestamp);
}

/// Compares the goods, so that no code has to mark a container as changed.
bool IsAsItWas(const RuntimeContainer& container, const SaveGameContainerData& saved)
{
    // Two missing values count as the same; a value on one side only is a change.
    const auto isSame = [](const auto& now, const auto& then) { return now ? then == *now : !then; };
    // The count comes from the save and is capped by the items that are there, so `first` stays
    // within the span.
    const auto filled = std::min<std::size_t>(saved.NumberOfItems, saved.Items.size());
    // Items are compared place by place, so two that swapped places also make the container count
    // as changed.
    return !container.HeaderDirty && isSame(container.Shop, saved.ShopData) &&
           isSame(container.Params, saved.LockData) &&
           std::ranges::equal(container.Items, std::span(saved.Items).first(filled),
                              [](const RuntimeItemPtr& item, const SaveGameInventoryItemData& then) {
                                  return *item == RuntimeItem{then.ObjectId, then.Variable, ItemFlags{then.ItemFlags}};
                              });
}

void WriteContainers(SavePatch& to, const SessionContainers& containers)
{
    for (const auto& [container, zoneEntry, index] : containers.All()) {
        // `zoneEntry` and `index` point back to where the container stood in the loaded save,
        // which is both what it is compared with and where it is written.
        const auto& zone = containers.Loaded().Zones[zoneEntry];
        if (IsAsItWas(*container, zone.Containers[index]))
            continue;
        // Both sides are signed, so spare room gives a negative number and no huge one: 3 items
        // with a capacity of 10 give -7, and no warning.
        const int lost = static_cast<int>(container->Items.size()) - container->Capacity;
        if (lost > 0)
            Log("").Write(LogLevel::Warning,
                          fmt::format("Save: container {} in zone {} holds {} items but has {} "
                                      "slots; the last {} are not saved.",
                                      index, zone.ZoneNumber, container->Items.size(), container->Capacity, lost));
        const int start =
            SaveGameExtractor::NormalizeZoneContainerOffset(zone.TempGamFileOffset, Offsets::ZoneContainerDataSize);
        // The offset is worked out from the zone's containers as they were loaded, so a change to
        // a live container doesn't shift the place where another is written.
        WriteContainer(to, ContainerGeometry::ContainerBodyOffset(start, zone.Containers, index), *container);
    }
}

void WriteRoster(SavePatch& to, const EncounterRoster& roster)
{
    // Combat records are replaced whole, while roster actors get only their stats. The latter lie
    // in records shaped like those of the party, hence the party's stride and attribute offset.
    for (const DirtyCombatantEdit& edit : roster.DirtyCombatantEdits())
        to.Bytes(Offsets::CombatDataOffset + Offsets::CombatRecordSize * static_cast<int>(edit.ActorSlot),
                 CombatRecordWriter::ToBytes(edit.Record));
    for (const DirtyRosterActorEdit& edit : roster.DirtyRosterActorEdits())
        WriteStats(to,
                   Offsets::RosterActors + Offsets::PartyActorStride * static_cast<int>(edit.ActorSlot) +
                       Offsets::ActorAttributesInRecord,
                   *edit.Stats);
}

void WriteTimers(SavePatch& to, std::span<const SaveGameTimerData> timers)
{
    // When there are more timers than slots, the last ones in the list are dropped, and the stored
    // count is that of the timers really written.
    const auto count = std::min<std::size_t>(timers.size(), Offsets::TimerSlots);
    to.U16(Offsets::TimerPoolCount, static_cast<int>(count));
    ByteWriter pool;
    for (const SaveGameTimerData& timer : timers.first(count))
        pool.U8(static_cast<int>(timer.Type)).U8(static_cast<int>(timer.Flag)).U16(timer.Key).U32(timer.Time);
    // The pool is always written at full length, so no timer of the loaded save stays behind the
    // new ones. An entry has 8 bytes (1 + 1 + 2 + 4): three timers fill 24, and zeros fill the
    // rest.
    pool.Zeros(Offsets::TimerSlots * Offsets::TimerStride - pool.Size());
    to.Bytes(Offsets::TimerPool, pool.Result());
}

Data FileOf(int chapter, const FullMapIcon& mark, std::string_view name, std::span<const std::byte> body)
{
    // Encoding comes before cutting, because the limit counts bytes of the code page. Cutting the
    // UTF-8 text could split a letter, and a letter's replacement may be longer than the letter
    // itself.
    const std::string letters = SaveGameWriter::EncodeCp437(name).substr(0, Offsets::HeaderNameLength);
    const SaveGameHeader marker = SaveGameExtractor::HeaderFieldsFor(mark);
    ByteWriter file;
    file.Text(letters, Offsets::HeaderNameLength).U16(chapter);
    file.U16(marker.WorldX).U16(marker.WorldY).U16(marker.MapIcon).U16(SaveGame::SupportedVersion);
    return file.Bytes(body).Take();
}

} // namespace

SaveGameWriter::SaveGameWriteResult SaveGameWriter::Write(const GameSession& session, std::string_view name)
{
    if (!session.HasBackingBody())
        throw Errors::Argument("backingBody", fmt::format("Backing body must be {} bytes, was {}.", Offsets::BodySize,
                                                          session.BackingBody().size()));
    // The patch works on its own copy, so the session's backing body stays as it was loaded and
    // the next save starts from it again.
    SavePatch to(session.BackingBody());
    SavedValues::Write(to, session);
    WriteActiveParty(to, session.Marching);
    to.Block(session.AutomapVisits, EncounterVisitTable::BodyOffset, EncounterVisitTable::SaveSize);
    to.Block(session.EncounterActorStates, EncounterObjectStates::BodyOffset, EncounterObjectStates::SaveSize);
    to.Block(session.FoughtTimes, Offsets::EncounterFoughtTimes, EncounterTimes::SaveSize);
    to.Block(session.VisitedTimes, Offsets::EncounterVisitedTimes, EncounterTimes::SaveSize);
    to.Block(session.FinishingGold, Offsets::ChapterGoldAmounts, ChapterFinishingGold::SaveSize);
    WriteFlags(to, session.Story.DirtyGlobalFlags());
    WriteContainers(to, session.Containers);
    WriteRoster(to, session.Roster);
    WriteParty(to, session.Party);
    WriteTimers(to, session.Clock.PendingTimers());
    return {FileOf(session.Progress.Chapter, session.Place.MapMarker, name, to.Body()), to.Coverage()};
}

std::string SaveGameWriter::NameInLists(std::string_view name)
{
    // Chapter, marker and body are fillers, as only the name is read back. Going through the real
    // header code keeps this answer in step with what a save will hold, so a change to `FileOf`
    // needs none here.
    const Data header = FileOf(0, {}, name, {});
    Stream stream = Stream::Over(header);
    return SaveGameExtractor::ReadHeader(stream).Name;
}

std::string SaveGameWriter::EncodeCp437(std::string_view text)
{
    // `Encode` answers "?" for a letter that it lacks, so a real question mark must be let through
    // on its own. Greek letters count as unknown as a whole block; otherwise a Greek word would
    // come out half in Greek and half in replacements.
    const auto isKnown = [](char32_t letter) {
        std::string utf8;
        AppendUtf8(utf8, letter);
        const bool isGreek = letter >= 0x370 && letter <= 0x3FF; // only a dozen of them are there
        return letter == U'?' || (!isGreek && Cp437Encoding::Encode(utf8) != "?");
    };
    std::string known;
    for (const char32_t letter : CodePoints(text)) {
        // The attempts go from the closest to the crudest: the letter itself, the first letter of
        // its decomposition, a Latin spelling, a question mark. U+0151, an o with a double acute,
        // isn't in the code page; it decomposes into "o" and a mark, and "o" is kept.
        if (isKnown(letter))
            AppendUtf8(known, letter);
        else if (const char32_t plain = Decomposed(letter).front(); plain != letter && isKnown(plain))
            AppendUtf8(known, plain);
        else if (const std::string latin = LatinSpelling(letter); !latin.empty())
            known += latin;
        else
            known += letter > 0xFFFF ? "??" : "?"; // two UTF-16 units become two signs
    }
    return Cp437Encoding::Encode(known);
}

} // namespace Quillmere
