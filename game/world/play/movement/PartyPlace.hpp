#pragma once

#include "engine/base/HoldCount.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/records/rules/TravelTables.hpp"

namespace Quillmere {

class GameSession;
class ProximityWorld;
class ZoneScene;

/// Where the party stands and looks, and the camera that follows it. The session keeps place and heading; this only
/// shows how the party gets there. 65536 is a full turn.
class PartyPlace {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<const MovementData> Steps;
        std::shared_ptr<ZoneScene> Zone;
        Handle<WorldCamera> Camera;
    };
    explicit PartyPlace(Needs needs) : _needs(std::move(needs)) {}

    struct Spot {
        int X = 0, Y = 0, Eyes = 0;
    };
    Spot Now() const;
    void MoveTo(const Spot& spot);
    std::uint16_t Heading() const;
    void SetHeading(std::uint16_t heading);

    GameSession& Session() const { return *_needs.Session; }
    ProximityWorld& Collision() const;
    const MovementData& Steps() const { return *_needs.Steps; }
    const Preferences& Chosen() const { return _needs.Preferences->Current(); }
    bool Underground() const;
    int ZoneKind() const;
    int ZonePitch() const;
    WorldCamera* Camera() const { return _needs.Camera.Get(); }
    int TurnStride() const { return Steps().TurnAngleFor(Chosen().TurnSize); }

    /// To be called before questions about the ground near the party.
    void LookAround() const;
    bool IsRoadAt(int x, int y) const;
    int EyesAbove(int groundZ) const;

    /// Raised after every change.
    Signal<> Relocated;
    void SyncCamera();
    /// To be called when others have moved the party: sets it on the ground, and the camera over it.
    void SyncToGround();
    /// Leaves the camera to others while any such connection is kept.
    [[nodiscard]] Connection SuspendCamera();

    // How the camera lags behind
    std::optional<Spot> GlideFrom;
    float GlideShare = 1; // of the way from there
    std::optional<std::uint16_t> SwingYaw;
    std::int16_t LookPitch = 0;
    float NearTilt = 0; // degrees down

private:
    const Needs _needs;
    HoldCount _suspended;
};

} // namespace Quillmere
