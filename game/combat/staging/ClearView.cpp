#include "game/combat/staging/ClearView.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/rules/board/ArenaScenery.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

using ArenaScenery::Placement;

static bool IsLand(WorldEntityType type)
{
    using enum WorldEntityType;
    return type == Ground || type == Road || type == Water || type == MineCorridor;
}

/// Things that take no part in the fight.
static std::vector<Placement> Missing(const ZoneScene& zone, const CombatArenaPlacement& board)
{
    std::vector<Placement> ofTile, missing;
    const auto& records = zone.Collision->Placements();
    for (const ProximityRecord& record : records) {
        if (record.TileX == board.PartyX / WorldPlacement::TileSize &&
            record.TileY == board.PartyY / WorldPlacement::TileSize)
            ofTile.push_back({record.Kind(), record.X, record.Y});
    }
    const auto kept = ArenaScenery::Kept(ofTile, board);
    for (const ProximityRecord& record : records) {
        const Placement thing{record.Kind(), record.X, record.Y};
        if (ArenaScenery::HiddenInFight(thing, kept, board))
            missing.push_back(thing);
    }
    return missing;
}

/// Half of how wide it is drawn, in world units.
static float HalfWidthOf(const SceneObject& thing)
{
    float widest = 0;
    for (const MeshRenderer* const shown : thing.FindAll<MeshRenderer>()) {
        const Vec3 half = shown->WorldBounds().half;
        widest = std::max({widest, half.x, half.z});
    }
    return widest * OrvCoordinateConverter::WorldScale;
}

void ClearView::OnCreate()
{
    constexpr int close = 2; // world units
    const auto missing = Missing(*_needs.Zone, _needs.Board);
    for (const WorldEntity* const thing : WorldEntity::On(Object().In())) {
        if (IsLand(thing->Type()))
            continue;
        const Vec3 place = thing->Object().World().place;
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
        const bool isMissing = std::ranges::any_of(missing, [&](const Placement& each) {
            return each.Kind == thing->Type() && std::abs(each.X - x) <= close && std::abs(each.Y - y) <= close;
        });
        _things.push_back(
            {&thing->Object(), place, _ground.PointUnder(place), HalfWidthOf(thing->Object()), isMissing});
    }
    LateUpdate();
    Logger("Arena").LogDebug("Arena scenery cull: {Count} things hidden before or on the board.",
                             std::ranges::count(_things, true, &Thing::IsHidden));
}

void ClearView::LateUpdate()
{
    if (!_needs.Camera)
        return;
    const Camera lens = _needs.Camera->Lens();
    if (_seen && _seen->position == lens.position && _seen->rotation == lens.rotation)
        return;
    _seen = lens;
    const auto depthOf = [&](Vec3 place) { return Dot(place - lens.position, lens.Forward()); };
    float nearEdge = std::numeric_limits<float>::max();
    for (const Vec2 corner : _bounds.Corners())
        nearEdge = std::min(nearEdge, depthOf(_ground.PlaceOf(corner)));
    const Vec2 eye = _ground.PointUnder(lens.position);
    for (Thing& thing : _things) {
        const float depth = depthOf(thing.Place);
        const bool isHidden = thing.IsMissing || (depth > 0 && depth < nearEdge) || IsBeforeBoard(thing, eye);
        if (std::exchange(thing.IsHidden, isHidden) != isHidden && thing.Object)
            thing.Object->SetActive(!isHidden);
    }
}

/// Whether a ray crosses the board.
static bool Crosses(const ArenaBounds& board, Vec2 from, Vec2 way)
{
    float first = 0, last = std::numeric_limits<float>::max();
    for (const auto axis : {&Vec2::x, &Vec2::y}) {
        const auto [in, out] = std::minmax(
            {(board.NearLeft.*axis - from.*axis) / (way.*axis), (board.FarRight.*axis - from.*axis) / (way.*axis)});
        first = std::max(first, in);
        last = std::min(last, out);
    }
    return first < last;
}

/// Whether somebody on the board could stand behind it.
bool ClearView::IsBeforeBoard(const Thing& thing, Vec2 eye) const
{
    const auto [x, y] = thing.Point;
    const bool isOnBoard =
        x > _bounds.NearLeft.x && x < _bounds.FarRight.x && y > _bounds.NearLeft.y && y < _bounds.FarRight.y;
    const Vec2 way = thing.Point - eye;
    const float distance = std::hypot(way.x, way.y);
    if (isOnBoard || distance == 0)
        return false;
    const Vec2 aside = Vec2{way.y, -way.x} * (thing.HalfWidth / distance);
    return std::ranges::any_of(std::array{-1.f, 0.f, 1.f}, [&](float side) {
        return Crosses(_bounds, thing.Point + aside * side, way + aside * side);
    });
}

void ClearView::OnDestroy()
{
    for (const Thing& thing : _things) {
        if (thing.IsHidden && thing.Object)
            thing.Object->SetActive(true);
    }
}

} // namespace Quillmere
