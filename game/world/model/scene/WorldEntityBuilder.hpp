#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/scene/Handle.hpp"

namespace Quillmere {
class SceneObject;
class WorldEntity;
class WorldEntityRenderContext;
class WorldModelLoader;
struct TableDatInfo;
struct ZoneTableEntry;
} // namespace Quillmere

/// Makes a thing of the land: ground, a picture that turns to the viewer, or a model.
namespace Quillmere::WorldEntityBuilder {

enum class WorldEntityKind { None, Terrain, Sprite, PolygonEntity };
WorldEntityKind Classify(const TableDatInfo& model);

struct Placed {
    std::shared_ptr<const ZoneTableEntry> Entry;
    int TypeId = 0;
    Vec3 Position; // scene units, relative to the parent
    Quaternion Rotation;
    int RotationZ = 0; // about the upright axis, as in the zone's file: 65536 is a full turn
};
struct Parents {
    Handle<SceneObject> Terrain, Entities;
};

/// Returns null when there is nothing to draw.
Handle<WorldEntity> Build(const Placed& placed, const Parents& parents,
                          const std::shared_ptr<WorldEntityRenderContext>& context,
                          const std::shared_ptr<WorldModelLoader>& models);

} // namespace Quillmere::WorldEntityBuilder
