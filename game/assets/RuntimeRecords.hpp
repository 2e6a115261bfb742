#pragma once

#include "engine/assets/Asset.hpp"

namespace Quillmere {

class IResourceProvider;

/// What records lack when they have just been read, be it from an old file or from a document of a mod.
namespace RuntimeRecords {

/// Puts in the texts and letters of the current language, names the pictures of a zone's models, and turns the emphasis
/// of dialogues into what the running game knows.
void Complete(const Asset& record, std::string_view id, const IResourceProvider& files);
/// Completes a record that a document has changed. Words that aren't those of the old file stay, since a language
/// translates the old ones.
void CompleteDocument(const Asset& record, std::string_view id, const IResourceProvider& files);

} // namespace RuntimeRecords

} // namespace Quillmere
