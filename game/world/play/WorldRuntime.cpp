/*
 * Builds a zone from the session's place, keeps its moving parts going and takes it down again.
 * BuildAsync sets the zone and its camera, then Live with the party's movement, and connects the
 * handlers. From then on signals drive the work: relocation reaches FollowParty, steps reach
 * AdvanceRoamingActors, and changed preferences reach OnPreferencesChanged. Monsters are redrawn
 * through RedrawEncounterActors. Changes that last for a while, such as hiding monsters or turning
 * to a speaker, return a connection that undoes them when it ends.
 */
#include "game/world/play/WorldRuntime.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/rules/DialogBackdrop.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/model/rules/EncounterActors.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/rules/RoamingMovement.hpp"
#include "game/world/model/rules/StashDecay.hpp"
#include "game/world/model/rules/Steps.hpp"
#include "game/world/model/rules/WorldProjection.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/StoryDoors.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/model/scene/ZoneSceneBuilder.hpp"
#include "game/world/play/GroundBagService.hpp"
#include "game/world/play/NearObjectTilt.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldViewport.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

/// What moves in a zone, and what listens to it. Dropped before the zone itself.
struct WorldRuntime::Live {
    explicit Live(PartyMovement::Needs needs) : party(std::move(needs)) {}

    PartyMovement party;
    int roamingCarry = 0;                         // small steps of the party since the monsters' latest step
    std::optional<TileResidency::Tile> drawnTile; // the tile whose monsters are drawn
    Handle<SceneObject> actors;
    bool hidesActors = false; // true during a fight
    // Set by Teardown before the services leave the zone, so that a redraw asked for on the way
    // out does nothing.
    bool isEnding = false;
    // Declared last and so destroyed first, while the party that some of them listen to still
    // exists.
    std::vector<Connection> connections;
};

WorldRuntime::WorldRuntime(Needs needs) : _needs(std::move(needs)) {}
WorldRuntime::~WorldRuntime() = default;

PartyMovement* WorldRuntime::Party() const
{
    return _live ? &_live->party : nullptr;
}

bool WorldRuntime::Underground() const
{
    return _zone && _zone->Underground();
}

std::shared_ptr<const ZoneDefinition> WorldRuntime::Zone() const
{
    return _zone ? _zone->Definition : nullptr;
}

Task<> WorldRuntime::BuildAsync()
{
    // The old zone goes before the wait below, so IsBuilt is false while the new one loads, and
    // stays false if loading fails.
    Teardown();
    GameSession& game = *_needs.Session;
    std::vector<std::string> party;
    for (const int character : game.Marching.ActivePartyIndices)
        party.push_back(game.Party.NameOf(character));
    _logger.LogInformation("Building world. Chapter {Chapter}, Zone {Zone}, Party: {Party}, Gold: {Gold}",
                           game.Progress.Chapter, game.Place.CurrentZone, fmt::to_string(fmt::join(party, ", ")),
                           game.Progress.PartyGold);
    auto zone = co_await _needs.Builder->BuildZoneAsync(game.Place.CurrentZone);
    // Both checks come before the session's place or _zone is touched, so a zone that can't be
    // entered leaves neither half changed.
    if (!zone->Definition)
        throw Errors::NotFound(fmt::format("Zone {} can't be entered: it has no definition.", zone->Number));
    const auto steps = _needs.Resources->Load<const MovementData>("MOVEMENT.DAT");
    if (!steps)
        throw Errors::NotFound(fmt::format("Zone {} can't be entered without MOVEMENT.DAT.", zone->Number));
    game.Place.CurrentZoneUnderground = zone->Underground();
    // The map camera takes the zone's height only on a change of zone; building the same zone
    // again keeps the height it had.
    if (game.Place.MapCameraZone != game.Place.CurrentZone) {
        game.Place.MapCameraZone = game.Place.CurrentZone;
        game.Place.MapCameraZ = zone->Definition->CameraZPosition;
    }
    // Worked out now because EnteredZone is overwritten further down. Building the zone that was
    // already entered keeps the step counters.
    const bool isNewZone = game.Place.CurrentZone != game.Place.EnteredZone;
    if (isNewZone) {
        game.Place.SubTileStepCount = WorldStepTick::Reset.Steps;
        game.Place.TileBoundaryCrossed = WorldStepTick::Reset.Boundary;
    }
    _zone = zone;
    auto& object = zone->Root->In().Create("WorldCamera", zone->Root.Get());
    _camera = &object.Add<WorldCamera>();
    object.Add<BillboardTurner>().Viewer = _camera;
    object.Add<StoryDoors>().Watch(_needs.Session, zone);
    zone->Environment->ApplyToCamera(*_camera);
    // Needs both _zone and _camera, and would return without doing a thing if it were called
    // before they are set.
    RefreshTravelFov();
    _needs.Lighting->BindSky({_camera, zone});

    // Live must exist before OnPreferencesChanged runs, as that handler reads the step sizes from
    // its party.
    _live = std::make_unique<Live>(PartyMovement::Needs{
        .Place = {_needs.Session, _needs.Preferences, steps, zone, _camera},
        .Steps = {_needs.Triggers, _needs.Sounds},
        .Dialogs = _needs.Dialogs,
        .NearTiltTarget = [this] { return NearTiltTarget(); },
    });
    _needs.Triggers->LoadZone(zone->Number, zone->Tiles);
    _live->connections.push_back(_needs.Preferences->Changed.Connect([this] { OnPreferencesChanged(); }));
    // Called once by hand, since the connection only reports later changes and the zone needs the
    // present choices at once.
    OnPreferencesChanged();
    if (isNewZone)
        game.Place.PreviousZone = game.Place.EnteredZone = game.Place.CurrentZone;
    _live->connections.push_back(_live->party.Place().Relocated.Connect([this] { FollowParty(); }));
    _live->connections.push_back(_live->party.Stepped().Connect([this](int parts) { AdvanceRoamingActors(parts); }));
    _live->party.SyncToCamera();
    _needs.Lighting->Refresh();
    _needs.Bags->EnterZone(zone);
    // The music isn't awaited, so the world is ready without waiting for the track.
    Forget(_needs.Music->PlayTrackAsync(
               MusicSelection::ForZone(zone->Definition->ZoneLocation, zone->Number, game.Progress.Chapter)),
           _logger);
    _needs.Ambient->EnterZone(zone->Underground());
}

void WorldRuntime::Dispose()
{
    Teardown();
}

// Does nothing without a zone, so it can be called twice, as when BuildAsync or Dispose follows a
// teardown. Services let go of the zone first, then Live drops the party and its connections, and
// only then is the root destroyed, with the camera that the party moves.
void WorldRuntime::Teardown()
{
    if (!_zone)
        return;
    _logger.LogInformation("Tearing down world.");
    if (_live)
        _live->isEnding = true;
    _needs.Triggers->LeaveZone();
    _needs.Ambient->LeaveZone();
    _needs.Lighting->BindSky({});
    _live.reset();
    if (_zone->Root) // flows may keep the zone alive, but it must not show any more
        _zone->Root->In().Destroy(_zone->Root.Get());
    _zone = nullptr;
}

// Runs on every relocation. Loaded tiles and the automap follow each time, but monsters are looked
// at only when the party comes to another tile.
void WorldRuntime::FollowParty()
{
    const GameSession& game = *_needs.Session;
    _zone->Residency.Apply(game.Place.PositionX, game.Place.PositionY);
    _zone->Collision->RecordAutomapVisits(game.Place.PositionX, game.Place.PositionY,
                                          _needs.Preferences->Current().DetailLevel);
    const TileResidency::Tile tile{game.Place.WorldX(), game.Place.WorldY()};
    if (_live->drawnTile == tile)
        return;
    // The exchange returns the former tile, which is empty the first time. The first tile
    // therefore always draws its monsters, without asking for a resync; later tiles draw them only
    // if the resync says so.
    const bool isFirst = !std::exchange(_live->drawnTile, tile);
    if (isFirst || _needs.Encounters->ResyncEncounterChunk())
        RedrawEncounterActors();
}

void WorldRuntime::RedrawEncounterActors()
{
    if (!_live || _live->isEnding)
        return;
    _needs.Encounters->InvalidatePlacement();
    ReportErrors([this] { DrawEncounterActors(); });
}

void WorldRuntime::DrawEncounterActors()
{
    Quillmere::Scene& scene = _zone->Root->In();
    // The old actors go first in any case, so a redraw never doubles them. When they are hidden or
    // none are placed, the handle stays null, which also stops AdvanceRoamingActors.
    scene.Destroy(_live->actors.Get());
    _live->actors = nullptr;
    if (_live->hidesActors)
        return;
    const PlacedActors placed = _needs.Encounters->PlaceEncounterActors();
    if (!placed || placed->empty())
        return;
    _live->actors = &scene.Create("EncounterActors", _zone->Entities.Get());
    _needs.Creatures->Build(placed, _live->actors);
    _logger.LogInformation("Encounter actors: {Placed} placed, {Drawn} drawn.", placed->size(),
                           _live->actors->Children().size());
}

Connection WorldRuntime::HideEncounterActors()
{
    _live->hidesActors = true;
    RedrawEncounterActors();
    return GiveBack([this, self = weak_from_this(), zone = std::weak_ptr(_zone)] {
        // The owner may be gone by now, or may have built another zone. The weak pointers tell,
        // and then nothing is undone, because the flag belonged to the old zone's Live.
        const auto alive = self.lock();
        if (!alive || !_zone || _zone != zone.lock())
            return;
        _live->hidesActors = false;
        RedrawEncounterActors();
    });
}

void WorldRuntime::AdvanceRoamingActors(int parts)
{
    // Steps too small for a whole tick are carried over to the next call, so that many small steps
    // move the monsters as well as a few large ones.
    const auto ticks = RoamingMovement::TicksForStep(_live->roamingCarry, parts);
    _live->roamingCarry = ticks.Carry;
    for (int i = 0; i < ticks.Count && _live->actors; i++)
        _needs.Creatures->Step(*_live->actors, [this](int x, int y) { return _live->party.IsRoadAt(x, y); });
}

void WorldRuntime::OnPreferencesChanged()
{
    const Preferences& chosen = _needs.Preferences->Current();
    const MovementData& steps = _live->party.Place().Steps();
    // The encounters learn of the new step and turn sizes first; if that resets them, the monsters
    // are drawn anew at the end, after the detail and the camera are up to date.
    const bool hasReset = _needs.Encounters->OnStepSizeChanged(steps.StepDistanceFor(chosen.StepSize),
                                                               steps.TurnAngleFor(chosen.TurnSize));
    _zone->ShowDetail(chosen.DetailLevel);
    _live->party.SyncToCamera();
    if (hasReset)
        RedrawEncounterActors();
}

float WorldRuntime::NearTiltTarget() const
{
    if (!_camera || !GameOptions::IsOn(EnhancedFeature::FullScreenTravel) ||
        GameOptions::IsOn(EnhancedFeature::MouseLook))
        return 0;
    return NearObjectTilt::DegreesFor(*_camera, _live->party.Place().NearTilt);
}

void WorldRuntime::RefreshTravelFov()
{
    // Map mode keeps its own lens, so a changed viewport must not touch it.
    if (!_zone || !_camera || _zone->Environment->MapModeOn())
        return;
    const Vec2 sight = _needs.Viewport->Sight();
    Quillmere::Camera lens = _camera->Lens();
    // The shape follows the visible part of the window: 1600 by 1000 gives 1.6.
    lens.aspect = sight.x / sight.y;
    lens.fieldOfView = static_cast<float>(WorldProjection::VerticalFovDegrees(sight.y, _zone->Definition->FocalLength));
    _camera->SetLens(lens);
}

Connection WorldRuntime::TurnToSpeaker(int marchingSlot)
{
    if (!_camera)
        return {};
    // The party's hold on the camera is suspended, or its next sync would turn the view away from
    // the speaker. It is shared so that the callback below can end it.
    auto suspended = std::make_shared<Connection>(_live->party.SuspendCamera());
    const auto heading = static_cast<std::uint16_t>(_needs.Session->Place.Rotation);
    const auto look = [this](Quaternion way) {
        Quillmere::Camera lens = _camera->Lens();
        lens.rotation = way;
        _camera->SetLens(lens);
    };
    const Quaternion before = _camera->Lens().rotation; // a fight has its own
    look(OrvCoordinateConverter::ConvertRotation(_zone->Definition->DefaultCameraPitch, 0,
                                                 DialogBackdropCamera::YawFor(heading, marchingSlot)));
    // Read back from the camera, so that the comparison at the end is with the value the camera
    // really held.
    const Quaternion there = _camera->Lens().rotation;
    return GiveBack([=, this, self = weak_from_this(), zone = std::weak_ptr(_zone)] {
        // The suspension ends even if the zone is gone; the view is given back only in the same
        // zone.
        suspended->End();
        if (const auto alive = self.lock(); alive && _zone && _zone == zone.lock()) {
            if (_camera->Lens().rotation == there) // else the fight has fitted its view to another window
                look(before);
            _live->party.SyncToCamera();
        }
    });
}

Connection WorldRuntime::CutNearSprites()
{
    static const NameId hide = Name("_OrvSpriteNearHide"), show = Name("_OrvSpriteNearShow");
    const Vec4 usual = Globals::Get(hide);
    // Puts the hiding distance just below the showing one: 0.5 for the latter gives 0.499. If two
    // such connections overlap, the later must end first, or the lowered value is put back last.
    Globals::Set(hide, {Globals::Get(show).x - 0.001f, 0, 0, 0});
    return GiveBack([usual] { Globals::Set(hide, usual); });
}

void WorldRuntime::ExposeStash(RuntimeContainer& container)
{
    GameSession& session = *_needs.Session;
    // A container with story goods is left alone before any chance is rolled, so the party can't
    // lose them here.
    if (!_zone || InventoryQuery::HoldsStoryGoods(container, *session.Containers.ObjectInfo()))
        return;
    std::vector<StashDecay::NearbyEntity> surroundings;
    for (const ProximityRecord& record : _zone->Collision->Placements())
        surroundings.push_back({record.Kind(), record.X, record.Y});
    // A story value that was never set counts as 0, which doesn't force anything.
    const bool isForced = session.Story.GetGlobalValue(StashDecay::ForceEmptyEvent).value_or(0) != 0;
    const auto verdict = StashDecay::Decide(container, static_cast<int>(session.Clock.Ticks()), _live->hidesActors,
                                            surroundings, EngineRandom().Next(StashDecay::RollRange), isForced);
    // An exemption wins over a verdict to empty.
    if (verdict.Exempt || !verdict.Empties)
        return;
    container.Items.clear();
    container.Changed();
    _logger.LogDebug("Stash exposure emptied a container on opening it (score {Score}).", verdict.Score);
}

} // namespace Quillmere
