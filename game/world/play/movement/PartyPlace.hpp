#pragma once

#include "engine/base/HoldCount.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/records/rules/TravelTables.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"

namespace Quillmere {

class GameSession;
class ZoneScene;

/// Where the party stands and looks, and the camera that follows it. Places are in world units, and an angle of
/// 65536 is a full turn.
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

    /// The ground for the party where it stands.
    std::shared_ptr<const ProximityWorld::View> Ground() const { return GroundFrom(Now()); }
    /// The same as seen from another place.
    std::shared_ptr<const ProximityWorld::View> GroundFrom(const Spot& from) const;
    bool IsRoadAt(int x, int y) const;
    int EyesAbove(int groundZ) const;

    Signal<> Relocated;
    /// Call this after each change of place or heading, or of the values below. Raises Relocated.
    void SyncCamera();
    /// To be called when the party was moved without a step: sets it on the ground, and the camera over it.
    void SyncToGround();
    /// The camera doesn't follow the party while the connection is kept.
    [[nodiscard]] Connection SuspendCamera();

    // How the camera differs from the party's place and heading
    std::optional<Spot> GlideFrom;         // where the camera's way to the party begins
    float GlideShare = 1;                  // how much of that way the camera has done
    std::optional<std::uint16_t> SwingYaw; // the camera's heading while it turns to the party's
    std::int16_t LookPitch = 0;            // how far the player looks up; below 0: down
    float NearTilt = 0;                    // degrees down, to show things at the party's feet

private:
    const Needs _needs;
    HoldCount _suspended;
};

} // namespace Quillmere
