/*
 * Reads the family of definition files, which share one frame: a 32-bit count, then entries of
 * equal size, each a status byte and a payload. The template Extract handles that frame, and the
 * entry type selects the ReadPayload overload and supplies file name and payload size through its
 * Kind. Entries are not realigned after reading, so an overload that consumes more or less than
 * Kind.Size bytes spoils each entry after the first. OfDefinitions makes one row for each type in
 * DefEntries, so a new type needs a place there and an overload here.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/Records.hpp"
#include "game/resources/state/GlobalRef.hpp"

namespace Quillmere {

namespace {

LandingPosition ReadLanding(BinaryReader& reader)
{
    // Takes 10 bytes, with the reads in the order of the braces.
    return {.FineX = reader.I32(), .FineY = reader.I32(), .RotationZ = reader.U16()};
}

EnemySlot ReadEnemySlot(BinaryReader& reader)
{
    EnemySlot slot;
    slot.CreatureNumber = reader.U16();
    slot.CreatureKey = ContentKey::ForBase("mnames", slot.CreatureNumber);
    slot.MovementPattern = reader.U16();
    slot.PrimarySpawnX = reader.I32();
    slot.PrimarySpawnY = reader.I32();
    slot.PrimaryRotationZ = reader.I16();
    // The alternative X values all come before the Y values, so the two cannot be read in pairs.
    for (std::int32_t& x : slot.AltSpawnX)
        x = reader.I32();
    for (std::int32_t& y : slot.AltSpawnY)
        y = reader.I32();
    slot.AuthoringWord = reader.U16();
    return slot;
}

EncounterActorSetup ReadEnemySetup(BinaryReader& reader)
{
    EncounterActorSetup setup;
    setup.SlotCount = reader.U8();
    // Reads the whole array and not just SlotCount slots, because entries have a fixed size.
    // Stopping early would misplace the trailer and what follows it.
    for (EnemySlot& slot : setup.Slots)
        slot = ReadEnemySlot(reader);
    setup.Trailer = reader.U16();
    return setup;
}

bool ReadAvoidable(BinaryReader& reader)
{
    // Only the lowest bit counts, so 3 is avoidable and 2 is not, but both bytes are consumed.
    return (reader.U16() & 1) != 0;
}

std::string EncounterKeyOf(std::uint32_t number)
{
    return ContentKey::ForBase("traps", static_cast<int>(number));
}

void ReadPayload(BinaryReader& reader, DefBkgrEntry& entry)
{
    // These reads add up to 21 bytes, which Kind.Size must match. Fields without a known use are
    // read as well, to keep the later ones in place.
    entry.Gap0 = reader.U16();
    entry.GdsSceneNumber = reader.U16();
    entry.Gap4 = reader.U16();
    entry.DialogId = reader.U32();
    entry.GapA = reader.U32();
    entry.ApproachTileOffset = reader.U16();
    entry.ApproachHeading = reader.U16();
    entry.DoApproachWalk = reader.U8();
    entry.Field13 = reader.U8();
    entry.Field14 = reader.U8();
}

void ReadPayload(BinaryReader& reader, DefBlocEntry& entry)
{
    // Assigning a whole entry also resets the fields that are not named. The reads take 8 bytes.
    entry = {.Gap0 = reader.U16(), .DialogId = reader.U32(), .Gap6 = reader.U8(), .Field7 = reader.U8()};
}

void ReadPayload(BinaryReader& reader, DefDialEntry& entry)
{
    entry = {
        .Field0 = reader.U8(),
        .Field1 = reader.U8(),
        .DialogId = reader.U32(),
        .Field6 = reader.U8(),
        .Pad7 = reader.U8(),
    };
}

void ReadPayload(BinaryReader& reader, DefDisaEntry& entry)
{
    entry.Field0 = reader.U8();
    entry.Field1 = reader.U8();
    entry.Chance = reader.U8();
    entry.GlobalKey = reader.U16();
    entry.Field5 = reader.U8();
    entry.Field6 = reader.U8();
    // Firing clears the flag. With a key of 0 there is no effect, and OnFire is null.
    entry.OnFire = DefEffect::ForKey(entry.GlobalKey, false);
}

void ReadPayload(BinaryReader& reader, DefEnabEntry& entry)
{
    // The layout is that of DefDisaEntry. The cast selects its overload; without it this function
    // would call itself without end.
    ReadPayload(reader, static_cast<DefDisaEntry&>(entry));
    // Must come after the shared read, which has just set OnFire to clear the flag.
    entry.OnFire = DefEffect::ForKey(entry.GlobalKey, true);
}

void ReadPayload(BinaryReader& reader, DefCombEntry& entry)
{
    entry.Field0 = reader.U16();
    entry.EncounterNumber = reader.U32();
    entry.EncounterKey = EncounterKeyOf(entry.EncounterNumber);
    entry.DialogId1 = reader.U32();
    entry.DialogId2 = reader.U32();
    entry.GapE = reader.U8();
    entry.GlobalKey = reader.U16();
    entry.Gap11 = reader.U8();
    // The four landings are stored in the order of the direction bits 1, 2, 4 and 8 in their
    // names.
    entry.LandingDir1 = ReadLanding(reader);
    entry.LandingDir2 = ReadLanding(reader);
    entry.LandingDir4 = ReadLanding(reader);
    entry.LandingDir8 = ReadLanding(reader);
    entry.EnemySetup = ReadEnemySetup(reader);
    entry.Avoidable = ReadAvoidable(reader);
}

void ReadPayload(BinaryReader& reader, DefTrapEntry& entry)
{
    entry.Gap0 = reader.U16();
    entry.EncounterNumber = reader.U32();
    entry.EncounterKey = EncounterKeyOf(entry.EncounterNumber);
    entry.DialogId1 = reader.U32();
    entry.DialogId2 = reader.U32();
    // Four bytes here, where DefCombEntry has a gap, a global key and another gap, so the landings
    // start at the same offset in both.
    entry.GapE = reader.U32();
    entry.LandingDir1 = ReadLanding(reader);
    entry.LandingDir2 = ReadLanding(reader);
    entry.LandingDir4 = ReadLanding(reader);
    entry.LandingDir8 = ReadLanding(reader);
    // A fifth landing, which DefCombEntry lacks, moves the enemy setup 10 bytes further back.
    entry.LandingPrimary = ReadLanding(reader);
    entry.EnemySetup = ReadEnemySetup(reader);
    entry.Avoidable = ReadAvoidable(reader);
}

void ReadPayload(BinaryReader& reader, DefZoneEntry& entry)
{
    entry = {
        .Gap0 = reader.U16(),
        .Location = ReadLocation(reader),
        .DialogId1 = reader.U32(),
        .DialogId2 = reader.U32(),
        .Gap11 = reader.U8(),
        .Field12 = reader.U8(),
    };
}

/// "DEF_COMB.DAT" gives "def_comb", and "OTHER.DAT" gives "def_other".
std::string CatalogueOf(std::string_view id)
{
    constexpr std::string_view prefix = "def_";
    const std::string stem = Lower(Path(id).stem().string());
    return stem.starts_with(prefix) ? stem : fmt::format("{}{}", prefix, stem);
}

/// Reads the whole entries that are there, whatever the file's count says: triggers find them by their place.
template <class Entry>
DefFamilyFile<Entry> Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    // The size includes the status byte, and the body leaves out the 4 bytes of the count. In 64
    // bits the product of a 32-bit count and the size cannot overflow for sizes this small.
    const std::int64_t count = reader.U32(), size = 1 + Entry::Kind.Size, body = resourceStream.Length() - 4;
    if (body != count * size)
        LeaveOut(id, "a count that fits", fmt::format("{} entries take {} bytes, not {}.", count, count * size, body));

    DefFamilyFile<Entry> file{.Id = std::string(id)};
    // The length decides, not the count. With entries of 9 bytes, a body of 40 gives 4 records and
    // leaves the last 4 bytes unread.
    file.Records.resize(static_cast<std::size_t>(body / size));
    const std::string catalogue = CatalogueOf(id);
    for (int i = 0; auto& record : file.Records) {
        // The key is made from the place in the file, so leaving out or sorting records would
        // change the keys of others.
        record.Key = ContentKey::ForBase(catalogue, i++);
        record.Status = reader.U8();
        ReadPayload(reader, record.Payload);
    }
    return file;
}

} // namespace

std::vector<RecordType> Records::OfDefinitions()
{
    // The entries passed in serve only for their types, which the pack unfolds into one row each,
    // in the order of DefEntries.
    const auto rows = []<class... Entry>(const Entry&...) {
        return std::vector{Row<Extract<Entry>>(Entry::Kind.File)...};
    };
    return std::apply(rows, DefEntries());
}

} // namespace Quillmere
