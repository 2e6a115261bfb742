/*
 * Declares the owner of the zone that is open, if there is one. The zone, its camera and Live are
 * set by BuildAsync and dropped by Teardown, and the other methods work on them in between.
 * Several methods return a connection, which the caller must keep for as long as the change should
 * last.
 */
#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/services/EntryPoints.hpp"
#include "game/log/Logger.hpp"
#include "game/world/play/IWorldRuntime.hpp"

namespace Quillmere {

// Names are enough here, since the header only holds these types through shared pointers; the
// source file includes what it uses.
class CreatureSprites;
class GameSession;
class GroundBagService;
class IAmbientSoundDriver;
class IDialogManager;
class IEncounters;
class IHotspotService;
class IMenuSoundService;
class IMidiPlaybackManager;
class IPreferencesService;
class IResourceProviderService;
class WorldViewport;
class WorldLightingService;
class ZoneScene;
class ZoneSceneBuilder;

/// Opens, shows and closes zones.
class WorldRuntime final : public IWorldRuntime, public IDispose, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<ZoneSceneBuilder> Builder;
        std::shared_ptr<WorldViewport> Viewport;
        std::shared_ptr<WorldLightingService> Lighting;
        std::shared_ptr<GroundBagService> Bags;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<IAmbientSoundDriver> Ambient;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IHotspotService> Triggers;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<CreatureSprites> Creatures;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<IResourceProviderService> Resources;
    };
    explicit WorldRuntime(Needs needs);
    // Defined in the source file, where Live is complete, because the unique pointer must be able
    // to delete it.
    ~WorldRuntime() override;

    Task<> BuildAsync() override;
    void Teardown() override;
    bool IsBuilt() const override { return _zone != nullptr; }
    bool Underground() const override;
    std::shared_ptr<const ZoneDefinition> Zone() const override;
    WorldCamera* Camera() const override { return _camera.Get(); }
    // Null while no zone is live. The party goes with the zone, so don't keep the pointer past a
    // teardown.
    PartyMovement* Party() const override;
    void RefreshTravelFov() override;
    void RedrawEncounterActors() override;
    Connection TurnToSpeaker(int marchingSlot) override;
    Connection CutNearSprites() override;
    void ExposeStash(RuntimeContainer& container) override;

    void Dispose() override;

    /// Hides the monsters while the connection is kept, for a fight.
    Connection HideEncounterActors();

    const std::shared_ptr<ZoneScene>& Scene() const { return _zone; }

private:
    struct Live;

    void FollowParty();
    void DrawEncounterActors();
    void AdvanceRoamingActors(int parts);
    void OnPreferencesChanged();
    float NearTiltTarget() const;

    const Needs _needs;
    const Logger _logger{"WorldRuntime"};
    std::shared_ptr<ZoneScene> _zone;
    Handle<WorldCamera> _camera; // destroyed with the zone
    // Declared after the zone and so destroyed before it.
    std::unique_ptr<Live> _live;
};

} // namespace Quillmere
