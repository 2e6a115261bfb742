#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/world/ZoneTable.hpp"

/// What a zone's table says about a model, for developers.
namespace Quillmere::ModelInfoText {

/// `bounds` are those of the model's mesh.
std::string Describe(const ZoneTableEntry& entry, int typeId, const Box& bounds);

/// "UNBOUNDED|0x01"
std::string FlagsToString(int flags);
/// "2P 1sA 3sB 1-": two meshes of polygons, a dot, three pictures, and a mesh that shows nothing.
std::string SummarizeFaceTypes(const LodLevel& lod);

} // namespace Quillmere::ModelInfoText
