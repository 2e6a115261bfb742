/*
 * Decides which monsters and bodies stand around the party, and keeps their stored states in step
 * with the scene. Enter sets the zone, FollowParty notices a new tile and prepares its states
 * through Arrive, and Place turns those states into a list of actors. The list is cached for one
 * tile until Invalidate, so a change of stored states isn't seen until it is dropped. In the other
 * direction, Snapshot writes the poses of the scene's RoamingActor components back into the
 * session, also when the session signals for it.
 */
#include "game/world/fights/ZoneMonsters.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/scene/Scene.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/world/fights/RoamingActor.hpp"
#include "game/world/model/rules/ObjectClicks.hpp"
#include "game/world/model/rules/Steps.hpp"

namespace Quillmere {

ZoneMonsters::ZoneMonsters(std::shared_ptr<GameSession> session, std::shared_ptr<Scene> scene, Dice dice)
    : _session(std::move(session)), _scene(std::move(scene)), _dice(std::move(dice)),
      _saving(_session->SnapshotEncounterActors.Connect([this] { Snapshot(); }))
{
}

void ZoneMonsters::Enter(std::shared_ptr<const ZoneTriggers> zone)
{
    _zone = std::move(zone);
    // The tile on which the party enters counts as known already, so FollowParty doesn't report
    // it; Place does the seeding there.
    _tile = _zone ? std::optional(PartyTile()) : std::nullopt;
    Invalidate();
}

GridPlace ZoneMonsters::PartyTile() const
{
    const GameSession& game = *_session;
    // Rounds down, not towards zero: position -1 lies on tile -1, where plain division would give
    // tile 0.
    return {FloorDiv(game.Place.PositionX, WorldPlacement::TileSize),
            FloorDiv(game.Place.PositionY, WorldPlacement::TileSize)};
}

std::vector<PlacedEncounter> ZoneMonsters::OnPartyTile() const
{
    return _zone ? PlacedEncounter::On(*_zone, _zone->On(PartyTile())) : std::vector<PlacedEncounter>();
}

void ZoneMonsters::Arrive() const
{
    const auto encounters = OnPartyTile();
    if (encounters.empty())
        return;
    std::vector<int> numbers;
    // A number is listed once for each of its triggers, so that places in the list match the
    // record numbers counted in PlacedEncounter::On.
    for (const PlacedEncounter& encounter : encounters)
        numbers.push_back(encounter.Number());
    const EncounterRoster& roster = _session->Roster;
    _session->EncounterActorStates.Seed(
        encounters[0].Address.RefPair, numbers, [&](int encounter) { return roster.RosterOf(encounter); },
        [&](int actor) { return roster.RosterActorIsFlaggedDead(ActorSlot(actor)); });
    for (const PlacedEncounter& encounter : encounters)
        BringStoryGoodsBack(encounter);
}

/// The game forgets all bodies when the party visits another zone, and whoever has run off leaves none. Beaten monsters
/// who carry what the story needs then lie where their encounter puts them.
void ZoneMonsters::BringStoryGoodsBack(const PlacedEncounter& encounter) const
{
    const auto& address = encounter.Address;
    const int number = encounter.Number();
    // A fight counts as won only if its flag is set and a time other than 0 is kept for it.
    const bool wasBeaten = _flags.WasFought(number) && _session->FoughtTimes.FoughtAt(number) != 0;
    if (!wasBeaten || !address.IsKnown())
        return;
    const auto roster = _session->Roster.RosterOf(number);
    EncounterObjectStates& states = _session->EncounterActorStates;
    for (int slot = 0; slot < std::min<int>(EncounterActorPersistence::SlotsPerRecord, std::ssize(roster)); slot++) {
        const int index = EncounterActorPersistence::StateIndex(address.RefPair, address.RecordIndex, slot);
        const auto goods = _session->Containers.GoodsOfEnemy(number, slot);
        // Only an occupied slot whose monster was removed, and who carries story goods, gets a
        // body. Writing it changes the kind, so another call passes the slot over and doesn't move
        // the body.
        if (roster[slot] < 0 || states[index].Kind() != EncounterObjectStates::KindRemoved || !goods ||
            !InventoryQuery::HoldsStoryGoods(*goods, *_session->Containers.ObjectInfo()))
            continue;
        const EnemySlot& enemy = encounter.Entry.Enemies->Slots[slot];
        EncounterObjectStates::Entry body{enemy.PrimarySpawnX, enemy.PrimarySpawnY, enemy.PrimaryRotationZ,
                                          EncounterObjectStates::StateOf(EncounterObjectStates::KindBody)};
        const bool hasPlace = body.WorldXOffset != 0 || body.WorldYOffset != 0;
        if (!hasPlace) { // in an ambush nobody is seen before the fight
            const TileEventTrigger& ambush = *encounter.Trigger;
            // The middle of the trigger's span, measured from the tile's corner as stored offsets
            // are: cells 2 to 6 give the centre of cell 4.
            body.WorldXOffset = WorldPlacement::CentreOf(0, (ambush.StartX + ambush.EndX) / 2);
            body.WorldYOffset = WorldPlacement::CentreOf(0, (ambush.StartY + ambush.EndY) / 2);
        }
        states.Write(index, body);
    }
}

PlacedActors ZoneMonsters::Place()
{
    const GridPlace tile = PartyTile();
    // The tile is compared too, because the party can move without a call of Invalidate.
    if (_placed && _placedTile == tile)
        return _placed;
    const auto here = _zone ? _zone->On(tile) : nullptr;
    // Catches a tile that FollowParty didn't report, such as the one where the party entered the
    // zone. Its states must be seeded before they are read below.
    if (here && _session->EncounterActorStates.IsUntouched(here->Reference))
        Arrive();
    std::vector<EncounterActorPlacement::Placed> actors;
    // Looks at the three by three tiles round the party; from the eight outer ones only bodies are
    // taken.
    for (int x = tile.X - 1; _zone && x <= tile.X + 1; x++) {
        for (int y = tile.Y - 1; y <= tile.Y + 1; y++) {
            const GridPlace near{x, y};
            for (const PlacedEncounter& encounter : PlacedEncounter::On(*_zone, _zone->On(near)))
                Place(encounter, near != tile, actors);
        }
    }
    _placedTile = tile;
    _placed = std::make_shared<const std::vector<EncounterActorPlacement::Placed>>(std::move(actors));
    return _placed;
}

void ZoneMonsters::Place(const PlacedEncounter& encounter, bool onlyBodies,
                         std::vector<EncounterActorPlacement::Placed>& actors) const
{
    EncounterObjectStates& states = _session->EncounterActorStates;
    const auto& address = encounter.Address;
    if (!address.IsKnown())
        return;
    const TileTriggers& tile = *encounter.Trigger.Tile;
    for (int slot = 0; slot < EncounterActorPersistence::SlotsPerRecord; slot++) {
        const int index = EncounterActorPersistence::StateIndex(address.RefPair, address.RecordIndex, slot);
        const bool isBody = states[index].Kind() == EncounterObjectStates::KindBody;
        // Triggers of the same encounter share an address, so without this check the second one
        // would place the same monsters again.
        const bool isPlaced =
            std::ranges::find(actors, index, &EncounterActorPlacement::Placed::StateIndex) != actors.end();
        if (isPlaced || (onlyBodies && !isBody))
            continue;
        const int frame = _dice(3);
        const int direction = _dice(2);
        const EncounterActorPlacement::Candidate candidate{
            .RosterSlot = slot,
            .Enemy = encounter.Entry.Enemies->Slots.at(static_cast<std::size_t>(slot)),
            .Stored = states[index],
            .BodiesOnly = encounter.Entry.Avoidable,
            .TileX = tile.X,
            .TileY = tile.Y,
            .EncounterNumber = encounter.Entry.Number};
        auto [actor, stateWord] = EncounterActorPlacement::TryPlace(candidate, frame, direction);
        if (!actor)
            continue;
        actor->StateIndex = index;
        actor->StateZone = _session->Place.CurrentZone;
        actor->OriginX = address.CornerX;
        actor->OriginY = address.CornerY;
        // A changed state is stored together with the place found now, as an offset from the
        // tile's corner: 70000 with an origin of 64000 becomes 6000.
        if (stateWord != states[index].KindState)
            states.Write(index, {static_cast<std::int32_t>(actor->WorldX - actor->OriginX),
                                 static_cast<std::int32_t>(actor->WorldY - actor->OriginY),
                                 static_cast<std::int16_t>(actor->Facing), static_cast<std::uint16_t>(stateWord)});
        actors.push_back(std::move(*actor));
    }
}

bool ZoneMonsters::FollowParty()
{
    const GridPlace tile = PartyTile();
    if (!_zone || _tile == tile)
        return false;
    // The old tile is left before Arrive seeds the new one. Where it has no triggers the list
    // isn't dropped, but Place compares tiles and builds a new one anyway.
    if (const auto left = _tile ? _zone->On(*_tile) : nullptr) {
        _session->EncounterActorStates.LeaveChunk(left->Reference);
        Invalidate();
    }
    _tile = tile;
    Arrive();
    return true;
}

bool ZoneMonsters::OnStepSizeChanged(int stepDistance, int turn)
{
    GameSession& game = *_session;
    // Only a larger turn realigns the party, so this must be compared before the remembered value
    // is overwritten.
    if (turn > game.Place.LastSeenGridStride)
        game.Place.Rotation = static_cast<std::int16_t>(
            StepSizeChange::AlignedHeading(static_cast<std::uint16_t>(game.Place.Rotation), turn));
    game.Place.LastSeenGridStride = static_cast<std::int16_t>(turn);
    // Both sizes are remembered even without a zone. Roamers are reset only when the step grows:
    // from 1 to 2 resets them, from 2 to 1 doesn't.
    const int before = std::exchange(game.Place.LastSeenStepSpeed, static_cast<std::int16_t>(stepDistance));
    const auto tile = _zone ? _zone->On(PartyTile()) : nullptr;
    if (!tile || stepDistance <= before)
        return false;
    const int count = _session->EncounterActorStates.ResetRoamers(tile->Reference);
    Invalidate();
    Logger::For<ZoneMonsters>().LogDebug("Step size grew to {Distance}; reset {Count} roaming slots in ref pair {Ref}.",
                                         stepDistance, count, tile->Reference);
    return true;
}

void ZoneMonsters::Snapshot() const
{
    EncounterObjectStates& states = _session->EncounterActorStates;
    for (const RoamingActor* actor : _scene->All<RoamingActor>(true)) {
        const EncounterActorPlacement::Placed& placed = actor->Actor;
        const int index = placed.StateIndex;
        // An index goes with the zone in which the actor was placed, so one from elsewhere must
        // not write here.
        if (placed.StateZone != _session->Place.CurrentZone || index < 0 || index >= EncounterObjectStates::EntryCount)
            continue;
        const int kind = states[index].Kind();
        // A slot that has become another kind since, such as KindRemoved, gets nothing from a
        // component still in the scene. Only place and heading change; the state word is kept.
        if (kind == EncounterObjectStates::KindRoaming || kind == EncounterObjectStates::KindBody)
            states.Write(index, {static_cast<std::int32_t>(actor->Pose.X - placed.OriginX),
                                 static_cast<std::int32_t>(actor->Pose.Y - placed.OriginY),
                                 static_cast<std::int16_t>(actor->Pose.Heading), states[index].KindState});
    }
}

bool ZoneMonsters::CanSeeCamp()
{
    const GameSession& game = *_session;
    Snapshot(); // the monsters have walked since the last time
    // Place reads the stored states, so the order counts: a cached list would still have the
    // monsters where they stood when it was made.
    Invalidate();
    const PlacedActors actors = Place();
    return std::ranges::any_of(*actors, [&](const EncounterActorPlacement::Placed& actor) {
        const auto distance =
            ProximityMath::OctagonalDistance(actor.WorldX - game.Place.PositionX, actor.WorldY - game.Place.PositionY);
        return CampRefusal::Watches(actor.Roams, static_cast<int>(distance), game.Place.CurrentZoneUnderground);
    });
}

} // namespace Quillmere
