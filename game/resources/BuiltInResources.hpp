#pragma once

#include "game/resources/IResourceProvider.hpp"

/// Tables that come with this game, under names like those of old files. No file of such a name takes their place.
namespace Quillmere::BuiltInResources {

/// The record that a name stands for, in any letter case. Null when it isn't built in.
const TypeInfo* RecordOf(std::string_view resourceId);
bool Makes(const TypeInfo& record);
/// Null for a record that is decoded and not built. The provider tells which chapters have files.
std::shared_ptr<void> Build(const TypeInfo& record, std::string_view resourceId, const IResourceProvider&);

} // namespace Quillmere::BuiltInResources
