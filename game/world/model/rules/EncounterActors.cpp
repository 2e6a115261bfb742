/*
 * Turns the stored state of one monster into an actor to be shown, or into none. TryPlace lets
 * bodies and waiting or roaming monsters through, adds offsets to the tile's corner, and hands
 * back the state word that goes with the result.
 */
#include "game/world/model/rules/EncounterActors.hpp"

#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere {

using States = EncounterObjectStates;

static bool IsPlaced(int kind, bool bodiesOnly)
{
    return kind == States::KindBody || (!bodiesOnly && (kind == States::KindReset || kind == States::KindRoaming));
}

auto EncounterActorPlacement::TryPlace(const Candidate& candidate, int frameRoll, int directionRoll) -> Result
{
    const auto& [slot, enemy, stored, bodiesOnly, tileX, tileY, encounter] = candidate;
    Result result{.StateWord = stored.KindState};
    int kind = stored.Kind();
    // Without an actor the stored state word goes back unchanged, so the caller has nothing to
    // store.
    if (!IsPlaced(kind, bodiesOnly))
        return result;

    const std::int64_t originX = WorldPlacement::CornerOf(tileX, 0), originY = WorldPlacement::CornerOf(tileY, 0);
    Placed actor{.EncounterNumber = encounter,
                 .Pattern = static_cast<RoamingMovement::Pattern>(enemy.MovementPattern),
                 .RosterSlot = slot,
                 .CreatureNumber = enemy.CreatureNumber,
                 .WorldX = originX + stored.WorldXOffset,
                 .WorldY = originY + stored.WorldYOffset,
                 .Facing = static_cast<std::uint16_t>(stored.Facing)};
    if (kind == States::KindReset) { // goes to the place that the encounter gives
        kind = States::KindRoaming;
        actor.WorldX = originX + enemy.PrimarySpawnX;
        actor.WorldY = originY + enemy.PrimarySpawnY;
        actor.Facing = static_cast<std::uint16_t>(enemy.PrimaryRotationZ);
        // With the roaming state stored, the next call takes the stored offsets instead of the
        // spawn point, which is why place and state must be stored together. Frame 2 with
        // direction 1 adds 4 + 2 = 6 to the roaming state.
        result.StateWord = EncounterActorPose::PackState({frameRoll % 3, directionRoll != 0});
    }
    for (std::size_t i = 0; i < static_cast<std::size_t>(RoamingMovement::WaypointCount(actor.Pattern)); i++) {
        actor.WaypointX.push_back(originX + enemy.AltSpawnX[i]);
        actor.WaypointY.push_back(originY + enemy.AltSpawnY[i]);
    }
    actor.Roams = kind == States::KindRoaming;
    actor.Downed = kind == States::KindBody;
    result.Actor = std::move(actor);
    return result;
}

} // namespace Quillmere
