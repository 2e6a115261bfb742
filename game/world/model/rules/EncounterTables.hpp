#pragma once

#include "game/records/saves/SaveGameOffsets.hpp"

#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <span>
#include <vector>

/// What saves keep of encounters. In a save that is too short, `Load` finds blanks, and `Save` gives false.
namespace Quillmere {

/// Where a monster's state is kept: RefPair is the tile's number in the zone, the record an encounter on that tile, and
/// the slot a monster of that encounter.
namespace EncounterActorPersistence {

inline constexpr int RefPairs = SaveGameOffsets::EncounterObjectGroups;
inline constexpr int SlotsPerRefPair = SaveGameOffsets::EncounterObjectsPerGroup;
inline constexpr int SlotsPerRecord = SaveGameOffsets::EnemiesPerEncounter;
inline constexpr int RecordsPerRefPair = SlotsPerRefPair / SlotsPerRecord;

struct RecordAddress {
    int RefPair = -1;
    int RecordIndex = -1;
    // The corner of the tile, from which the places of monsters and bodies count, in world units
    std::int64_t CornerX = 0;
    std::int64_t CornerY = 0;

    bool IsKnown() const
    {
        return RefPair >= 0 && RefPair < RefPairs && RecordIndex >= 0 && RecordIndex < RecordsPerRefPair;
    }

    bool operator==(const RecordAddress&) const = default;
};

constexpr int StateIndex(int refPair, int recordIndex, int slotIndex)
{
    return refPair * SlotsPerRefPair + recordIndex * SlotsPerRecord + slotIndex;
}

/// The states of a tile where the party hasn't been yet: KindUntouched in the first slot, KindRemoved in the others.
constexpr int InitialState(int slotWithinBlock)
{
    return slotWithinBlock == 0 ? 0 : 256;
}
constexpr bool KeepsStoredPose(int zoneKind) // unused
{
    constexpr int underground = 2;
    return zoneKind == underground;
}

} // namespace EncounterActorPersistence

/// State and place of every monster in the zone. Indices beyond the table read as blank.
class EncounterObjectStates {
public:
    static constexpr int BodyOffset = SaveGameOffsets::EncounterObjectStates;
    static constexpr int EntryCount = EncounterActorPersistence::RefPairs * EncounterActorPersistence::SlotsPerRefPair;
    static constexpr int EntrySize = 12;
    static constexpr int SaveSize = EntryCount * EntrySize;

    // Kinds: the high byte of a state. The low byte says which picture of its walk a monster shows.
    static constexpr int KindUntouched = 0; // in a tile's first entry: the party hasn't been there yet
    static constexpr int KindRemoved = 1;
    static constexpr int KindReset = 2;   // waits to be placed
    static constexpr int KindRoaming = 3; // walks about
    static constexpr int KindBody = 4;

    struct Entry {
        std::int32_t WorldXOffset = 0; // from the tile's corner, in world units
        std::int32_t WorldYOffset = 0;
        std::int16_t Facing = 0; // 65536 is a full turn
        std::uint16_t KindState = 0;

        int Kind() const { return KindState >> 8; }
        bool IsEmpty() const { return *this == Entry{}; }

        bool operator==(const Entry&) const = default;
    };

    void Load(std::span<const std::byte> body, int offset = BodyOffset);
    bool Save(std::span<std::byte> body, int offset = BodyOffset) const;

    const Entry& operator[](int index) const;

    void Write(int index, const Entry& entry) { At(index) = entry; }
    void Write(int index, int kind) { At(index) = {.KindState = StateOf(kind)}; }
    static constexpr std::uint16_t StateOf(int kind) { return static_cast<std::uint16_t>(kind << 8); }

    using RosterOf = std::function<std::vector<std::int16_t>(int encounter)>;
    using ActorIsDead = std::function<bool(int rosterSlot)>;

    bool IsUntouched(int refPair) const;
    /// To be called when the party comes to a tile: the living wait to be placed, and the dead stay where they lie.
    void Seed(int refPair, std::span<const int> recordIds, const RosterOf& rosterOf, const ActorIsDead& actorIsDead);
    /// Makes all tiles as if the party had never been there. Returns the number of changed entries.
    int InitAllRefPairs();
    /// Lets roaming monsters wait to be placed again. Returns their number.
    int ResetRoamers(int refPair);
    /// To be called when the party leaves a tile: bodies stay, and other monsters wait to be placed again.
    void LeaveChunk(int refPair);
    int StopRoaming(int refPair, int recordIndex);
    int CountOfKind(int kind) const; // unused

private:
    Entry& At(int index);

    std::vector<Entry> _entries = std::vector<Entry>(EntryCount);
    Entry _beyond; // takes what is written to places that don't exist
};

/// A game time for each encounter; 0 means never.
class EncounterTimes {
public:
    static constexpr int EntryCount = SaveGameOffsets::EncounterCount;
    static constexpr int SaveSize = 4 * EntryCount;

    explicit EncounterTimes(int bodyOffset) : _bodyOffset(bodyOffset) {}

    void Load(std::span<const std::byte> body);
    bool Save(std::span<std::byte> body) const { return Save(body, _bodyOffset); }
    bool Save(std::span<std::byte> body, int offset) const;

    /// Ignores encounters that have no entry.
    void Stamp(int encounter, std::uint32_t gameTime);
    std::uint32_t At(int encounter) const;

private:
    int _bodyOffset;
    std::vector<std::uint32_t> _times = std::vector<std::uint32_t>(EntryCount);
};

/// When each encounter was last fought.
class EncounterFoughtTimes : public EncounterTimes {
public:
    static constexpr int TicksPerRecoveryPoint = 1800;
    static constexpr int RecoveryHealTargetPercent = 100;

    EncounterFoughtTimes() : EncounterTimes(SaveGameOffsets::EncounterFoughtTimes) {}

    std::uint32_t FoughtAt(int encounter) const { return At(encounter); }
    /// How much health a monster has won back since the fight, in 256ths of a point.
    static int RecoveryDelta(std::uint32_t now, std::uint32_t foughtAt);
};

/// When the player last spotted each encounter, by clicking its monsters from afar.
class EncounterVisitedTimes : public EncounterTimes {
public:
    EncounterVisitedTimes() : EncounterTimes(SaveGameOffsets::EncounterVisitedTimes) {}

    std::uint32_t VisitedAt(int encounter) const { return At(encounter); }
};

/// Which things of visited tiles the party has seen. The map of dungeons shows them.
class EncounterVisitTable {
public:
    static constexpr int BodyOffset = SaveGameOffsets::VisitTable;
    static constexpr int Capacity = SaveGameOffsets::VisitTableEntries;
    static constexpr int FlagBytesPerSlot = SaveGameOffsets::ExploredTileBytes;
    static constexpr int MaxEntityIndex = 8 * FlagBytesPerSlot - 1;
    static constexpr int SaveSize = Capacity * (3 + FlagBytesPerSlot);

    EncounterVisitTable() { Reset(); }

    void Load(std::span<const std::byte> body, int offset = BodyOffset);
    bool Save(std::span<std::byte> body, int offset = BodyOffset) const;
    void Reset();

    bool IsFree(int slot) const;
    int UsedSlots() const; // unused
    /// The slot of a tile, or -1. Only the low byte of each number counts.
    int FindSlot(int zone, int tileX, int tileY) const;
    /// Gives a tile a free slot, or else that of a tile in another zone. -1 when there is neither.
    int ClaimSlot(int zone, int tileX, int tileY);
    /// False when the table has no room for the tile.
    bool MarkSeen(int zone, int tileX, int tileY, int entityIndex);
    bool HasSeen(int zone, int tileX, int tileY, int entityIndex) const;

private:
    static constexpr std::uint8_t FreeMarker = 255;

    /// The layout in saves.
    struct Slots {
        std::array<std::uint8_t, Capacity> zone;
        std::array<std::uint8_t, Capacity> x;
        std::array<std::uint8_t, Capacity> y;
        std::array<std::array<std::uint8_t, FlagBytesPerSlot>, Capacity> seen;
    };

    Slots _slots;
};

} // namespace Quillmere
