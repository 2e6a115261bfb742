#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"

/// What a click on the old screen does after a command, such as while a shot or a spell waits for its target.
/// Unused: FightHand knows what a click is for, and FightOrders whether it will do.
namespace Quillmere::CombatTargetSelection {

/// What the next click is for.
enum class PendingMode { None, CastCancelled, InspectTarget, TargetSelection };
BOOST_DESCRIBE_ENUM(PendingMode, None, CastCancelled, InspectTarget, TargetSelection)

constexpr PendingMode ModeFor(CombatCommand command)
{
    return command == CombatCommand::Shoot     ? PendingMode::TargetSelection
           : command == CombatCommand::Inspect ? PendingMode::InspectTarget
                                               : PendingMode::None;
}
constexpr PendingMode ModeAfterCast(bool hasChosenSpell)
{
    return hasChosenSpell ? PendingMode::TargetSelection : PendingMode::CastCancelled;
}

enum class Inspection { Ignored, Cancelled, Inspected };
BOOST_DESCRIBE_ENUM(Inspection, Ignored, Cancelled, Inspected)

constexpr Inspection Inspect(int cursorDistance, bool isConfirmed, bool isFighter)
{
    return cursorDistance == SpellTargetingRules::BesideTheBoard ? Inspection::Cancelled
           : isConfirmed && isFighter                            ? Inspection::Inspected
                                                                 : Inspection::Ignored;
}

enum class Resolution { Pending, Shoot, CastAtTarget, CastAtGround, RevertToMove };
BOOST_DESCRIBE_ENUM(Resolution, Pending, Shoot, CastAtTarget, CastAtGround, RevertToMove)

/// `cursorRow` is the pointer's place from the top, in pixels of 320 x 200.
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

constexpr bool SpendsTheTurn(Resolution resolution)
{
    return resolution != Resolution::Pending && resolution != Resolution::RevertToMove;
}

} // namespace Quillmere::CombatTargetSelection
