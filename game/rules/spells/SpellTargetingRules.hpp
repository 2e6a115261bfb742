#pragma once

/// The targets at which a spell can be aimed, by its targeting type.
namespace Quillmere::SpellTargetingRules {

enum class Aim { LivingActor, NamedCharacter, ClearGround, DownedActor, Crystal };

constexpr Aim AimOf(int targetingType)
{
    switch (targetingType) {
    case 2:
    case 3:
        return Aim::NamedCharacter;
    case 5:
    case 6:
        return Aim::ClearGround;
    case 7:
        return Aim::DownedActor;
    case 8:
        return Aim::Crystal;
    default:
        return Aim::LivingActor;
    }
}

/// Whether the spell is aimed at a cell of the board, not at a fighter.
constexpr bool CastsWithoutATarget(int targetingType)
{
    const Aim aim = AimOf(targetingType);
    return aim == Aim::ClearGround || aim == Aim::Crystal;
}

inline constexpr int BesideTheBoard = 1000; // the distance of a pointer that is on no cell

/// Whether a click hits a cell of the board, and not the menu below it. `cursorRow` is in pixels of 320 x 200.
constexpr bool ClickCommitsTheCast(int cursorRow, int cursorDistance)
{
    constexpr int menu = 140;
    return cursorRow < menu && cursorDistance != BesideTheBoard;
}

} // namespace Quillmere::SpellTargetingRules
