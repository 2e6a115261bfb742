#pragma once

#include "engine/assets/Asset.hpp"

namespace Quillmere {

class IResourceProvider;

/// Prepares records for use when they have just been read from an old file or from a mod.
namespace RuntimeRecords {

/// Puts in the texts and letters of the current language, names the pictures of a zone's models, and turns the tags in
/// dialogues into the running game's control characters.
void Complete(const Asset& record, std::string_view id, const IResourceProvider& files);
/// Prepares a record that a mod has changed. The mod's own texts aren't translated.
void CompleteDocument(const Asset& record, std::string_view id, const IResourceProvider& files);

} // namespace RuntimeRecords

} // namespace Quillmere
