#pragma once

#include "engine/base/Records.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

/// A kind of record that old files are decoded into.
struct RecordType {
    const TypeInfo& Record; // its name in the code, its printed form and its document
    ResourceType Type;
    std::string_view Files; // patterns of the files that hold it: "REQ_*.DAT SPELL.DAT"

    /// Decodes a file. The stream stands at its start and ends where the file does.
    std::shared_ptr<void> (*Extract)(std::string_view id, Stream& resourceStream);
    /// Makes an empty record, to read a document into.
    std::shared_ptr<void> (*Make)(std::string_view id);
};

/// The table of all decoders. Loading, the developers' program and the fuzzing share it, so a row is all that a new
/// decoder needs to appear everywhere.
namespace ExtractorFactory {

std::span<const RecordType> RecordTypes();

/// Throws InvalidOperation for a type without a decoder.
const RecordType& GetExtractor(const TypeInfo& record);
/// Finds a row by the record's name in the code. Null when there is none.
const RecordType* FindByName(std::string_view recordName);
/// Finds a row by the name of a file. Null when nothing is known to decode it.
const RecordType* FindByFile(std::string_view fileName);

} // namespace ExtractorFactory

} // namespace Quillmere
