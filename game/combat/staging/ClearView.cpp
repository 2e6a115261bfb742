/*
 * Switches off things of the zone that spoil the view of a fight, and switches them on again
 * afterwards. On creation it lists them with their place, reach and renderers. `LateUpdate` then
 * compares the lens and the fighters with those of the last pass, and calls `Clear` when either
 * differs. `Clear` stores both before it tests the things, because the tests read them from
 * `_seen` and `_fighters`.
 */
#include "game/combat/staging/ClearView.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Ray.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/board/ArenaScenery.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

using ArenaScenery::Placement;

/// Things that take no part in the fight.
static std::vector<Placement> Missing(const ZoneScene& zone, const CombatArenaPlacement& board)
{
    // Two passes are needed: what is kept is chosen from the things on the party's tile, and only
    // then can each record of the zone be judged by it.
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
        // Follows the line from the eye past the point, where 0 is the point itself and 1 is as
        // far again. With the eye at -100, the point at -50 and the board from 0 to 100, the line
        // is over the board from 1 to 3 on this axis. It crosses the board where the stretches of
        // both axes overlap. A thing on the board starts at 0 or less, so it doesn't count.
        const auto [in, out] = std::minmax(
            {(board.NearLeft.*axis - point.*axis) / (way.*axis), (board.FarRight.*axis - point.*axis) / (way.*axis)});
        first = std::max(first, in);
        last = std::min(last, out);
    }
    return first > 0 && first < last;
}

/// Whether what is drawn of a thing hides a place.
static bool Hides(const std::vector<Handle<MeshRenderer>>& thing, const Camera& lens, Vec3 place)
{
    const Vec3 way = place - lens.position;
    const float far = Length(way);
    return std::ranges::any_of(thing, [&](const Handle<MeshRenderer>& drawn) {
        if (!drawn)
            return false;
        const auto* const sprite = drawn->Object().Find<BillboardSprite>();
        // A sprite turns to the camera, so its place is worked out for this lens and not taken
        // from the way it last faced.
        const Affine stands = sprite ? sprite->DrawnBy(lens) : drawn->Object().World();
        return HitDrawn({lens.position, way / far}, stands, *drawn, far).has_value();
    });
}

/// No part of a thing is farther from its place.
static float ReachOf(const SceneObject& thing, const std::vector<MeshRenderer*>& drawn)
{
    float reach = 0;
    for (const MeshRenderer* const each : drawn) {
        if (!each->mesh)
            continue;
        const auto [centre, half] = each->mesh->VertexBounds();
        const Affine& world = each->Object().World();
        // An upper limit, whichever way the thing is turned. With a centre at 1, a half size of 2
        // and a scale of 3, an axis gives 9.
        const Vec3 farthest{(std::abs(centre.x) + half.x) * Length(world.x),
                            (std::abs(centre.y) + half.y) * Length(world.y),
                            (std::abs(centre.z) + half.z) * Length(world.z)};
        reach = std::max(reach, Length(world.place - thing.World().place) + Length(farthest));
    }
    return reach;
}

static float DistanceFromLine(Vec3 place, Vec3 from, Vec3 to)
{
    const Vec3 line = to - from, way = place - from;
    // The clamp keeps to the stretch between both ends, so things behind the eye or beyond the
    // fighter are measured from the nearer end. `from` and `to` must differ, or this divides by
    // zero.
    return Length(way - line * std::clamp(Dot(way, line) / Dot(line, line), 0.f, 1.f));
}

/// Whether most of a fighter is behind a thing. Behind a fence or a tuft of grass he is seen well enough.
bool ClearView::HidesFighter(const Thing& thing, const Fighter& who) const
{
    constexpr std::array heights{0.3f, 0.6f, 0.9f}; // knees, belt and head
    const Vec3 up = BillboardSprite::UpAt(who.Place, _seen) * who.Height;
    const float reach = thing.Reach * Length(BillboardSprite::UpAt(thing.Place, _seen)) + Length(up);
    // The distance is cheap to find and spares things far from the line of sight the three rays.
    // Two of the three heights must be covered.
    return DistanceFromLine(thing.Place, _seen.position, who.Place) < reach &&
           std::ranges::count_if(
               heights, [&](float height) { return Hides(thing.Drawn, _seen, who.Place + up * height); }) > 1;
}

ClearView::ClearView(Needs needs)
    : _needs(std::move(needs)), _ground{.Board = _needs.Board->Placement()},
      _bounds(ArenaBounds::Of(_ground.Board.CellSize, false, {}))
{
}

void ClearView::OnCreate()
{
    constexpr int close = 2; // world units
    const auto missing = Missing(*_needs.Zone, _ground.Board);
    for (const WorldEntity* const thing : WorldEntity::On(Object().In())) {
        if (thing->IsLand() || thing->Type() == WorldEntityType::Bridge) // one may fight on it
            continue;
        const Vec3 place = thing->Object().World().place;
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
        // Records and scene objects are matched by kind and place, with some play on each axis: a
        // record at x 100 fits an object from 98 to 102.
        const bool isMissing = std::ranges::any_of(missing, [&](const Placement& each) {
            return each.Kind == thing->Type() && std::abs(each.X - x) <= close && std::abs(each.Y - y) <= close;
        });
        const auto drawn = thing->Object().FindAll<MeshRenderer>();
        // The place and reach are taken once, so a thing counts as standing still for the whole
        // fight.
        _things.push_back({&thing->Object(),
                           place,
                           _ground.PointUnder(place),
                           ReachOf(thing->Object(), drawn),
                           {drawn.begin(), drawn.end()},
                           isMissing});
    }
    // Needs the full list, so that everything is judged before the first count.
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
    // An unmoved lens keeps exactly the same numbers, so comparing them without a tolerance is
    // enough.
    if (lens.position != _seen.position || lens.rotation != _seen.rotation || Fighters() != _fighters)
        Clear();
}

auto ClearView::Fighters() const -> std::vector<Fighter>
{
    std::vector<Fighter> fighters;
    const auto* const figures = Object().Find<BoardFigures>();
    for (const Combatant* const who : _needs.Board->Fight->State.Encounter.AllCombatants()) {
        const float height = figures ? figures->HeightOf(*who) : 0;
        // A fighter who has no height yet, is dead or stands off the board doesn't cause anything
        // to be hidden.
        if (height > 0 && !who->IsDead() && CombatGrid::InBounds(who->Cell))
            fighters.push_back({_needs.Board->PlaceOf(who->Cell), height});
    }
    return fighters;
}

float ClearView::Clear()
{
    _seen = _needs.Camera->Lens();
    _fighters = Fighters();
    // Depth is measured along the line of view, not straight to the place, so things at the side
    // compare fairly with the board's corners.
    const auto depthOf = [&](Vec3 place) { return Dot(place - _seen.position, _seen.Forward()); };
    float nearEdge = std::numeric_limits<float>::max();
    for (const BoardCell corner : CombatArenaPlacement::Corners)
        nearEdge = std::min(nearEdge, depthOf(_needs.Board->PlaceOf(corner)));
    const Vec2 eye = _ground.PointUnder(_seen.position);
    for (Thing& thing : _things) {
        if (!thing.Object)
            continue;
        if (auto* const sprite = thing.Object->Find<BillboardSprite>())
            sprite->Face(*_needs.Camera); // while it is hidden, it doesn't turn by itself
        const float depth = depthOf(thing.Place);
        // With the near edge at 30, a thing at depth 12 goes, while one at 45 needs another
        // reason. A depth of 0 or less is behind the camera. The fighters come last, as their test
        // costs the most.
        const bool isHidden =
            thing.IsMissing || (depth > 0 && depth < nearEdge) || IsBeforeBoard(thing.Point, eye, _bounds) ||
            std::ranges::any_of(_fighters, [&](const Fighter& who) { return HidesFighter(thing, who); });
        // `exchange` stores the new state and returns the old one, so the object is only switched
        // when it changes.
        if (std::exchange(thing.IsHidden, isHidden) != isHidden)
            thing.Object->SetActive(!isHidden);
    }
    return nearEdge;
}

void ClearView::OnDestroy()
{
    for (const Thing& thing : _things) {
        // Leaves alone what this component hasn't hidden, and passes over objects that are gone.
        if (thing.IsHidden && thing.Object)
            thing.Object->SetActive(true);
    }
}

} // namespace Quillmere
