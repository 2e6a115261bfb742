#pragma once

#include "game/records/saves/SaveGameContainerLockData.hpp"

/// Locks and traps of chests.
namespace Quillmere {

enum class ChestLockState { Open, Locked, Trapped, Puzzle };

namespace ChestLock {

inline constexpr int TrappedFlag = 4;

/// A trap comes before a riddle. Any lock is shut, also one that anybody could open.
ChestLockState Resolve(const std::optional<SaveGameContainerLockData>& lockData);

} // namespace ChestLock

namespace ChestTrap {

inline constexpr int DisarmSkillAward = 2;
inline constexpr int DetectedPromptDialog = 190;
inline constexpr int DisarmedDialog = 191;
inline constexpr int OpenStillTrappedDialog = 79;
inline constexpr int OpenExTrappedDialog = 317;
inline constexpr int DetonationDialog = 192;
inline constexpr int ExplosionCue = 57;

/// Whether the party sees a trap, for which it needs a spell.
constexpr bool Detected(bool detectionSpellActive, int trapDamage)
{
    return detectionSpellActive && trapDamage != 0;
}
constexpr bool DisarmSucceeds(int bestLockpicking, int difficulty)
{
    return difficulty < bestLockpicking;
}
/// What each member loses of health and stamina, in 256ths of a point.
constexpr std::int64_t DamageDelta(int trapDamage)
{
    return std::int64_t{-256} * trapDamage;
}
constexpr int OpenPromptFor(int trapDamage)
{
    return trapDamage != 0 ? OpenStillTrappedDialog : OpenExTrappedDialog;
}
/// The number of the shape, in the zone's table, that shows the explosion.
constexpr int ExplosionShape(bool underground)
{
    return underground ? 142 : 182;
}

} // namespace ChestTrap

} // namespace Quillmere
