/*
 * Borrows the world's camera for the map. The constructor suspends the party's control of it, Look
 * sets map mode, lens and the reach of the loaded tiles, and the destructor undoes all this.
 * InPicture projects through the current lens, so Look must come before it in a frame.
 */
#include "game/ui/travel/map/ViewFromAbove.hpp"

#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/world/model/rules/MapRules.hpp"
#include "game/world/model/scene/DungeonAutomapView.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

/// How many tiles the map shows in each direction from the party's.
static int ReachOf(const Camera& lens, TileResidency::Tile party)
{
    int reach = 1;
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 0}, Vec2{1, 1}}) {
        const Ray ray = lens.ThroughView(corner);
        // Follows the ray to the ground, where y is 0: from a height of 10 with a slope of -2,
        // that is 5 lengths along the ray. The farthest corner on either axis decides.
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(ray.from - ray.along * (ray.from.y / ray.along.y));
        reach = std::max({reach, std::abs(WorldPlacement::TileOf(x) - party.first),
                          std::abs(WorldPlacement::TileOf(y) - party.second)});
    }
    return reach;
}

ViewFromAbove::ViewFromAbove(std::shared_ptr<WorldRuntime> world, Vec2 picture)
    : _world(std::move(world)), _picture(picture)
{
    if (PartyMovement* const party = _world->Party())
        _mover = party->SuspendCamera();
}

ViewFromAbove::~ViewFromAbove()
{
    if (_seen)
        _seen->Hide();
    _mode.End();
    if (const auto& zone = _world->Scene())
        zone->Residency.SetReach(1);
    // Map mode and reach are reset before the party gets its camera back; field of view and party
    // are brought in line last.
    _mover.End();
    _world->RefreshTravelFov();
    if (PartyMovement* const party = _world->Party())
        party->SyncToCamera();
}

auto ViewFromAbove::OverParty(const SessionPlace& party, std::int64_t height) -> Pose
{
    Vec3 place = OrvCoordinateConverter::ConvertPosition(party.PositionX, party.PositionY, 0);
    place.y = static_cast<float>(height) / OrvCoordinateConverter::WorldScale;
    // The cast makes the signed rotation a heading from 0 to 65535: -16384 becomes 49152.
    return {place, GameOptions::NorthUpMap() ? std::uint16_t{0} : static_cast<std::uint16_t>(party.Rotation)};
}

void ViewFromAbove::Resize(Vec2 picture)
{
    // Map mode was set up for the old picture height; without a known `_height` the next Look sets
    // it up again.
    if (std::exchange(_picture, picture) != picture)
        _height.reset();
}

void ViewFromAbove::Look(const Pose& pose)
{
    WorldCamera* const camera = _world->Camera();
    const auto& zone = _world->Scene();
    if (!camera || !zone)
        return;
    // Also needed at an unchanged height when map mode is off, for example in a zone just entered.
    // The exchange stands first, so `_height` is updated whichever test decides.
    if (std::exchange(_height, pose.Place.y) != pose.Place.y || !zone->Environment->MapModeOn())
        _mode = zone->Environment->ShowMap(
            *camera,
            {.CameraHeight = pose.Place.y, .ViewHeight = _picture.y, .FocalLength = zone->Definition->FocalLength});
    // Copied only after ShowMap, which works on the same camera; an earlier copy would write old
    // values back.
    Camera lens = camera->Lens();
    lens.aspect = _picture.x / _picture.y;
    lens.position = pose.Place;
    lens.rotation =
        OrvCoordinateConverter::ConvertRotation(static_cast<std::uint16_t>(LocalMapScreen::TopDownPitch), 0, pose.Yaw);
    camera->SetLens(lens);
    if (const auto party = zone->Residency.Centre())
        zone->Residency.SetReach(ReachOf(lens, *party));
}

void ViewFromAbove::ShowWhatWasSeen(const EncounterVisitTable& seen)
{
    const auto& zone = _world->Scene();
    if (!zone || !zone->Automap)
        return;
    // The first call shows the automap, later ones only refresh it. The destructor hides it
    // through the same handle.
    if (_seen)
        _seen->Refresh(seen, zone->Number);
    else
        (_seen = zone->Automap)->Show(seen, zone->Number);
}

std::optional<Vec2> ViewFromAbove::InPicture(Vec3 place) const
{
    const WorldCamera* const camera = _world->Camera();
    if (!camera)
        return {};
    const Vec3 view = camera->Lens().ToView(place);
    // The lens counts y from the bottom, the map from the top: 0.25 becomes 0.75.
    return view.z > 0 ? std::optional(Vec2{view.x, 1 - view.y}) : std::nullopt;
}

} // namespace Quillmere
