/*
 * Converts the fixed-size actor and combat records of a saved game. Actors are read from 95 bytes,
 * 80 of which are sixteen groups parsed by ParseAttributeValues. Combat records have 22 bytes and
 * go both ways, so the reader and the writer must list the same fields with the same widths.
 * Pointers are kept as plain numbers and are not followed.
 */
#include "game/resources/saves/ActorRecords.hpp"

#include "engine/base/ByteWriter.hpp"

namespace Quillmere {

SaveGameAttributeValuesData ActorRecordReader::ParseAttributeValues(BinaryReader& reader)
{
    // Five single bytes. The braces guarantee that they are read in this order.
    return {
        .Maximum = reader.U8(),
        .Current = reader.U8(),
        .CurrentEffective = reader.U8(),
        .Experience = reader.U8(),
        .Modifier = reader.U8(),
    };
}

SaveGameActorData ActorRecordReader::ParseActor(BinaryReader& reader)
{
    // A field added, dropped or moved here shifts everything behind it, including the next actor
    // if the records are read in a row.
    return {
        .NamePointer = reader.U16(),
        .KnownSpells1 = reader.I16(),
        .KnownSpells2 = reader.I16(),
        .KnownSpells3 = reader.I16(),
        .Health = ParseAttributeValues(reader),
        .Stamina = ParseAttributeValues(reader),
        .Speed = ParseAttributeValues(reader),
        .Strength = ParseAttributeValues(reader),
        .Defense = ParseAttributeValues(reader),
        .AccuracyCrossbow = ParseAttributeValues(reader),
        .AccuracyMelee = ParseAttributeValues(reader),
        .AccuracyCasting = ParseAttributeValues(reader),
        .Assessment = ParseAttributeValues(reader),
        .Armorcraft = ParseAttributeValues(reader),
        .Weaponcraft = ParseAttributeValues(reader),
        .Barding = ParseAttributeValues(reader),
        .Haggling = ParseAttributeValues(reader),
        .Lockpick = ParseAttributeValues(reader),
        .Scouting = ParseAttributeValues(reader),
        .Stealth = ParseAttributeValues(reader),
        .ActorNumber = reader.U8(),
        .InventoryPointer = reader.U32(),
        .CombatDataPointer = reader.U16(),
    };
}

SaveGameCombatData CombatRecordReader::Read(BinaryReader& reader)
{
    // Most fields are unsigned bytes. The arrow type and the damage timer are signed, so the byte
    // FF gives -1 in them.
    return {
        .TargetActorPointer = reader.U16(),
        .CreatureType = reader.I16(),
        .XOnGrid = reader.U8(),
        .YOnGrid = reader.U8(),
        .TargetXOnGrid = reader.U8(),
        .TargetYOnGrid = reader.U8(),
        .CombatStatus = reader.U8(),
        .AnimEffectType = reader.U8(),
        .ActiveSpellEffectSlot = reader.I16(),
        .UnusedPadding = reader.U8(),
        .AnimDurationTimer = reader.U8(),
        .MonsterSpellAbility = reader.U8(),
        .MeleeAttackType = reader.U8(),
        .RangedAttackType = reader.U8(),
        .MovementAiType = reader.U8(),
        .PreferredArrowType = reader.I8(),
        .LastSpellSymbolFile = reader.U8(),
        .FloatingDamageValue = reader.U8(),
        .FloatingDamageTimer = reader.I8(),
    };
}

void CombatRecordWriter::Write(ByteWriter& writer, const SaveGameCombatData& record)
{
    // Signed fields go through the unsigned calls, since the bits are the same: an arrow type of
    // -1 is the byte FF, which the reader's I8 turns back into -1. The padding is written from the
    // record and not as 0, so a record that is read and written again keeps it.
    writer.U16(record.TargetActorPointer)
        .U16(record.CreatureType)
        .U8(record.XOnGrid)
        .U8(record.YOnGrid)
        .U8(record.TargetXOnGrid)
        .U8(record.TargetYOnGrid)
        .U8(record.CombatStatus)
        .U8(record.AnimEffectType)
        .U16(record.ActiveSpellEffectSlot)
        .U8(record.UnusedPadding)
        .U8(record.AnimDurationTimer)
        .U8(record.MonsterSpellAbility)
        .U8(record.MeleeAttackType)
        .U8(record.RangedAttackType)
        .U8(record.MovementAiType)
        .U8(record.PreferredArrowType)
        .U8(record.LastSpellSymbolFile)
        .U8(record.FloatingDamageValue)
        .U8(record.FloatingDamageTimer);
}

Data CombatRecordWriter::ToBytes(const SaveGameCombatData& record)
{
    // A fresh writer for each call, so the result holds this one record and nothing else. Write
    // suits callers that put several into one writer.
    ByteWriter writer;
    Write(writer, record);
    return writer.Take();
}

} // namespace Quillmere
