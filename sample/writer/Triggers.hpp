/*
 * Declares the writers of triggers and definitions, and holds the template that frames any family
 * of definitions with a count and status bytes.
 */
#pragma once

#include "engine/base/ByteWriter.hpp"
#include "game/records/world/DefFamily.hpp"

namespace Quillmere::Sample {

/// Conditions and effects must be such as old triggers can hold: one key each.
Data EncodeTileEvents(const TileEventTile&);

// Each appends a payload without its status byte. A new kind of entry needs an overload here
// before EncodeDefinitions can take it.
void WriteEntry(ByteWriter&, const DefBkgrEntry&);
void WriteEntry(ByteWriter&, const DefBlocEntry&);
void WriteEntry(ByteWriter&, const DefCombEntry&);
void WriteEntry(ByteWriter&, const DefDialEntry&);
void WriteEntry(ByteWriter&, const DefDisaEntry&);
void WriteEntry(ByteWriter&, const DefTrapEntry&);
void WriteEntry(ByteWriter&, const DefZoneEntry&);

template <class Entry>
Data EncodeDefinitions(const DefFamilyFile<Entry>& file)
{
    ByteWriter to;
    // An empty family is just these four bytes of zero.
    to.U32(static_cast<std::int64_t>(file.Records.size()));
    for (const DefRecord<Entry>& record : file.Records) {
        to.U8(record.Status);
        WriteEntry(to, record.Payload);
    }
    return to.Take();
}

} // namespace Quillmere::Sample
