#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/world/ZoneTable.hpp"

/// What a zone's table says about a model, for developers.
namespace Quillmere::ModelInfoText {

/// `bounds` are those of the model's mesh.
std::string Describe(const ZoneTableEntry& entry, int typeId, const Box& bounds);

/// "UNBOUNDED|0x01"
std::string FlagsToString(int flags);
/// How many meshes show polygons, dots, pictures and nothing: "2P 1sB 1-".
std::string SummarizeFaceTypes(const LodLevel& lod);

} // namespace Quillmere::ModelInfoText
