/*
 * Puts the party on the ground where a fight will be held, checks that the board around it has
 * enough open cells, and closes the others. The session's place is the shared state: each
 * measurement reads the party's position at that moment, so the party must be moved before room is
 * counted or a board laid out. TakePlaceFor moves first, then measures, and undoes the move on
 * failure. After a success, one of TakeBack, Stay or Flee settles the matter, and all three end by
 * way of Stay.
 */
#include "game/world/fights/FightGround.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/combat/rules/board/ArenaLayout.hpp"
#include "game/combat/rules/board/ArenaScenery.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/log/Logger.hpp"
#include "game/world/model/rules/EncounterRules.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

auto FightGround::Now() const -> Pose
{
    const SessionPlace& place = _needs.Session->Place;
    return {place.PositionX, place.PositionY, place.Rotation, place.IsAutoTravelling};
}

void FightGround::MoveTo(Pose pose) const
{
    SessionPlace& place = _needs.Session->Place;
    // The fields are paired by position, so both lists must keep the same order.
    std::tie(place.PositionX, place.PositionY, place.Rotation, place.IsAutoTravelling) =
        std::tie(pose.X, pose.Y, pose.Rotation, pose.FollowsRoad);
    // Without a party movement only the session's place changes.
    if (PartyMovement* const movement = _needs.World().Party())
        movement->SyncToCamera();
}

auto FightGround::LandingAt(const LandingPosition& landing, const TileTriggers& tile) const -> Pose
{
    // Landing offsets count from the tile's corner: tile 3 with a fine offset of 100 gives 3 *
    // TileSize + 100. The road flag is carried over from the present pose.
    return {tile.X * WorldPlacement::TileSize + landing.FineX, tile.Y * WorldPlacement::TileSize + landing.FineY,
            static_cast<std::int16_t>(landing.RotationZ), Now().FollowsRoad};
}

/// A blank landing means that the encounter gives no place.
static bool IsSet(const LandingPosition* landing)
{
    return landing && *landing != LandingPosition();
}

bool FightGround::TakePlaceFor(const PlacedTrigger& trigger, const ZoneTriggers::Encounter& encounter,
                               const FightFiles& files)
{
    // Must be read before any move, as it is what a failure restores.
    const Pose before = Now();
    const bool isSprung = IsSet(encounter.TrapLanding);
    // Underground the party is turned toward the trigger, but a trap never turns it: it either has
    // a landing or leaves the pose alone.
    const bool turns = trigger->Type != TileEventType::Trap && _needs.Session->Place.CurrentZoneUnderground;
    if (isSprung)
        MoveTo(LandingAt(*encounter.TrapLanding, *trigger.Tile));
    else if (turns)
        MoveTo({before.X, before.Y, static_cast<std::int16_t>(ArenaFacing::FacingFor(*trigger, before.X, before.Y)),
                before.FollowsRoad});
    // Only a trap's move is remembered. A mere turn is undone below when there is no room, but not
    // by a later TakeBack.
    _sprungFrom = isSprung ? std::optional(before) : std::nullopt;
    if (HasRoom(files))
        return true;
    if (isSprung)
        Logger::For<FightGround>().LogDebug("Trap has no room to spring; the party is put back where they were.");
    _sprungFrom.reset();
    // Nothing was written if the party was neither moved nor turned, so there is nothing to
    // restore.
    if (isSprung || turns)
        MoveTo(before);
    return false;
}

void FightGround::TakeBack()
{
    // The exchange empties the memory, so a second call can't move the party again.
    if (const auto before = std::exchange(_sprungFrom, {}))
        MoveTo(*before);
    Stay();
}

void FightGround::Stay()
{
    // Forgetting the old pose makes the present place final; a TakeBack after this moves nobody.
    _sprungFrom.reset();
    if (PartyMovement* const movement = _needs.World().Party())
        movement->ChargeDeferredStep();
}

CombatArenaPlacement FightGround::Placement(const FightFiles& files) const
{
    const Pose party = Now();
    return {party.X, party.Y, party.Rotation, files.CellSize};
}

CellTest FightGround::OpenGround(const FightFiles& files) const
{
    const auto& zone = _needs.World().Scene();
    // Callers must test the result before use: it is also empty when the zone has no collision
    // data or the cell size is below 1.
    if (!zone || !zone->Collision || files.CellSize < 1)
        return {};
    const CombatArenaPlacement placement = Placement(files);
    const auto land = zone->Collision->From(static_cast<int>(placement.PartyX), static_cast<int>(placement.PartyY),
                                            _needs.Preferences->Current().DetailLevel);
    // Land and placement are captured by value, so the test keeps to the position the party had
    // when it was made, even if the party moves afterwards.
    return [land, placement](BoardCell cell) {
        const auto [x, y] = placement.SampleOf(cell);
        const auto ground = land->Scan(static_cast<int>(x), static_cast<int>(y));
        // A cell for which the scan finds no ground counts as closed.
        return ground && ArenaLayout::IsOpenGround(ground->Kind);
    };
}

bool FightGround::HasRoom(const FightFiles& files) const
{
    const Logger logger = Logger::For<FightGround>();
    // Underground the arena itself counts the cells that show floor, as the land scan is for open
    // country. Exactly the minimum is enough in both cases.
    if (_needs.Session->Place.CurrentZoneUnderground) {
        const int cells = _needs.Arena->UndergroundFloorCells();
        if (cells < ArenaLayout::MinimumOpenCells)
            logger.LogDebug("No room to fight underground: {0} cells show floor.", cells);
        return cells >= ArenaLayout::MinimumOpenCells;
    }
    // With no land to test, the fight is allowed.
    const CellTest isOpen = OpenGround(files);
    if (!isOpen)
        return true;
    const auto cells = std::ranges::count_if(CombatGrid::ByColumn, isOpen);
    if (cells < ArenaLayout::MinimumOpenCells)
        logger.LogDebug("No room to fight here: {0} open cells of {1}, need {2}.", cells, CombatGrid::ByColumn.size(),
                        ArenaLayout::MinimumOpenCells);
    return cells >= ArenaLayout::MinimumOpenCells;
}

void FightGround::LayOut(CombatGrid& grid, const FightFiles& files) const
{
    const CellTest isOpen = grid.Underground() ? CellTest() : OpenGround(files);
    if (!isOpen)
        return;
    const Logger logger = Logger::For<FightGround>();
    // Build does the work while the arguments of this log call are evaluated. Taking the line out
    // would leave the board without its layout.
    logger.LogDebug("Arena laid out from the world: {0} cells open.", ArenaLayout::Build(grid, isOpen));

    const GameSession& game = *_needs.Session;
    std::vector<ArenaScenery::Placement> things;
    for (const ProximityRecord& record : _needs.World().Scene()->Collision->Placements()) {
        // Scenery is gathered only from the world tile on which the party stands. The scene and
        // its collision data exist here, since OpenGround gave a test.
        if (record.TileX == game.Place.WorldX() && record.TileY == game.Place.WorldY())
            things.push_back({record.Kind(), record.X, record.Y});
    }
    std::string walls;
    // Comes after Build, so scenery is applied to a grid that already has its open ground. The
    // returned cells are needed just for the log.
    for (const BoardCell wall : ArenaScenery::Wall(grid, things, Placement(files)))
        walls += fmt::format(" ({}, {})", wall.Column, wall.Row);
    logger.LogDebug("Arena scenery walls:{0}", walls);
}

void FightGround::Flee(const PlacedTrigger& trigger, const ZoneTriggers::Encounter& encounter)
{
    // Has to come first: the side of approach is computed from the party's position, which must be
    // the one from before a trap moved it.
    TakeBack();
    const GameSession& game = *_needs.Session;
    const int side = EncounterAftermath::ApproachDirection(&*trigger, trigger.Tile->X, trigger.Tile->Y,
                                                           game.Place.PositionX, game.Place.PositionY);
    const LandingPosition& landing = encounter.FleeLanding(EncounterAftermath::LandingFor(side));
    // Without a landing for this side the party stays where TakeBack left it.
    if (!IsSet(&landing))
        return;
    MoveTo(LandingAt(landing, *trigger.Tile));
    Logger::For<FightGround>().LogDebug("Fled encounter {0}; landing {1} puts the party at {2},{3}.", encounter.Number,
                                        side, game.Place.PositionX, game.Place.PositionY);
}

} // namespace Quillmere
