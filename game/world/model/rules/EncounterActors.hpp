#pragma once

#include "game/records/world/DefFamily.hpp"
#include "game/world/model/rules/EncounterTables.hpp"
#include "game/world/model/rules/RoamingMovement.hpp"

/// Where monsters stand before a fight and lie after it, in world units, and from which side they are seen.
namespace Quillmere {

/// A monster's state as a number: one of the kinds in EncounterObjectStates, and the current picture of its walk.
namespace EncounterActorSpawn {

inline constexpr int Pending = 512;
inline constexpr int Standing = 1024;
inline constexpr int WalkDirectionBit = 4;
inline constexpr int WalkFrameCount = 3;

constexpr int KindOf(int stateWord)
{
    return stateWord >> 8 & 255;
}
/// Whether a monster in this state can be seen. In an ambush (`standingOnly`), only bodies can.
constexpr bool IsPlaced(int stateWord, bool standingOnly)
{
    const int kind = KindOf(stateWord);
    return kind == 4 || (!standingOnly && (kind == 2 || kind == 3));
}

} // namespace EncounterActorSpawn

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
    bool StandingOnly = false;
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

inline constexpr int WalkingKind = 3;
inline constexpr int DownedKind = 4;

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
constexpr int PackState(int kind, Walk walk)
{
    return kind * 256 + (walk.Advancing ? EncounterActorSpawn::WalkDirectionBit : 0) + (walk.Frame & 3);
}
constexpr Walk WalkOf(int stateWord)
{
    return {stateWord & 3, (stateWord & EncounterActorSpawn::WalkDirectionBit) != 0};
}

} // namespace EncounterActorPose

} // namespace Quillmere
