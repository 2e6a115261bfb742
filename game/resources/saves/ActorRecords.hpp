#pragma once

#include "engine/base/BinaryReader.hpp"
#include "game/records/saves/SaveGameActorData.hpp"

namespace Quillmere {

class ByteWriter;

namespace ActorRecordReader {
SaveGameActorData ParseActor(BinaryReader& reader);
SaveGameAttributeValuesData ParseAttributeValues(BinaryReader& reader);
} // namespace ActorRecordReader

namespace CombatRecordReader {
SaveGameCombatData Read(BinaryReader& reader);
} // namespace CombatRecordReader

/// Writes a record in the old format. An unchanged record gives the bytes that it was read from.
namespace CombatRecordWriter {
void Write(ByteWriter& writer, const SaveGameCombatData& record);
Data ToBytes(const SaveGameCombatData& record);
} // namespace CombatRecordWriter

} // namespace Quillmere
