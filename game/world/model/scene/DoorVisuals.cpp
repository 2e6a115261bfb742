/*
 * Keeps a door's model in step with the story and with its swing. ShapeAt reads the state from a
 * story value, SwingAsync only plays frames of the present model, and Swap only exchanges the
 * model, so neither of these two does the other's work. A door built by Swap goes through
 * ShowAtRest, which picks the frame that fits its shape.
 */
#include "game/world/model/scene/DoorVisuals.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/log/Logger.hpp"
#include "game/records/FixedObjectAccess.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/DoorMechanics.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldMeshFrames.hpp"
#include "game/world/model/scene/WorldModelLoader.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

std::optional<int> DoorVisuals::ShapeAt(GameSession& session, int zone, int x, int y)
{
    const auto variant = FixedObjectAccess::DoorVariant(session.FixedRecordAt(zone, x, y));
    if (!variant)
        return {};
    // A value that was never set counts as 0, so the door is shut; only 1 opens it.
    return DoorMechanics::ShapeFor(session.Story.GetGlobalValue(DoorMechanics::OpenFlagBase + *variant).value_or(0) ==
                                   1);
}

void DoorVisuals::ShowAtRest(WorldEntity& door)
{
    if (auto* const frames = door.Object().Find<WorldMeshFrames>())
        frames->SetFrame(door.TypeId == DoorMechanics::OpenShapeId ? -1 : 0);
}

Task<> DoorVisuals::SwingAsync(Handle<WorldEntity> door, bool opens)
{
    const Handle<WorldMeshFrames> frames = door ? door->Object().Find<WorldMeshFrames>() : nullptr;
    // The handle is tested before each step, as the door may vanish while the task waits. Closing
    // counts down from -1, the frame in which ShowAtRest leaves an open door.
    for (int step = 0; frames && step < frames->FrameCount(); step++) {
        frames->SetFrame(opens ? step : -1 - step);
        co_await NextUpdate();
    }
}

void DoorVisuals::Swap(const ZoneScene& zone, const WorldEntity& door, bool opens)
{
    const int shape = DoorMechanics::ShapeFor(opens);
    if (door.TypeId == shape)
        return;
    const auto entry = zone.Models->EntryOf(shape);
    if (!entry) {
        Logger("DoorVisuals").LogWarning("Zone table has no entry {Shape}: a door cannot change shape.", shape);
        return;
    }
    // The new door is built before the old one goes, so a failure leaves the doorway as it was.
    SceneObject& old = door.Object();
    const auto built = zone.Add({.Entry = entry,
                                 .TypeId = shape,
                                 .Position = old.Position(),
                                 .Rotation = old.Rotation(),
                                 .RotationZ = door.RotationZ},
                                old.Parent());
    if (!built)
        return;
    const Vec3 place = old.World().place;
    const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
    // The ground changes only once the new model exists, so that what is seen and what can be
    // walked on agree.
    zone.Collision->SetEntryAt(x, y, static_cast<std::uint16_t>(door.RotationZ),
                               RoundEven(place.y * OrvCoordinateConverter::WorldScale), entry);
    built->Object().name = old.name;
    ShowAtRest(*built);
    // This comes last, because `door` and `old` both refer to what is destroyed here.
    old.In().Destroy(&old);
}

} // namespace Quillmere
