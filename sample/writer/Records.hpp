#pragma once

#include "engine/base/Records.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// Sets a field of a record by its name: the line `lock Difficulty 50` sets `Difficulty` of the record for locks. More
/// values on a line are more names and values. Errors name the line.
template <class Record>
void SetFields(Record& record, const Field& line)
{
    for (std::size_t i = 0; i < line.words.size(); i += 2) {
        Json document = Json::Object();
        document.Set(line.Word(i), line.Number(i + 1));
        try {
            ReadInto(record, document, {.refuseUnknownMembers = true});
        } catch (const Errors::Serialization& error) {
            throw Errors::InvalidData(fmt::format("{}: {}", line.place, error.what()));
        }
    }
}

} // namespace Quillmere::Sample
