#pragma once

#include "engine/base/Records.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

struct RecordType {
    const TypeInfo& Record;
    ResourceType Type;
    std::string_view Files; // patterns of its files: "REQ_*.DAT SPELL.DAT"

    /// Decodes a file. The stream holds nothing else.
    std::shared_ptr<void> (*Extract)(std::string_view id, Stream& resourceStream);
    /// Creates an empty record, to be filled from a JSON document.
    std::shared_ptr<void> (*Make)(std::string_view id);
};

/// The table of all decoders. Its rows are in the Records.cpp of each folder.
namespace ExtractorFactory {

std::span<const RecordType> RecordTypes();

/// Throws InvalidOperation for a type without a decoder.
const RecordType& GetExtractor(const TypeInfo& record);
/// Finds a row by the name of the record's class. Null when there is none.
const RecordType* FindByName(std::string_view recordName);
/// Null when no decoder is known for files of this name.
const RecordType* FindByFile(std::string_view fileName);

} // namespace ExtractorFactory

} // namespace Quillmere
