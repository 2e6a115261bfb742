/*
 * Changes the camera, the sprites and the land for a fight, and returns for each change a
 * connection that puts the old state back. The caller must keep that connection for as long as the
 * change should last. Undoing holds the world and the zone weakly, so it keeps neither alive and
 * leaves alone what is already gone.
 */
#include "game/combat/staging/ArenaSteps.hpp"

#include "engine/graphics/Material.hpp"
#include "game/combat/view/CombatArenaCamera.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/WorldProjection.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

using ArenaSteps::Ground;

static const Logger& Log()
{
    static const Logger logger("Arena");
    return logger;
}

std::optional<Camera> ArenaSteps::ViewOf(const Ground& ground)
{
    const auto pose = CombatArenaCamera::PoseFor(ground.Start, ground.World->Underground());
    if (!pose)
        return {};
    const auto [left, top, width, height] = ground.Viewport->CanonicalRect();
    // Starts from a copy of the current lens, so whatever isn't set below stays as it was.
    Camera lens = ground.World->Camera()->Lens();
    lens.position = OrvCoordinateConverter::ConvertPosition(static_cast<int>(ground.Board.PartyX),
                                                            static_cast<int>(ground.Board.PartyY), pose->Height);
    lens.rotation = OrvCoordinateConverter::ConvertRotation(static_cast<std::uint16_t>(pose->Pitch), 0,
                                                            static_cast<std::uint16_t>(ground.Board.Heading));
    lens.aspect = width / height;
    // The last argument is the same ratio as the aspect, but taken in double.
    lens.fieldOfView = static_cast<float>(WorldProjection::CoverVerticalFovDegrees(
        width, height, ground.Viewport->FocalLength(), static_cast<double>(width) / height));
    return lens;
}

Connection ArenaSteps::TakeCamera(const Ground& ground)
{
    const auto& world = ground.World;
    auto view = ViewOf(ground);
    if (!view) {
        Log().LogDebug("No arena camera pose in START.DAT; leaving the view where it is.");
        return {};
    }
    // The party's hold on the camera is suspended before the new lens is set, and this connection
    // lives on in the function that undoes the step.
    const auto suspended = std::make_shared<Connection>(world->Party()->SuspendCamera());
    // Nothing is as near as on the road. So depths can be told apart better: those of neighbours hardly differ.
    const float onTheRoad = std::exchange(view->nearClip, 1.f);
    world->Camera()->SetLens(*view);
    return GiveBack([suspended, onTheRoad, zone = std::weak_ptr(world->Scene()), world = std::weak_ptr(world)] {
        // The suspension ends in any case. The lens is put back only if the same zone is still
        // shown, since a near plane saved from one zone has no place in another.
        suspended->End();
        const auto alive = world.lock();
        if (!alive || !alive->Scene() || alive->Scene() != zone.lock())
            return;
        // Reads the lens as it is now and changes only the near plane, so the view from before the
        // fight isn't restored as a whole.
        Camera lens = alive->Camera()->Lens();
        lens.nearClip = onTheRoad;
        alive->Camera()->SetLens(lens);
        alive->RefreshTravelFov();
        alive->Party()->SyncToCamera();
    });
}

Connection ArenaSteps::ShowNearSprites()
{
    static const NameId show = Name("_OrvSpriteNearShow");
    // Read before it is overwritten, because the value is global and undoing must bring back
    // exactly this one.
    const Vec4 usual = Globals::Get(show);
    Globals::Set(show, {});
    return GiveBack([usual] { Globals::Set(show, usual); });
}

Connection ArenaSteps::LevelLand(const std::shared_ptr<ZoneScene>& zone)
{
    zone->SetLevel(true);
    return GiveBack([zone = std::weak_ptr(zone)] {
        // The zone can outlive its root object, and then there is no land to put back.
        if (const auto alive = zone.lock(); alive && alive->Root)
            alive->SetLevel(false);
    });
}

} // namespace Quillmere
