/*
 * Shows containers that lie on the ground as entities of the current zone. EnterZone comes first:
 * it keeps a weak hold on the zone, makes a group object for the entities and hands the session's
 * containers on, dropped bags by way of Spawn and other loot straight to Show. Show makes or moves
 * an entity and records it in _spawned under the container's address, where Despawn finds it
 * again. Once the zone is gone, Spawn and Show do nothing.
 */
#include "game/world/play/GroundBagService.hpp"

#include "engine/scene/Scene.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/GroundContainerPool.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldModelLoader.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

void GroundBagService::EnterZone(const std::shared_ptr<ZoneScene>& zone)
{
    _zone = zone;
    // Forgets the handles without destroying their objects, so that containers are made anew in
    // this zone instead of being moved.
    _spawned.clear();
    _group = &zone->Root->In().Create("DroppedBags", zone->Entities.Get());
    const int bagModel = GroundContainerPool::BagWorldItemIdFor(zone->Underground());
    if (!zone->Models->EntryOf(bagModel))
        _logger.LogWarning("Zone {Zone} has no TBL entry {TypeId} (bag): discarded items will be invisible.",
                           zone->Number, bagModel);
    for (const auto& bag : _session->Containers.GroundBagsInZone(zone->Number))
        Spawn(bag);
    for (const auto& loot : _session->Containers.SelfSpawnedLootInZone(zone->Number)) {
        if (loot->WorldItemId == 0) // it belongs to a thing that stands there anyway
            continue;
        if (!zone->Models->EntryOf(loot->WorldItemId))
            _logger.LogWarning("Zone {Zone} has no TBL entry {TypeId} for self-spawned loot at ({X}, {Y}).",
                               zone->Number, loot->WorldItemId, loot->X, loot->Y);
        Show(*loot, loot->WorldItemId, "SelfSpawn");
    }
}

void GroundBagService::Spawn(const std::shared_ptr<RuntimeContainer>& bag)
{
    const auto zone = _zone.lock();
    if (!zone || !bag)
        return;
    const int worldItem = GroundContainerPool::BagWorldItemIdFor(zone->Underground());
    // Only a container of type Bag takes on the zone's bag id, and it is marked dirty only if the
    // id differs. Other types keep their own id, yet are shown with the bag model too.
    if (bag->ContainerType == SaveGameContainerType::Bag && bag->WorldItemId != worldItem) {
        bag->WorldItemId = static_cast<std::int16_t>(worldItem);
        bag->HeaderDirty = true;
    }
    Show(*bag, worldItem, "DroppedBag");
}

void GroundBagService::Show(const RuntimeContainer& container, int worldItem, std::string_view name)
{
    const auto zone = _zone.lock();
    if (!zone || container.Zone != zone->Number)
        return;
    const Vec3 place = zone->GroundAt(container.X, container.Y);
    // The lookup adds an empty handle for an unknown container. If no entity can be made below,
    // that handle stays, and a later call tries again.
    if (const Handle<SceneObject> shown = _spawned[&container]) {
        shown->SetPosition(place); // the bag may have been moved
        return;
    }
    const auto entry = zone->Models->EntryOf(worldItem);
    if (!entry)
        return;
    const auto thing = zone->Add({.Entry = entry, .TypeId = worldItem, .Position = place}, _group);
    if (!thing) {
        _logger.LogWarning("{Prefix} entity at ({X}, {Y}) in zone {Zone} was not renderable.", name, container.X,
                           container.Y, container.Zone);
        return;
    }
    thing->Object().name = fmt::format("{}_{}_{}", name, container.X, container.Y);
    _spawned[&container] = &thing->Object();
}

void GroundBagService::Despawn(const RuntimeContainer& bag)
{
    const auto found = _spawned.find(&bag);
    if (found == _spawned.end())
        return;
    // Show may have left an empty handle, with nothing to destroy.
    if (found->second)
        found->second->In().Destroy(found->second.Get());
    _spawned.erase(found);
}

} // namespace Quillmere
