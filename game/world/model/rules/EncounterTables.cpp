/*
 * Keeps the tables of encounters that live in the save: the state of each monster, a time for each
 * encounter, and bits for what has been seen on a limited number of tiles. Each is loaded over
 * blank contents and written back through SaveBlock. Seed makes monsters wait or removes them,
 * StopRoaming turns roamers into bodies, and LeaveChunk sends the remaining roamers back to
 * waiting.
 */
#include "game/world/model/rules/EncounterTables.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/saves/SaveBlock.hpp"

namespace Quillmere {

using namespace EncounterActorPersistence;

void EncounterObjectStates::Load(std::span<const std::byte> body, int offset)
{
    static_assert(sizeof(Entry) == EntrySize);
    _entries.assign(EntryCount, {});
    SaveBlock::Load(_entries, body, offset);
}

bool EncounterObjectStates::Save(std::span<std::byte> body, int offset) const
{
    return SaveBlock::Save(_entries, body, offset);
}

auto EncounterObjectStates::operator[](int index) const -> const Entry&
{
    static constexpr Entry blank;
    return index >= 0 && index < EntryCount ? _entries[index] : blank;
}

auto EncounterObjectStates::At(int index) -> Entry&
{
    // An index out of range gets a spare entry, wiped on each call, so a stray write can't show up
    // in a later read. What is written there is lost.
    _beyond = {};
    return index >= 0 && index < EntryCount ? _entries[index] : _beyond;
}

bool EncounterObjectStates::IsUntouched(int refPair) const
{
    // The first entry speaks for the whole block, which is why Seed takes it out of the untouched
    // kind even when there are no records.
    return (*this)[StateIndex(refPair, 0, 0)].Kind() == KindUntouched;
}

void EncounterObjectStates::Seed(int refPair, std::span<const int> recordIds, const RosterOf& rosterOf,
                                 const ActorIsDead& actorIsDead)
{
    if (IsUntouched(refPair))
        Write(StateIndex(refPair, 0, 0), KindRemoved);
    const int records = std::min<int>(RecordsPerRefPair, static_cast<int>(recordIds.size()));
    for (int record = 0; record < records; record++) {
        const auto roster = rosterOf(recordIds[record]);
        for (int slot = 0; slot < std::min<int>(SlotsPerRecord, static_cast<int>(roster.size())); slot++) {
            const int actor = roster[slot], index = StateIndex(refPair, record, slot);
            // A living actor goes back to KindReset even where a body was stored; a dead or absent
            // one leaves a body alone and replaces any other kind.
            if (actor >= 0 && !actorIsDead(actor))
                Write(index, KindReset);
            else if (At(index).Kind() != KindBody)
                Write(index, KindRemoved);
        }
    }
}

int EncounterObjectStates::InitAllRefPairs()
{
    int changed = 0;
    for (int i = 0; i < EntryCount; i++) {
        const Entry fresh{.KindState = static_cast<std::uint16_t>(InitialState(i % SlotsPerRefPair))};
        // Compared before writing, so that the count covers only entries that really change.
        changed += At(i) != fresh;
        At(i) = fresh;
    }
    return changed;
}

int EncounterObjectStates::ResetRoamers(int refPair)
{
    int count = 0;
    for (int i = StateIndex(refPair, 0, 0); i < StateIndex(refPair + 1, 0, 0); i++) {
        if (At(i).Kind() != KindRoaming)
            continue;
        Write(i, KindReset);
        count++;
    }
    return count;
}

void EncounterObjectStates::LeaveChunk(int refPair)
{
    // Without this the loop would mark the entries as removed, and the block could no longer be
    // recognised as untouched.
    if (IsUntouched(refPair))
        return;
    for (int i = StateIndex(refPair, 0, 0); i < StateIndex(refPair + 1, 0, 0); i++) {
        if (const int kind = At(i).Kind(); kind != KindBody)
            Write(i, kind == KindRoaming || kind == KindReset ? KindReset : KindRemoved);
    }
}

int EncounterObjectStates::StopRoaming(int refPair, int recordIndex)
{
    int count = 0;
    for (int slot = 0; slot < SlotsPerRecord; slot++) {
        Entry& entry = At(StateIndex(refPair, recordIndex, slot));
        if (entry.Kind() != KindRoaming)
            continue;
        // Only the state word changes; the stored offsets and facing stay, so the body keeps the
        // monster's last stored place.
        entry.KindState = StateOf(KindBody);
        count++;
    }
    return count;
}

int EncounterObjectStates::CountOfKind(int kind) const
{
    return static_cast<int>(std::ranges::count_if(
        _entries, [kind](const Entry& entry) { return !entry.IsEmpty() && entry.Kind() == kind; }));
}

void EncounterTimes::Load(std::span<const std::byte> body)
{
    _times.assign(EntryCount, 0);
    SaveBlock::Load(_times, body, _bodyOffset);
}

bool EncounterTimes::Save(std::span<std::byte> body, int offset) const
{
    return SaveBlock::Save(_times, body, offset);
}

void EncounterTimes::Stamp(int encounter, std::uint32_t gameTime)
{
    if (encounter >= 0 && encounter < EntryCount)
        _times[encounter] = gameTime;
}

std::uint32_t EncounterTimes::At(int encounter) const
{
    return encounter >= 0 && encounter < EntryCount ? _times[encounter] : 0;
}

int EncounterFoughtTimes::RecoveryDelta(std::uint32_t now, std::uint32_t foughtAt)
{
    constexpr std::int64_t point = 256;
    constexpr std::int64_t most = 32767;
    if (foughtAt == 0)
        return 0;
    // Widened first, so a fight later than now gives a negative difference instead of a huge one.
    // Whole points count 256 each: 2 points give 512, and from 128 points on, where the product
    // reaches 32768, the result stays at 32767.
    const std::int64_t points = (std::int64_t{now} - foughtAt) / TicksPerRecoveryPoint;
    return static_cast<int>(std::min(points * point, most));
}

void EncounterVisitTable::Load(std::span<const std::byte> body, int offset)
{
    static_assert(sizeof(Slots) == SaveSize);
    Reset();
    SaveBlock::Load(std::span(&_slots, 1), body, offset);
}

bool EncounterVisitTable::Save(std::span<std::byte> body, int offset) const
{
    return SaveBlock::Save(std::span(&_slots, 1), body, offset);
}

void EncounterVisitTable::Reset()
{
    for (auto* place : {&_slots.zone, &_slots.x, &_slots.y})
        place->fill(FreeMarker);
    _slots.seen = {};
}

bool EncounterVisitTable::IsFree(int slot) const
{
    const auto at = static_cast<std::size_t>(slot);
    return _slots.zone.at(at) == FreeMarker && _slots.x[at] == FreeMarker && _slots.y[at] == FreeMarker;
}

int EncounterVisitTable::UsedSlots() const
{
    int used = 0;
    for (int slot = 0; slot < Capacity; slot++)
        used += !IsFree(slot);
    return used;
}

int EncounterVisitTable::FindSlot(int zone, int tileX, int tileY) const
{
    for (std::size_t slot = 0; slot < Capacity; slot++) {
        // The table holds bytes, so what is looked for must be wrapped just as ClaimSlot wraps it,
        // or a number above 255 would find nothing.
        if (_slots.zone[slot] == Wrap<std::uint8_t>(zone) && _slots.x[slot] == Wrap<std::uint8_t>(tileX) &&
            _slots.y[slot] == Wrap<std::uint8_t>(tileY))
            return static_cast<int>(slot);
    }
    return -1;
}

int EncounterVisitTable::ClaimSlot(int zone, int tileX, int tileY)
{
    // A free slot has the marker in all three places, so the ordinary search finds the first one.
    int slot = FindSlot(FreeMarker, FreeMarker, FreeMarker);
    if (slot < 0) {
        // When the table is full, the first slot of another zone gives way, and its seen flags are
        // wiped lest the new tile inherit them. If all slots belong to this zone, none is given up
        // and the result is -1.
        const auto* other =
            std::ranges::find_if(_slots.zone, [&](int taken) { return taken != Wrap<std::uint8_t>(zone); });
        if (other == _slots.zone.end())
            return slot;
        slot = static_cast<int>(other - _slots.zone.begin());
        _slots.seen[slot] = {};
    }
    const auto at = static_cast<std::size_t>(slot);
    _slots.zone[at] = Wrap<std::uint8_t>(zone);
    _slots.x[at] = Wrap<std::uint8_t>(tileX);
    _slots.y[at] = Wrap<std::uint8_t>(tileY);
    return slot;
}

bool EncounterVisitTable::MarkSeen(int zone, int tileX, int tileY, int entityIndex)
{
    // Tested before a slot is claimed, so a bad index can't push out another tile.
    if (entityIndex < 0 || entityIndex > MaxEntityIndex)
        return false;
    int slot = FindSlot(zone, tileX, tileY);
    if (slot < 0)
        slot = ClaimSlot(zone, tileX, tileY);
    if (slot < 0)
        return false;
    // Eight entities share a byte: number 10 is bit 2 of byte 1. HasSeen must split the index in
    // the same way.
    std::uint8_t& flags = _slots.seen[slot][entityIndex / 8];
    flags = static_cast<std::uint8_t>(flags | 1 << entityIndex % 8);
    return true;
}

bool EncounterVisitTable::HasSeen(int zone, int tileX, int tileY, int entityIndex) const
{
    // Only searches, so asking about an unknown tile takes no slot.
    const int slot = FindSlot(zone, tileX, tileY);
    if (slot < 0 || entityIndex < 0 || entityIndex > MaxEntityIndex)
        return false;
    const auto flags = _slots.seen[slot][entityIndex / 8];
    return (flags >> entityIndex % 8 & 1) != 0;
}

} // namespace Quillmere
