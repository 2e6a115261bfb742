/*
 * Takes the camera over from the party's movement while the map is open, and gives it back when
 * destroyed. The constructor suspends the travel camera, shows the automap and sets the first
 * view; Follow then keeps the camera above the party and eases its height towards the session's
 * MapCameraZ.
 */
#include "game/ui/travel/MapCamera.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/MapRules.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/IPartyMovement.hpp"

namespace Quillmere {

MapCamera::MapCamera(std::shared_ptr<GameSession> session, std::shared_ptr<WorldRuntime> world,
                     std::shared_ptr<IWorldViewport> viewport)
    : _session(std::move(session)), _world(std::move(world)), _viewport(std::move(viewport))
{
    if (IPartyMovement* const party = _world->Movement())
        _mover = party->SuspendCamera();
    if (const auto zone = _world->Scene(); zone && zone->Automap)
        zone->Automap->Show(_session->AutomapVisits, zone->Number);
    // _height is still empty, so this jumps straight to the remembered height instead of gliding.
    Follow(0);
}

MapCamera::~MapCamera()
{
    // The constructor's steps are undone in reverse: view, automap, then the hold on the travel
    // camera. If the world is no longer built, the field of view and the party's camera are left
    // alone.
    _view.End();
    if (const auto zone = _world->Scene(); zone && zone->Automap)
        zone->Automap->Hide();
    _mover.End();
    if (!_world->IsBuilt())
        return;
    _world->RefreshTravelFov();
    if (IPartyMovement* const party = _world->Movement())
        party->SyncToCamera();
}

std::uint16_t MapCamera::Yaw() const
{
    return LocalMapScreen::MapRendersWithYaw(static_cast<std::uint16_t>(_session->State.Rotation),
                                             GameOptions::NorthUpMap());
}

void MapCamera::Follow(double seconds)
{
    constexpr double easeRate = 12;
    constexpr float near = 0.01f;
    WorldCamera* const camera = _world->Camera();
    const auto zone = _world->Zone();
    if (!camera || !zone)
        return;
    GameState& game = _session->State;
    // std::clamp is undefined when its upper bound lies below the lower, hence the max: limits of
    // 500 and 300 give 500. The result is written back, so the session never keeps a height
    // outside the limits.
    game.MapCameraZ = std::clamp<std::int64_t>(game.MapCameraZ, zone->MapMinZ, std::max(zone->MapMinZ, zone->MapMaxZ));
    const float target = static_cast<float>(game.MapCameraZ) / OrvCoordinateConverter::WorldScale;
    const auto before = _height;
    // The exponential makes the glide independent of the frame rate. A step of 0.1 seconds covers
    // 1 - exp(-1.2), about 70 percent, of what remains, and two steps of 0.05 cover the same.
    _height = before ? *before + (target - *before) * static_cast<float>(1 - std::exp(-easeRate * seconds)) : target;
    // Easing alone only creeps closer. The snap ends it, so that later frames find the height
    // unchanged and skip ApplyLens.
    if (std::abs(*_height - target) < near)
        _height = target;

    Camera lens = camera->Lens();
    lens.position = OrvCoordinateConverter::ConvertPosition(game.PositionX, game.PositionY, 0);
    lens.position.y = *_height;
    lens.rotation =
        OrvCoordinateConverter::ConvertRotation(static_cast<std::uint16_t>(LocalMapScreen::TopDownPitch), 0, Yaw());
    camera->SetLens(lens);
    // An empty optional differs from any height, so the first call applies the lens too.
    if (before != _height)
        ApplyLens();
}

void MapCamera::ApplyLens()
{
    const Area view = _viewport->CanonicalRect();
    _view = _world->Scene()->Environment->ShowMap(*_world->Camera(), {.CameraHeight = *_height,
                                                                      .ViewHeight = static_cast<float>(view.Height),
                                                                      .FocalLength = _world->Zone()->FocalLength});
}

std::optional<Vec2> MapCamera::PartyInView() const
{
    const WorldCamera* const camera = _world->Camera();
    const GameState& game = _session->State;
    if (!camera)
        return {};
    const Camera lens = camera->Lens();
    const Vec3 seen = lens.ToView(OrvCoordinateConverter::ConvertPosition(game.PositionX, game.PositionY, 0));
    // A point that isn't in front of the camera has no place in the view. The height is flipped to
    // count downwards: 0.25 becomes 0.75.
    return seen.z > 0 ? std::optional(Vec2{seen.x, 1 - seen.y}) : std::nullopt;
}

} // namespace Quillmere
