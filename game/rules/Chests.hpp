#pragma once

#include "game/records/saves/SaveGameContainerLockData.hpp"

namespace Quillmere {

enum class ChestLockState { Open, Locked, Trapped, Puzzle };

namespace ChestLock {

inline constexpr int TrappedFlag = 4;

/// A chest with a trap and a riddle counts as Trapped. One with lock data is never Open, however easy its lock.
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

constexpr bool Detected(bool detectionSpellActive, int trapDamage)
{
    return detectionSpellActive && trapDamage != 0;
}
constexpr bool DisarmSucceeds(int bestLockpicking, int difficulty)
{
    return difficulty < bestLockpicking;
}
/// The change of each member's health and stamina together, in 256ths of a point.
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
