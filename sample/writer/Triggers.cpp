/*
 * Turns a tile's event triggers, and the payloads of the definitions they number, into bytes
 * appended field by field through a ByteWriter. EncodeTileEvents writes the chapters one after
 * another, each filled up to the same size, and brings conditions and effects down to plain flag
 * numbers. The WriteEntry overloads write a payload alone; EncodeDefinitions in the header picks
 * one by type and puts the record's status before it. The order of the calls is the layout, so
 * moving one moves every field behind it.
 */
#include "sample/writer/Triggers.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"

namespace Quillmere::Sample {

namespace {

// In bytes: a count of 2 and 19 for each trigger, so ten triggers fill a chapter exactly (2 + 10 *
// 19) and are the most it can hold.
constexpr std::size_t ChapterSize = 192;

int FlagOf(const ConditionPtr& condition)
{
    // No condition is written as flag 0, so 0 cannot also serve as the number of a real flag.
    if (!condition)
        return 0;
    const auto* const flag = dynamic_cast<const FlagCondition*>(condition.get());
    if (!flag)
        throw Errors::InvalidData("A trigger of the made-up game asks only for flags.");
    return flag->Flag;
}

int FlagOf(const EffectPtr& effect)
{
    // A cast of a null pointer gives null, so a trigger without an effect needs no check of its
    // own and gets 0.
    const auto* const flag = dynamic_cast<const SetFlagEffect*>(effect.get());
    return flag ? flag->Flag : 0;
}

void Write(ByteWriter& to, const LandingPosition& place)
{
    to.U32(place.FineX).U32(place.FineY).U16(place.RotationZ);
}

void Write(ByteWriter& to, const EncounterActorSetup& setup)
{
    // The count comes from its own field, while the loop writes every slot in the list, whatever
    // that count says.
    to.U8(setup.SlotCount);
    for (const EnemySlot& enemy : setup.Slots) {
        to.U16(enemy.CreatureNumber).U16(enemy.MovementPattern);
        to.U32(enemy.PrimarySpawnX).U32(enemy.PrimarySpawnY).U16(enemy.PrimaryRotationZ);
        for (const std::int32_t x : enemy.AltSpawnX)
            to.U32(x);
        for (const std::int32_t y : enemy.AltSpawnY)
            to.U32(y);
        to.U16(enemy.AuthoringWord);
    }
    to.U16(setup.Trailer);
}

} // namespace

void WriteEntry(ByteWriter& to, const DefBkgrEntry& entry)
{
    to.U16(entry.Gap0).U16(entry.GdsSceneNumber).U16(entry.Gap4).U32(entry.DialogId).U32(entry.GapA);
    to.U16(entry.ApproachTileOffset).U16(entry.ApproachHeading).U8(entry.DoApproachWalk);
    to.U8(entry.Field13).U8(entry.Field14);
}

void WriteEntry(ByteWriter& to, const DefBlocEntry& entry)
{
    to.U16(entry.Gap0).U32(entry.DialogId).U8(entry.Gap6).U8(entry.Field7);
}

void WriteEntry(ByteWriter& to, const DefDialEntry& entry)
{
    to.U8(entry.Field0).U8(entry.Field1).U32(entry.DialogId).U8(entry.Field6).U8(entry.Pad7);
}

void WriteEntry(ByteWriter& to, const DefDisaEntry& entry)
{
    to.U8(entry.Field0).U8(entry.Field1).U8(entry.Chance).U16(entry.GlobalKey).U8(entry.Field5).U8(entry.Field6);
}

void WriteEntry(ByteWriter& to, const DefCombEntry& entry)
{
    to.U16(entry.Field0).U32(entry.EncounterNumber).U32(entry.DialogId1).U32(entry.DialogId2);
    to.U8(entry.GapE).U16(entry.GlobalKey).U8(entry.Gap11);
    for (const auto* landing : {&entry.LandingDir1, &entry.LandingDir2, &entry.LandingDir4, &entry.LandingDir8})
        Write(to, *landing);
    Write(to, entry.EnemySetup);
    to.U16(entry.Avoidable);
}

void WriteEntry(ByteWriter& to, const DefTrapEntry& entry)
{
    to.U16(entry.Gap0).U32(entry.EncounterNumber).U32(entry.DialogId1).U32(entry.DialogId2).U32(entry.GapE);
    // A trap has a fifth landing place, the primary one, which a combat entry lacks. Each place
    // takes 10 bytes.
    for (const auto* landing :
         {&entry.LandingDir1, &entry.LandingDir2, &entry.LandingDir4, &entry.LandingDir8, &entry.LandingPrimary})
        Write(to, *landing);
    Write(to, entry.EnemySetup);
    to.U16(entry.Avoidable);
}

void WriteEntry(ByteWriter& to, const DefZoneEntry& entry)
{
    const Location& place = entry.Location;
    to.U16(entry.Gap0);
    to.U8(place.ZoneNumber).U8(place.X).U8(place.Y).U8(place.XOffset).U8(place.YOffset).U16(place.ZRotation);
    to.U32(entry.DialogId1).U32(entry.DialogId2).U8(entry.Gap11).U8(entry.Field12);
}

Data EncodeTileEvents(const TileEventTile& tile)
{
    ByteWriter to;
    for (const TileEventChapter& chapter : tile.Chapters) {
        const std::size_t start = to.Size();
        to.U16(static_cast<int>(chapter.Triggers.size()));
        for (const TileEventTrigger& trigger : chapter.Triggers) {
            to.U16(static_cast<int>(trigger.Type));
            to.U8(trigger.StartX).U8(trigger.EndY).U8(trigger.EndX).U8(trigger.StartY);
            to.U32(trigger.EntryNumber).U8(trigger.FireOnce);
            to.U16(FlagOf(trigger.Requires)).U16(FlagOf(trigger.Forbids)).U16(FlagOf(trigger.OnFire));
            to.U16(trigger.Repeatable);
        }
        // Zeros fill the chapter, so that the next one starts at a multiple of 192. With two
        // triggers, 40 bytes are used and 152 zeros follow.
        to.Zeros(ChapterSize - (to.Size() - start));
    }
    return to.Take();
}

} // namespace Quillmere::Sample
