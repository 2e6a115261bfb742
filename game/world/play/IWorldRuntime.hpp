#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class PartyMovement;
class RuntimeContainer;
class WorldCamera;
struct ZoneDefinition;

/// The zone where the party is. Without a zone, Zone, Camera and Party return null.
class IWorldRuntime {
public:
    virtual ~IWorldRuntime() = default;

    /// Builds the zone that the session names. Throws when it can't.
    virtual Task<> BuildAsync() = 0;
    virtual void Teardown() = 0;
    virtual bool IsBuilt() const = 0;
    virtual bool Underground() const = 0;
    virtual std::shared_ptr<const ZoneDefinition> Zone() const = 0;
    virtual WorldCamera* Camera() const = 0;
    virtual PartyMovement* Party() const = 0;
    virtual void RefreshTravelFov() = 0;
    virtual void RedrawEncounterActors() = 0;
    // For dialogues, until the connection ends
    virtual Connection TurnToSpeaker(int marchingSlot) = 0;
    /// Hides sprites close to the camera.
    virtual Connection CutNearSprites() = 0;
    /// Call this before a container in the land opens. It empties the container if thieves have found it.
    virtual void ExposeStash(RuntimeContainer& container) = 0;
};

} // namespace Quillmere
