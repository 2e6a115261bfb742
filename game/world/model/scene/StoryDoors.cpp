#include "game/world/model/scene/StoryDoors.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/DoorMechanics.hpp"
#include "game/world/model/scene/DoorVisuals.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

void StoryDoors::Update()
{
    const bool isFree = _session->PartyIsFree(); // neither in a dialogue, nor busy with a door itself
    const auto zone = _zone.lock();
    if (!std::exchange(_partyWasFree, isFree) && isFree && zone)
        Show(_session, zone);
}

void StoryDoors::Show(std::shared_ptr<GameSession> session, std::shared_ptr<ZoneScene> zone)
{
    std::vector<Handle<WorldEntity>> doors;
    for (WorldEntity* const thing : zone->Entities->FindAll<WorldEntity>(true)) {
        if (thing->Type() == WorldEntityType::Door)
            doors.push_back(thing);
    }
    for (const Handle<WorldEntity>& door : doors) {
        if (!door)
            continue;
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(door->Object().World().place);
        if (const auto shape = DoorVisuals::ShapeAt(*session, zone->Number, x, y))
            DoorVisuals::Swap(zone, door, *shape == DoorMechanics::OpenShapeId);
    }
}

} // namespace Quillmere
