#include "game/world/model/rules/EncounterActors.hpp"

#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere {

auto EncounterActorPlacement::TryPlace(const Candidate& candidate, int frameRoll, int directionRoll) -> Result
{
    constexpr int waiting = 2; // this kind goes to the place that the encounter gives
    const auto& [slot, enemy, stored, standingOnly, tileX, tileY, encounter] = candidate;
    Result result{.StateWord = stored.KindState};
    if (!EncounterActorSpawn::IsPlaced(stored.KindState, standingOnly))
        return result;

    const std::int64_t originX = WorldPlacement::CornerOf(tileX, 0), originY = WorldPlacement::CornerOf(tileY, 0);
    Placed actor{.EncounterNumber = encounter,
                 .Pattern = static_cast<RoamingMovement::Pattern>(enemy.MovementPattern),
                 .RosterSlot = slot,
                 .CreatureNumber = enemy.CreatureNumber,
                 .WorldX = originX + stored.WorldXOffset,
                 .WorldY = originY + stored.WorldYOffset,
                 .Facing = static_cast<std::uint16_t>(stored.Facing)};
    if (stored.Kind() == waiting) {
        actor.WorldX = originX + enemy.PrimarySpawnX;
        actor.WorldY = originY + enemy.PrimarySpawnY;
        actor.Facing = static_cast<std::uint16_t>(enemy.PrimaryRotationZ);
        result.StateWord = EncounterActorPose::PackState(
            EncounterActorPose::WalkingKind, {frameRoll % EncounterActorSpawn::WalkFrameCount, directionRoll != 0});
    }
    for (std::size_t i = 0; i < static_cast<std::size_t>(RoamingMovement::WaypointCount(actor.Pattern)); i++) {
        actor.WaypointX.push_back(originX + enemy.AltSpawnX[i]);
        actor.WaypointY.push_back(originY + enemy.AltSpawnY[i]);
    }
    const int kind = EncounterActorSpawn::KindOf(result.StateWord);
    actor.Roams = kind == EncounterActorPose::WalkingKind;
    actor.Downed = kind == EncounterActorPose::DownedKind;
    result.Actor = std::move(actor);
    return result;
}

} // namespace Quillmere
