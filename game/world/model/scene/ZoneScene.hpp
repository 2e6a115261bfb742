#pragma once

#include "game/records/world/ZoneFiles.hpp"
#include "game/world/model/scene/TileResidency.hpp"
#include "game/world/model/scene/WorldEntityBuilder.hpp"

namespace Quillmere {

class DungeonAutomapView;
class ProximityWorld;
class Scene;
class ZoneEnvironment;
enum class DetailLevel;

/// All that was built for a zone. Destroying this removes it from the scene.
class ZoneScene final {
public:
    ZoneScene(Scene& scene, int zone);
    ZoneScene(const ZoneScene&) = delete;
    ZoneScene& operator=(const ZoneScene&) = delete;
    ~ZoneScene();

    const int Number;
    const Handle<SceneObject> Root;
    const Handle<SceneObject> Terrain, Entities, Sky;
    const Handle<ZoneEnvironment> Environment;

    std::shared_ptr<const ZoneDefinition> Definition; // null: the zone has none
    std::vector<std::string> Tiles;                   // "T010511", row by row
    std::shared_ptr<WorldEntityRenderContext> Context;
    std::shared_ptr<WorldModelLoader> Models;
    std::shared_ptr<ProximityWorld> Collision;
    std::vector<Handle<WorldEntity>> Land; // all things that the zone's files place
    TileResidency Residency;
    Handle<DungeonAutomapView> Automap; // underground only

    bool Underground() const { return Definition && Definition->IsUnderground(); }

    /// The ground at a place in world units. Whatever the game itself puts into the land stands there.
    Vec3 GroundAt(std::int64_t x, std::int64_t y) const;
    /// Makes all ground level, at height 0, and lowers what stands on it; or brings the hills back. A fight's board is
    /// level, too.
    void SetLevel(bool isLevel);

    /// Shows those things of `Land` that belong to a level of detail, and hides the others.
    void ShowDetail(DetailLevel level) const;
    /// Builds a thing that the zone's files don't place, as a child of `parent`.
    Handle<WorldEntity> Add(const WorldEntityBuilder::Placed& placed, const Handle<SceneObject>& parent) const;

private:
    bool _isLevel = false;
};

} // namespace Quillmere
