#include "game/combat/staging/ClearView.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Ray.hpp"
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
static float HalfWidthOf(const std::vector<Box>& drawn)
{
    float widest = 0;
    for (const Box& box : drawn)
        widest = std::max({widest, box.half.x, box.half.z});
    return widest * OrvCoordinateConverter::WorldScale;
}

/// Whether one looks through it at one of these places.
static bool IsBefore(const std::vector<Box>& drawn, Vec3 eye, const std::array<Vec3, 4>& places)
{
    return std::ranges::any_of(places, [&](Vec3 place) {
        const Vec3 way = place - eye;
        const float far = Length(way);
        return std::ranges::any_of(
            drawn, [&](const Box& box) { return HitBox({eye, way / far}, Affine(), box, far).has_value(); });
    });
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
        std::vector<Box> drawn;
        for (const MeshRenderer* const shown : thing->Object().FindAll<MeshRenderer>())
            drawn.push_back(shown->WorldBounds());
        const float halfWidth = HalfWidthOf(drawn);
        _things.push_back({&thing->Object(), place, _ground.PointUnder(place), halfWidth, std::move(drawn), isMissing});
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
    std::array<Vec3, 4> corners;
    for (std::size_t i = 0; i < corners.size(); i++) {
        corners[i] = _ground.PlaceOf(_bounds.Corners()[i]);
        nearEdge = std::min(nearEdge, depthOf(corners[i]));
    }
    const Vec2 eye = _ground.PointUnder(lens.position);
    for (Thing& thing : _things) {
        const float depth = depthOf(thing.Place);
        const bool isBetween = depth > 0 ? depth < nearEdge : IsBefore(thing.Drawn, lens.position, corners);
        const bool isHidden = thing.IsMissing || isBetween || IsBeforeBoard(thing, eye);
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

/// Whether it could hide a fighter on the board.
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
