#pragma once

#include "engine/base/Records.hpp"

/// Documents that change a record and name only what they change.
namespace Quillmere::OverrideJsonMerge {

/// Lays a document over a record's own. The log tells the author what has no effect. Throws Serialization for what is
/// no object.
Json OntoBaseline(std::string_view document, Json baseline, const TypeInfo& resource);

/// How override documents are read: durations may be numbers, and their unknown members are overlooked.
const JsonReading& Reading();

} // namespace Quillmere::OverrideJsonMerge
