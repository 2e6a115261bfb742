#include "game/combat/staging/ArenaSteps.hpp"

#include "engine/graphics/Material.hpp"
#include "game/combat/view/CombatArenaCamera.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/WorldProjection.hpp"
#include "game/world/play/IWorldViewport.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

using ArenaSteps::Ground;

static const Logger& Log()
{
    static const Logger logger("Arena");
    return logger;
}

static Vec3 OnGround(CombatArenaPlacement::Point point, int height = 0)
{
    return OrvCoordinateConverter::ConvertPosition(static_cast<int>(point.first), static_cast<int>(point.second),
                                                   height);
}

// ---- The camera

Connection ArenaSteps::TakeCamera(const Ground& ground)
{
    const auto& world = ground.World;
    const auto pose = CombatArenaCamera::PoseFor(ground.Start, world->Underground());
    if (!pose) {
        Log().LogDebug("No arena camera pose in START.DAT; leaving the view where it is.");
        return {};
    }
    const auto suspended = std::make_shared<Connection>(world->Party()->SuspendCamera());
    const auto [left, top, width, height] = ground.Viewport->CanonicalRect();
    Camera lens = world->Camera()->Lens();
    lens.position = OnGround({ground.Board.PartyX, ground.Board.PartyY}, pose->Height);
    lens.rotation = OrvCoordinateConverter::ConvertRotation(static_cast<std::uint16_t>(pose->Pitch), 0,
                                                            static_cast<std::uint16_t>(ground.Board.Heading));
    lens.aspect = static_cast<float>(width) / static_cast<float>(height);
    lens.fieldOfView = static_cast<float>(WorldProjection::CoverVerticalFovDegrees(
        width, height, ground.Viewport->FocalLength(), static_cast<double>(width) / height));
    world->Camera()->SetLens(lens);
    return GiveBack([suspended, zone = std::weak_ptr(world->Scene()), world = std::weak_ptr(world)] {
        suspended->End();
        const auto alive = world.lock();
        if (!alive || !alive->Scene() || alive->Scene() != zone.lock())
            return;
        alive->RefreshTravelFov();
        alive->Party()->SyncToCamera();
    });
}

Connection ArenaSteps::LightUp()
{
    constexpr Vec4 lamp{0.35f, 0.65f, 0, 0};
    static const NameId light = Name("_OrvFightLight");
    Globals::Set(light, lamp);
    return GiveBack([] { Globals::Set(light, {}); });
}

} // namespace Quillmere
