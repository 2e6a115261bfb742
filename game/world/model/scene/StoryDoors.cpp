/*
 * Waits for the frame in which the party becomes free again, then gives the zone's doors the shape
 * that the session holds for their place. Watch must come before the first Update, which uses the
 * session at once. The zone is held weakly, so this doesn't keep it alive.
 */
#include "game/world/model/scene/StoryDoors.hpp"

#include "game/core/session/GameSession.hpp"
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
    // The exchange comes first so that the state is remembered on every frame, whichever test then
    // returns.
    if (std::exchange(_partyWasFree, isFree) || !isFree || !zone)
        return;
    for (const WorldEntity* const thing : zone->Entities->FindAll<WorldEntity>(true)) {
        if (thing->Type() != WorldEntityType::Door)
            continue;
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
        if (const auto shape = DoorVisuals::ShapeAt(*_session, zone->Number, x, y))
            DoorVisuals::Swap(*zone, *thing, *shape == DoorMechanics::OpenShapeId);
    }
}

} // namespace Quillmere
