/*
 * Keeps a zone's objects in branches under one root and destroys that root at the end. SetLevel
 * flattens the terrain and moves what stands on it, and GroundAt answers for the state that is on.
 * Hills and levels of detail are read from Collision, which must be set before they are asked for.
 */
#include "game/world/model/scene/ZoneScene.hpp"

#include "engine/scene/Scene.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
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

Vec3 ZoneScene::GroundAt(std::int64_t x, std::int64_t y) const
{
    const auto across = static_cast<int>(x), ahead = static_cast<int>(y);
    return OrvCoordinateConverter::ConvertPosition(across, ahead, _isLevel ? 0 : Collision->HeightAt(across, ahead));
}

void ZoneScene::SetLevel(bool isLevel)
{
    constexpr float levelled = 0.0001f; // not 0: where slopes overlap, the upper one is still seen
    // Needed for more than speed: levelling twice would subtract the hills twice.
    if (_isLevel == isLevel)
        return;
    _isLevel = false; // so that GroundAt tells how high the hills are
    for (const WorldEntity* const thing : Entities->FindAll<WorldEntity>(true)) {
        const Vec3 place = thing->Object().World().place;
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
        const float height = GroundAt(x, y).y;
        // A thing at height 12 on a hill of 10 goes to 2, and back to 12 later. What hangs above
        // the ground thus keeps its distance from it.
        thing->Object().SetWorldPosition(place + Vec3{0, isLevel ? -height : height, 0});
    }
    Terrain->SetScale({1, isLevel ? levelled : 1, 1});
    _isLevel = isLevel;
}

void ZoneScene::ShowDetail(DetailLevel level) const
{
    for (const Handle<WorldEntity>& thing : Land) {
        // A handle is empty once its thing is gone.
        if (thing)
            thing->Object().SetActive(Collision->IsThere(thing->Type(), level));
    }
}

Handle<WorldEntity> ZoneScene::Add(const WorldEntityBuilder::Placed& placed, const Handle<SceneObject>& parent) const
{
    return WorldEntityBuilder::Build(placed, {parent, parent}, Context, Models);
}

} // namespace Quillmere
