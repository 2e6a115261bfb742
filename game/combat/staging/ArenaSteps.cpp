#include "game/combat/staging/ArenaSteps.hpp"

#include "engine/graphics/Material.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/rules/ArenaScenery.hpp"
#include "game/combat/view/CombatArenaCamera.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/world/model/rules/WorldProjection.hpp"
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

// ---- Scenery

namespace {

constexpr WorldEntityType NeverInTheWay[] = {WorldEntityType::Ground, WorldEntityType::Road, WorldEntityType::Water,
                                             WorldEntityType::MineCorridor};

ArenaScenery::Placement PlacementOf(const ProximityRecord& record)
{
    return {record.Kind(), record.X, record.Y};
}

/// Things that take no part in the fight.
std::vector<ArenaScenery::Placement> Missing(const Ground& ground)
{
    std::vector<ArenaScenery::Placement> ofTile, missing;
    if (ground.World->Underground())
        return missing;
    const auto& placements = ground.World->Scene()->Collision->Placements();
    for (const ProximityRecord& record : placements) {
        if (record.TileX == ground.Board.PartyX / WorldPlacement::TileSize &&
            record.TileY == ground.Board.PartyY / WorldPlacement::TileSize)
            ofTile.push_back(PlacementOf(record));
    }
    const auto kept = ArenaScenery::Kept(ofTile, ground.Board);
    for (const ProximityRecord& record : placements) {
        if (const auto thing = PlacementOf(record); ArenaScenery::HiddenInFight(thing, kept, ground.Board))
            missing.push_back(thing);
    }
    return missing;
}

float NearEdge(const Ground& ground, const Camera& lens)
{
    constexpr int lastColumn = CombatGrid::Width - 1, lastRow = CombatGrid::Height - 1;
    float nearest = std::numeric_limits<float>::max();
    for (const BoardCell corner : {BoardCell{0, 0}, {lastColumn, 0}, {0, lastRow}, {lastColumn, lastRow}})
        nearest = std::min(nearest, Dot(OnGround(ground.Board.CentreOf(corner)) - lens.position, lens.Forward()));
    return nearest;
}

} // namespace

Connection ArenaSteps::ClearView(const Ground& ground)
{
    constexpr int close = 2; // world units
    const Camera lens = ground.World->Camera()->Lens();
    const float nearEdge = NearEdge(ground, lens);
    const auto missing = Missing(ground);
    std::vector<Handle<SceneObject>> hidden;
    for (WorldEntity* const thing : WorldEntity::On(ground.World->Scene()->Root->In())) {
        const Vec3 place = thing->Object().World().place;
        const float depth = Dot(place - lens.position, lens.Forward());
        const bool isBefore =
            depth > 0 && depth < nearEdge && std::ranges::find(NeverInTheWay, thing->Type()) == std::end(NeverInTheWay);
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
        const bool isMissing = std::ranges::any_of(missing, [&](const ArenaScenery::Placement& each) {
            return each.Kind == thing->Type() && std::abs(each.X - x) <= close && std::abs(each.Y - y) <= close;
        });
        if (isBefore || isMissing)
            hidden.push_back(&thing->Object());
    }
    for (const auto& thing : hidden)
        thing->SetActive(false);
    Log().LogDebug("Arena scenery cull: {Count} things hidden in front of the arena's near edge at {Depth} units.",
                   hidden.size(), nearEdge);
    return GiveBack([hidden = std::move(hidden)] {
        for (const auto& thing : hidden) {
            if (thing)
                thing->SetActive(true);
        }
    });
}

} // namespace Quillmere
