#pragma once

#include "game/records/world/DefFamily.hpp"
#include "game/world/model/rules/EncounterTables.hpp"
#include "game/world/model/rules/RoamingMovement.hpp"

/// Where monsters stand before a fight and lie after it, in world units, and from which side they are seen.
namespace Quillmere {

namespace EncounterActorPlacement {

struct Placed {
    bool Downed = false;
    int StateIndex = -1; // the monster's place in EncounterObjectStates
    int StateZone = -1;
    std::int64_t OriginX = 0;
    std::int64_t OriginY = 0;
    std::int64_t EncounterNumber = -1;
    RoamingMovement::Pattern Pattern{};
    std::vector<std::int64_t> WaypointX;
    std::vector<std::int64_t> WaypointY;
    int RosterSlot = 0;
    int CreatureNumber = 0;
    std::int64_t WorldX = 0;
    std::int64_t WorldY = 0;
    std::uint16_t Facing = 0;
    bool Roams = false;

    bool operator==(const Placed&) const = default;
};

/// A monster that may have to be placed, and its tile.
struct Candidate {
    int RosterSlot = 0;
    const EnemySlot& Enemy;
    EncounterObjectStates::Entry Stored;
    bool BodiesOnly = false; // in an ambush, where only bodies are seen
    int TileX = 0;
    int TileY = 0;
    std::int64_t EncounterNumber = -1;
};
struct Result {
    std::optional<Placed> Actor;
    int StateWord = 0; // the new state. If it has changed, the caller must store it and the monster's place
};
/// `frameRoll` (0 to 2) and `directionRoll` (0 or 1) choose how a new monster begins to walk.
Result TryPlace(const Candidate& candidate, int frameRoll, int directionRoll);

} // namespace EncounterActorPlacement

namespace EncounterActorPose {

/// From which of eight sides the camera sees a monster. `angleToCamera` leads from the monster to the camera.
constexpr int Octant(std::uint16_t angleToCamera, std::uint16_t actorYaw)
{
    return static_cast<int>(static_cast<unsigned>(actorYaw - angleToCamera + 0x4FFF) >> 13 & 7);
}

/// A walking monster shows the frames 0, 1, 2, 1 and so on.
struct Walk {
    int Frame = 0;
    bool Advancing = false;

    bool operator==(const Walk&) const = default;
};
constexpr Walk Advance(Walk walk)
{
    if (walk.Advancing)
        return walk.Frame < 2 ? Walk{walk.Frame + 1, true} : Walk{1, false};
    return walk.Frame > 0 ? Walk{walk.Frame - 1, false} : Walk{1, true};
}
inline constexpr int WalkDirectionBit = 4;
/// The state of a walking monster, as EncounterObjectStates keeps it.
constexpr int PackState(Walk walk)
{
    return EncounterObjectStates::StateOf(EncounterObjectStates::KindRoaming) +
           (walk.Advancing ? WalkDirectionBit : 0) + (walk.Frame & 3);
}

} // namespace EncounterActorPose

} // namespace Quillmere
