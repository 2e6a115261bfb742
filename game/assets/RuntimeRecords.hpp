#pragma once

#include "engine/assets/Asset.hpp"

namespace Quillmere {

class IResourceProvider;

/// What records lack when they have just been read, be it from an old file or from a document of a mod.
namespace RuntimeRecords {

/// Names the pictures of a zone's models and the letters of a font, and turns the emphasis of dialogues into what the
/// running game knows. Other records are complete.
void Complete(const Asset& record, std::string_view id, const IResourceProvider& files);

} // namespace RuntimeRecords

} // namespace Quillmere
