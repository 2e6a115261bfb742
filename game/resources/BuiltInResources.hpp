#pragma once

#include "game/resources/IResourceProvider.hpp"

/// Tables that this game brings along, under names like those of old files. Files with these names are ignored.
namespace Quillmere::BuiltInResources {

/// The type of the built-in record with this name, ignoring case. Null when there is none.
const TypeInfo* RecordOf(std::string_view resourceId);
bool Makes(const TypeInfo& record);
/// Null for a record that has to be read from a file.
std::shared_ptr<void> Build(const TypeInfo& record, std::string_view resourceId, const IResourceProvider&);

} // namespace Quillmere::BuiltInResources
