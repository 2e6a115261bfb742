#include "game/world/model/scene/ZoneScene.hpp"

#include "engine/scene/Scene.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/DungeonAutomapView.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"

namespace Quillmere {

ZoneScene::ZoneScene(Scene& scene, int zone)
    : Number(zone), Root(&scene.Create(fmt::format("Zone_Z{:02}", zone))),
      Terrain(&scene.Create("Terrain", Root.Get())), Entities(&scene.Create("Entities", Root.Get())),
      Sky(&scene.Create("Sky", Root.Get())), Environment(&Root->Add<ZoneEnvironment>())
{
}

ZoneScene::~ZoneScene()
{
    if (Root)
        Root->In().Destroy(Root.Get());
}

void ZoneScene::ShowDetail(DetailLevel level) const
{
    for (const Handle<WorldEntity>& thing : Land) {
        if (thing)
            thing->Object().SetActive(Collision->IsThere(thing->Type(), level));
    }
}

Task<Handle<WorldEntity>> ZoneScene::Add(WorldEntityBuilder::Placed placed, Handle<SceneObject> parent) const
{
    return WorldEntityBuilder::Build(std::move(placed), {parent, parent}, Context, Models);
}

} // namespace Quillmere
