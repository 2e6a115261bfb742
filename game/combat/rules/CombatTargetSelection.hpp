#pragma once

#include "engine/base/Records.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"

/// What a click on the old screen does while a shot or a spell waits for its target.
namespace Quillmere::CombatTargetSelection {

enum class Resolution { Pending, Shoot, CastAtTarget, CastAtGround, RevertToMove };
BOOST_DESCRIBE_ENUM(Resolution, Pending, Shoot, CastAtTarget, CastAtGround, RevertToMove)

/// `cursorRow` is the pointer's place from the top, in pixels of 320 x 200. `cursorDistance` is 1000 when the pointer
/// is beside the board.
constexpr bool ClickReachesTheField(bool isConfirmed, int cursorDistance, int cursorRow)
{
    return isConfirmed && SpellTargetingRules::ClickCommitsTheCast(cursorRow, cursorDistance);
}

constexpr Resolution ResolveOnField(bool canShoot, bool hasTarget, int targetingType)
{
    constexpr int ground = 5, helper = 6, crystal = 8;
    if (hasTarget || (targetingType == crystal && !canShoot))
        return canShoot ? Resolution::Shoot : Resolution::CastAtTarget;
    return targetingType == helper || (targetingType == ground && !canShoot) ? Resolution::CastAtGround
                                                                             : Resolution::RevertToMove;
}

constexpr Resolution Resolve(bool isConfirmed, int cursorDistance, int cursorRow, bool canShoot, bool hasTarget,
                             int targetingType)
{
    return ClickReachesTheField(isConfirmed, cursorDistance, cursorRow)
               ? ResolveOnField(canShoot, hasTarget, targetingType)
               : Resolution::Pending;
}

} // namespace Quillmere::CombatTargetSelection
