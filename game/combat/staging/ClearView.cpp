#include "game/combat/staging/ClearView.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Ray.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/board/ArenaScenery.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/world/fights/FightBoard.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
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

/// Whether a thing at `point` stands between the eye and the board.
static bool IsBeforeBoard(Vec2 point, Vec2 eye, const ArenaBounds& board)
{
    const Vec2 way = point - eye;
    float first = 0, last = std::numeric_limits<float>::max();
    for (const auto axis : {&Vec2::x, &Vec2::y}) {
        const auto [in, out] = std::minmax(
            {(board.NearLeft.*axis - point.*axis) / (way.*axis), (board.FarRight.*axis - point.*axis) / (way.*axis)});
        first = std::max(first, in);
        last = std::min(last, out);
    }
    return first > 0 && first < last;
}

ClearView::ClearView(Needs needs)
    : _needs(std::move(needs)), _ground{.Board = _needs.Board->Placement()},
      _bounds(ArenaBounds::Of(_ground.Board.CellSize, false, {})), _right(_needs.Camera->Lens().Right())
{
}

void ClearView::OnCreate()
{
    constexpr int close = 2; // world units
    const auto missing = Missing(*_needs.Zone, _ground.Board);
    for (const WorldEntity* const thing : WorldEntity::On(Object().In())) {
        if (IsLand(thing->Type()))
            continue;
        const Vec3 place = thing->Object().World().place;
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
        const bool isMissing = std::ranges::any_of(missing, [&](const Placement& each) {
            return each.Kind == thing->Type() && std::abs(each.X - x) <= close && std::abs(each.Y - y) <= close;
        });
        const auto drawn = thing->Object().FindAll<MeshRenderer>();
        _things.push_back(
            {&thing->Object(), place, _ground.PointUnder(place), {drawn.begin(), drawn.end()}, isMissing});
    }
    const float nearEdge = Clear();
    std::size_t hidden = 0;
    for (const Thing& thing : _things)
        hidden += thing.IsHidden ? thing.Drawn.size() : 0;
    Logger("Arena").LogDebug(
        "Arena scenery cull: {Count} renderers hidden in front of the arena's near edge at {Depth} units.", hidden,
        nearEdge);
}

void ClearView::LateUpdate()
{
    if (!_needs.Camera)
        return;
    const Camera lens = _needs.Camera->Lens();
    const bool hasTurned = Length(lens.Right() - _right) > 0.01f;
    auto fighters = hasTurned ? Fighters() : std::vector<Vec3>();
    if (lens.position != _seen.position || lens.rotation != _seen.rotation || fighters != _fighters) {
        _fighters = std::move(fighters);
        Clear();
    }
}

std::vector<Vec3> ClearView::Fighters() const
{
    constexpr float middle = 2; // of a fighter, above the ground
    std::vector<Vec3> places;
    for (const Combatant* const who : _needs.Board->Fight->State.Encounter.AllCombatants()) {
        if (!who->IsDead() && CombatGrid::InBounds(who->Cell))
            places.push_back(_needs.Board->PlaceOf(who->Cell) + Vec3{0, middle, 0});
    }
    return places;
}

/// Whether one of the places is behind what is drawn of a thing.
bool ClearView::Hides(const Thing& thing, const std::vector<Vec3>& places) const
{
    if (places.empty() || !thing.Object)
        return false;
    if (auto* const sprite = thing.Object->Find<BillboardSprite>())
        sprite->Face(*_needs.Camera); // while it is hidden, it doesn't turn by itself
    const Vec3 eye = _seen.position;
    return std::ranges::any_of(places, [&](Vec3 place) {
        const Vec3 way = place - eye;
        const float far = Length(way);
        return std::ranges::any_of(thing.Drawn, [&](const Handle<MeshRenderer>& drawn) {
            return drawn && drawn->mesh && HitMesh({eye, way / far}, drawn->Object().World(), *drawn->mesh, far);
        });
    });
}

float ClearView::Clear()
{
    _seen = _needs.Camera->Lens();
    const auto depthOf = [&](Vec3 place) { return Dot(place - _seen.position, _seen.Forward()); };
    float nearEdge = std::numeric_limits<float>::max();
    std::vector<Vec3> corners;
    for (const BoardCell corner : CombatArenaPlacement::Corners) {
        const auto [x, y] = _ground.Board.CentreOf(corner);
        corners.push_back(OrvCoordinateConverter::ConvertPosition(static_cast<int>(x), static_cast<int>(y), 0));
        nearEdge = std::min(nearEdge, depthOf(corners.back()));
    }
    const Vec2 eye = _ground.PointUnder(_seen.position);
    for (Thing& thing : _things) {
        const float depth = depthOf(thing.Place);
        const bool isBetween = depth > 0 ? depth < nearEdge : Hides(thing, corners);
        const bool isHidden =
            thing.IsMissing || isBetween || IsBeforeBoard(thing.Point, eye, _bounds) || Hides(thing, _fighters);
        if (std::exchange(thing.IsHidden, isHidden) != isHidden && thing.Object)
            thing.Object->SetActive(!isHidden);
    }
    return nearEdge;
}

void ClearView::OnDestroy()
{
    for (const Thing& thing : _things) {
        if (thing.IsHidden && thing.Object)
            thing.Object->SetActive(true);
    }
}

} // namespace Quillmere
